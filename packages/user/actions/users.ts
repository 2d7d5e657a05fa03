import {action, batchActions, type PlainAction, type Thunk} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {Cache} from '@/packages/common/cache';
import type {ParamsOf} from '@/packages/common/contract';
import type {RootState} from '@/packages/common/state';
import type {PlainPair} from '../api/pairs';
import * as profile from '../api/profile';
import * as api from '../api/users';
import {activeUserId, getUserDetailId, userDetailById} from '../selectors/session';
import {onUserPermissions} from './permissions';

export const {parseIncomingUserInfo} = api;

export const onUserInfoDatas = ({userInfo, userDetail}: PlainPair) =>
  batchActions([action('UPDATE_USER_BASIC_INFO', {userInfo}), action('UPDATE_USER_DETAIL_INFO', {userDetail})]);

export const fetchUserInfo = asyncAction(
  'fetchUserInfo',
  {tells: 'valueOrRejection'},
  async ({dispatch, read, params}: Work<{userId: string; noUser?: () => void}>): Promise<PlainPair | undefined> => {
    const user = await read(api.fetchUserInfo, {userId: params.userId});
    if (!user) {
      params.noUser?.();
      return undefined;
    }
    const pair = parseIncomingUserInfo(user);
    dispatch(onUserInfoDatas(pair));
    return pair;
  },
);

export const fetchUserBasicInfo = asyncAction(
  'fetchUserBasicInfo',
  {tells: 'valueOrRejection'},
  async ({dispatch, read, params: {userId}}: Work<{userId: string}>): Promise<void> => {
    const {userInfo} = await read(api.fetchUserBasicInfo, {userId});
    dispatch(action('ADD_USER_INFOS', {userList: [userInfo]}));
  },
);

export const batchedFetchUserBasicInfo = asyncAction(
  'batchedFetchUserBasicInfo',
  {tells: 'valueOrRejection'},
  async ({dispatch, read, params: {userIds}}: Work<{userIds: string[]}>): Promise<void> => {
    const {userInfos} = await read(api.batchedFetchUserBasicInfo, {userIds});
    dispatch(action('ADD_USER_INFOS', {userList: userInfos}));
  },
);

export const fetchUserDetailInfo = asyncAction(
  'fetchUserDetailInfo',
  {tells: 'valueOrRejection'},
  async ({dispatch, readCached, getState, state, params}: Work<{userId: string; detailId?: string}>): Promise<void> => {
    const detailId = params.detailId || getUserDetailId(state, params.userId);
    // without an id the query would find just any detail
    if (!detailId) return;
    const answer = await readCached(api.fetchUserDetailInfo, {detailId});
    if (Cache.wasTaken(answer) && userDetailById(getState(), params.userId).id) return;
    Cache.noteTaken(answer);
    dispatch(action('ADD_USER_DETAILS', {detailList: [answer.userDetail]}));
  },
);

export const fetchUserPermissions = asyncAction(
  'fetchUserPermissions',
  {tells: 'callbacks'},
  async ({dispatch, readCached, params}: Work<{userId: string}>): Promise<void> => {
    dispatch(onUserPermissions(await readCached(profile.fetchUserPermissions, params), params));
  },
);

export const searchPlatformUsers = asyncAction(
  'searchPlatformUsers',
  {tells: 'valueOrNothing'},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaSearchPlatformUsers'>>) => {
    const {userList, userIds} = await read(profile.searchPlatformUsers, params);
    dispatch(action('UPDATE_USERS', {userList}));
    return {userIds};
  },
);

/** The actions that store users as they come with contents. */
export function getAddUserListActions({userList}: {userList?: {user?: any; detail?: any}[]}): PlainAction[] {
  const pairs = api.parseUserList({userList}).userList;
  return pairs.length ? [action('UPDATE_USERS', {userList: pairs})] : [];
}

/** Adds earned points to those of the active user, once it is known how many he has. */
export function getUpdateActiveUserIntegralAction(state: RootState, point?: number): PlainAction[] {
  const userId = activeUserId(state);
  if (!userId || !point) return [];
  const {id, cumulativePoint, availablePoint} = userDetailById(state, userId);
  if (!id) return [];
  const detail = {
    id,
    userId,
    cumulativePoint: cumulativePoint + point,
    availablePoint: availablePoint + point,
  };
  return getAddUserListActions({userList: [{detail}]});
}

export const localAddUserList =
  (params: {userList?: {user?: any; detail?: any}[]}): Thunk<void> =>
  dispatch => {
    const actions = getAddUserListActions(params);
    if (actions.length) dispatch(batchActions(actions));
  };
