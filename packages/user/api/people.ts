import {runCloudFunc} from '@/packages/common/cloud/run';
import type {ParamsOf} from '@/packages/common/contract';
import {parsePair, type UserPair} from './pairs';

export const fetchGrades = (params: object = {}) => runCloudFunc('wexaFetchGrades', {...params});

export const searchWithUser = (params: ParamsOf<'wexaSearchUsers'>) => runCloudFunc('wexaSearchUsers', params);

/** Found inside a group, a user also says what he is there. */
export type FoundPair = UserPair & {isGroupAdmin?: boolean; isGroupOwner?: boolean};

export async function searchUsersAndStore(params: ParamsOf<'wexaSearchUsers'>) {
  const answer = await runCloudFunc('wexaSearchUsers', params);
  const {userList: users, totalCnt} = Array.isArray(answer) ? {userList: answer, totalCnt: undefined} : answer;
  const userList = users.map(
    (user): FoundPair => ({
      ...parsePair(user, user.detail),
      ...('isAdmin' in user && {isGroupAdmin: user.isAdmin, isGroupOwner: user.isOwner}),
    }),
  );
  return {userList, userIds: users.map(({id, objectId}) => id || objectId), totalCnt};
}

export const searchGroupTeachers = (params: ParamsOf<'wexaSearchGroupTeachers'>) =>
  runCloudFunc('wexaSearchGroupTeachers', params);

export const fetchAuthorizedRoleList = ({userId}: {userId: string}) =>
  runCloudFunc('wexaGetAuthorizedRoleList', {userId});
fetchAuthorizedRoleList.cloudFuncName = 'wexaGetAuthorizedRoleList';

export const grantEditorRoleToUsers = ({userIds, roleName}: ParamsOf<'wexaGrantEditorRoleToUsers'>) =>
  runCloudFunc('wexaGrantEditorRoleToUsers', {userIds, roleName});
