import {action, batchActions, type PlainAction, type Thunk} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {Cache} from '@/packages/common/cache';
import type {ParamsOf} from '@/packages/common/contract';
import type {RootState} from '@/packages/common/state';
import * as profile from '../api/profile';
import type {UserFields} from '../api/userRecords';
import * as api from '../api/users';
import {activeUserId, getUserDetailId, userDetailById} from '../selectors/session';
import {onUserPermissions} from './permissions';

export const {parseIncomingUserInfo} = api;

export const onUserInfoDatas = ({userInfo, userDetail}: UserFields) =>
  batchActions([action('UPDATE_USER_BASIC_INFO', {userInfo}), action('UPDATE_USER_DETAIL_INFO', {userDetail})]);

export const fetchUserInfo = asyncAction(
  'fetchUserInfo',
  {reportsBy: 'valueOrRejection'},
  async ({
    dispatch,
    read,
    params,
  }: ActionContext<{userId: string; noUser?: () => void}>): Promise<UserFields | undefined> => {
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
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, read, params: {userId}}: ActionContext<{userId: string}>): Promise<void> => {
    const {userInfo} = await read(api.fetchUserBasicInfo, {userId});
    dispatch(action('ADD_USER_INFOS', {userList: [userInfo]}));
  },
);

export const batchedFetchUserBasicInfo = asyncAction(
  'batchedFetchUserBasicInfo',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, read, params: {userIds}}: ActionContext<{userIds: string[]}>): Promise<void> => {
    const {userInfos} = await read(api.batchedFetchUserBasicInfo, {userIds});
    dispatch(action('ADD_USER_INFOS', {userList: userInfos}));
  },
);

export const fetchUserDetailInfo = asyncAction(
  'fetchUserDetailInfo',
  {reportsBy: 'valueOrRejection'},
  async ({
    dispatch,
    readCached,
    getState,
    state,
    params,
  }: ActionContext<{userId: string; detailId?: string}>): Promise<void> => {
    const detailId = params.detailId || getUserDetailId(state, params.userId);
    // without an id the query would return some other user's detail
    if (!detailId) return;
    const answer = await readCached(api.fetchUserDetailInfo, {detailId});
    if (Cache.wasStored(answer) && userDetailById(getState(), params.userId).id) return;
    Cache.markStored(answer);
    dispatch(action('ADD_USER_DETAILS', {detailList: [answer.userDetail]}));
  },
);

export const fetchUserPermissions = asyncAction(
  'fetchUserPermissions',
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached, params}: ActionContext<{userId: string}>): Promise<void> => {
    dispatch(onUserPermissions(await readCached(profile.fetchUserPermissions, params), params));
  },
);

export const searchPlatformUsers = asyncAction(
  'searchPlatformUsers',
  {reportsBy: 'valueOrNothing'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaSearchPlatformUsers'>>) => {
    const {userList, userIds} = await read(profile.searchPlatformUsers, params);
    dispatch(action('UPDATE_USERS', {userList}));
    return {userIds};
  },
);

export function getAddUserListActions({userList}: {userList?: {user?: any; detail?: any}[]}): PlainAction[] {
  const pairs = api.parseUserList({userList}).userList;
  return pairs.length ? [action('UPDATE_USERS', {userList: pairs})] : [];
}

/** Adds earned points to the active user's totals, if these are stored. */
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
