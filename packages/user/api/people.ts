import {createCloudCall} from '@/packages/common/cloud/calls';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import type {EditorRole} from '@/packages/common/contract/shapes';
import {array, count, parse, parseRequired, texts} from '@/packages/common/schemas';
import {foundUser, userWithDetail} from './rawUsers';
import {parseUserRecords, type UserRecords} from './userRecords';

export const fetchGrades = createCloudCall('wexaFetchGrades', answer => parseRequired(texts, answer));

/** Resolves with a list, or with {userList, totalCnt} if `fetchType` is "basic". */
export const searchWithUser = createCloudCall('wexaSearchUsers', answer =>
  Array.isArray(answer)
    ? parseRequired(array(foundUser), answer)
    : {userList: parseRequired(array(foundUser), answer.userList), totalCnt: parse(count, answer.totalCnt)},
);

/** A search inside a group also returns the user's role there. */
export type FoundUserRecords = UserRecords & {isGroupAdmin?: boolean; isGroupOwner?: boolean};

export async function searchUsersAndStore(params: ParamsOf<'wexaSearchUsers'>) {
  const answer = await searchWithUser(params);
  const {userList: users, totalCnt} = Array.isArray(answer) ? {userList: answer, totalCnt: undefined} : answer;
  const userList = users.map(
    (user): FoundUserRecords => ({
      ...parseUserRecords(user, user.detail),
      ...('isAdmin' in user && {isGroupAdmin: user.isAdmin, isGroupOwner: user.isOwner}),
    }),
  );
  return {userList, userIds: users.map(({id, objectId}) => id || objectId), totalCnt};
}

export const searchGroupTeachers = createCloudCall('wexaSearchGroupTeachers', answer =>
  parseRequired(array(userWithDetail), answer),
);

export const fetchAuthorizedRoleList = async ({userId}: {userId: string}) =>
  parseRequired(texts, await runCloudFunc('wexaGetAuthorizedRoleList', {userId})) as EditorRole[];
fetchAuthorizedRoleList.cloudFuncName = 'wexaGetAuthorizedRoleList';

export const grantEditorRoleToUsers = ({userIds, roleName}: ParamsOf<'wexaGrantEditorRoleToUsers'>) =>
  runCloudFunc('wexaGrantEditorRoleToUsers', {userIds, roleName});
