import {calling} from '@/packages/common/cloud/calls';
import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import type {EditorRole} from '@/packages/common/contract/shapes';
import {array, count, need, take, texts} from '@/packages/common/kinds';
import {parsePair, type UserPair} from './pairs';
import {foundUser, userWithDetail} from './rawUsers';

export const fetchGrades = calling('wexaFetchGrades', answer => need(texts, answer));

/** A list, or one with the number of all. */
export const searchWithUser = calling('wexaSearchUsers', answer =>
  Array.isArray(answer)
    ? need(array(foundUser), answer)
    : {userList: need(array(foundUser), answer.userList), totalCnt: take(count, answer.totalCnt)},
);

/** Found inside a group, a user also says what he is there. */
export type FoundPair = UserPair & {isGroupAdmin?: boolean; isGroupOwner?: boolean};

export async function searchUsersAndStore(params: ParamsOf<'wexaSearchUsers'>) {
  const answer = await searchWithUser(params);
  const {userList: users, totalCnt} = Array.isArray(answer) ? {userList: answer, totalCnt: undefined} : answer;
  const userList = users.map(
    (user): FoundPair => ({
      ...parsePair(user, user.detail),
      ...('isAdmin' in user && {isGroupAdmin: user.isAdmin, isGroupOwner: user.isOwner}),
    }),
  );
  return {userList, userIds: users.map(({id, objectId}) => id || objectId), totalCnt};
}

export const searchGroupTeachers = calling('wexaSearchGroupTeachers', answer => need(array(userWithDetail), answer));

export const fetchAuthorizedRoleList = async ({userId}: {userId: string}) =>
  need(texts, await runCloudFunc('wexaGetAuthorizedRoleList', {userId})) as EditorRole[];
fetchAuthorizedRoleList.cloudFuncName = 'wexaGetAuthorizedRoleList';

export const grantEditorRoleToUsers = ({userIds, roleName}: ParamsOf<'wexaGrantEditorRoleToUsers'>) =>
  runCloudFunc('wexaGrantEditorRoleToUsers', {userIds, roleName});
