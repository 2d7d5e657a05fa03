import {action, type Thunk} from '@/packages/common/actions';
import {Cache} from '@/packages/common/cache';
import type {ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import * as api from '../api/people';
import {activeUserId} from '../selectors/session';
import {invokeFailedCallback, invokeSuccessCallback, quietly} from './support';
import {fetchUserPermissions} from './users';

export const {searchWithUser, searchGroupTeachers} = api;

/** On the web {userList, totalCnt}, elsewhere the list alone. */
export const searchUsersAndStore =
  (
    params: ActionParams<ParamsOf<'wexaSearchUsers'>>,
  ): Thunk<Promise<api.FoundPair[] | {userList: api.FoundPair[]; totalCnt?: number}>> =>
  async dispatch => {
    const {userList, totalCnt} = await api.searchUsersAndStore(params);
    dispatch(action('ADD_USERS', {userList}));
    return params.platform === 'web' ? {userList, totalCnt} : userList;
  };

export const fetchGrades =
  (params: ActionParams = {}): Thunk<void> =>
  () => {
    api.fetchGrades(params).then(
      result => invokeSuccessCallback(params, {result}),
      error => invokeFailedCallback(params, error),
    );
  };

/** The editor roles that the active user may give. */
export const fetchAuthorizedRoleList =
  (_params: ActionParams = {}): Thunk<Promise<string[] | undefined>> =>
  (_dispatch, getState) =>
    quietly('fetchAuthorizedRoleList', () => api.fetchAuthorizedRoleList({userId: activeUserId(getState())!}));

export const grantEditorRoleToUsers =
  (params: ActionParams<ParamsOf<'wexaGrantEditorRoleToUsers'>>): Thunk<Promise<void>> =>
  dispatch =>
    quietly('grantEditorRoleToUsers', async () => {
      await api.grantEditorRoleToUsers(params);
      dispatch(Cache.clearCache());
      for (const userId of params.userIds) dispatch(fetchUserPermissions({userId}));
      invokeSuccessCallback(params);
    });
