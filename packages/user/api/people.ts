import {runCloudFunc} from '@/packages/common/cloud/run';
import type {CommonParams, ParamsOf} from '@/packages/common/contract';
import type {EditorRole} from '@/packages/common/contract/shapes';
import {array, count, need, take, texts} from '@/packages/common/kinds';
import {parsePair, type UserPair} from './pairs';
import {foundUser, userWithDetail} from './rawUsers';

export const fetchGrades = async (params: CommonParams = {}) =>
  need(texts, await runCloudFunc('wexaFetchGrades', params));

/** A list, or one with the number of all. */
export async function searchWithUser(params: ParamsOf<'wexaSearchUsers'>) {
  const answer = await runCloudFunc('wexaSearchUsers', params);
  if (Array.isArray(answer)) return need(array(foundUser), answer);
  return {userList: need(array(foundUser), answer.userList), totalCnt: take(count, answer.totalCnt)};
}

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

export const searchGroupTeachers = async (params: ParamsOf<'wexaSearchGroupTeachers'>) =>
  need(array(userWithDetail), await runCloudFunc('wexaSearchGroupTeachers', params));

export const fetchAuthorizedRoleList = async ({userId}: {userId: string}) =>
  need(texts, await runCloudFunc('wexaGetAuthorizedRoleList', {userId})) as EditorRole[];
fetchAuthorizedRoleList.cloudFuncName = 'wexaGetAuthorizedRoleList';

export const grantEditorRoleToUsers = ({userIds, roleName}: ParamsOf<'wexaGrantEditorRoleToUsers'>) =>
  runCloudFunc('wexaGrantEditorRoleToUsers', {userIds, roleName});
