import type {ActionPayloads} from '@/packages/common/actions';
import {action, batchActions, type PlainAction, type Thunk} from '@/packages/common/actions';
import {Cache} from '@/packages/common/cache';
import type {ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import type {PlainPair} from '../api/pairs';
import * as profile from '../api/profile';
import * as api from '../api/users';
import {getUserDetailId} from '../selectors/session';
import {invokeFailedCallback, invokeSuccessCallback, logFailure, quietly} from './support';

export const {parseIncomingUserInfo} = api;

type Perms = ActionPayloads['ON_PERMISSION_LOADED']['perms'];

export const permissionLoaded = (payload: ActionPayloads['ON_PERMISSION_LOADED']) =>
  action('ON_PERMISSION_LOADED', payload);

export const onUserPermissions = (perms: Perms, {userId}: {userId: string}) => permissionLoaded({userId, perms});

export const onUserInfoDatas = ({userInfo, userDetail}: PlainPair) =>
  batchActions([action('UPDATE_USER_BASIC_INFO', {userInfo}), action('UPDATE_USER_DETAIL_INFO', {userDetail})]);

export const fetchUserInfo =
  ({userId, noUser}: ActionParams<{userId: string; noUser?: () => void}>): Thunk<Promise<PlainPair | undefined>> =>
  async dispatch => {
    const user = await api.fetchUserInfo({userId});
    if (!user) {
      noUser?.();
      return undefined;
    }
    const pair = parseIncomingUserInfo(user);
    dispatch(onUserInfoDatas(pair));
    return pair;
  };

export const fetchUserBasicInfo =
  ({userId}: ActionParams<{userId: string}>): Thunk<Promise<void>> =>
  async dispatch => {
    const {userInfo} = await api.fetchUserBasicInfo({userId});
    dispatch(action('ADD_USER_INFOS', {userList: [userInfo]}));
  };

export const batchedFetchUserBasicInfo =
  ({userIds}: ActionParams<{userIds: string[]}>): Thunk<Promise<void>> =>
  async dispatch => {
    const {userInfos} = await api.batchedFetchUserBasicInfo({userIds});
    dispatch(action('ADD_USER_INFOS', {userList: userInfos}));
  };

export const fetchUserDetailInfo =
  (params: ActionParams<{userId: string; detailId?: string}>): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const detailId = params.detailId || getUserDetailId(getState(), params.userId);
    // without an id the query would find just any detail
    if (!detailId) return;
    const {userDetail} = await Cache.fetchPromise(dispatch, getState, api.fetchUserDetailInfo, {detailId});
    dispatch(action('ADD_USER_DETAILS', {detailList: [userDetail]}));
  };

export const fetchUserPermissions =
  (params: ActionParams<{userId: string}>): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    try {
      const perms = await Cache.fetchPromise(dispatch, getState, profile.fetchUserPermissions, params);
      dispatch(onUserPermissions(perms, params));
      invokeSuccessCallback(params);
    } catch (error) {
      logFailure('fetchUserPermissions', error);
      invokeFailedCallback(params, error);
    }
  };

export const searchPlatformUsers =
  (params: ActionParams<ParamsOf<'wexaSearchPlatformUsers'>>): Thunk<Promise<{userIds: string[]} | undefined>> =>
  dispatch =>
    quietly('searchPlatformUsers', async () => {
      const {userList, userIds} = await profile.searchPlatformUsers(params);
      dispatch(action('UPDATE_USERS', {userList}));
      return {userIds};
    });

/** The actions that store users as they come with contents. */
export function getAddUserListActions({userList}: {userList?: {user?: any; detail?: any}[]}): PlainAction[] {
  const pairs = api.parseUserList({userList}).userList;
  return pairs.length ? [action('UPDATE_USERS', {userList: pairs})] : [];
}

export const localAddUserList =
  (params: {userList?: {user?: any; detail?: any}[]}): Thunk<void> =>
  dispatch => {
    const actions = getAddUserListActions(params);
    if (actions.length) dispatch(batchActions(actions));
  };
