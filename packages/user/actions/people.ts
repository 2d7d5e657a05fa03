import {action} from '@/packages/common/actions';
import {asyncAction, byPromise, quietly, type Work} from '@/packages/common/asyncAction';
import {Cache} from '@/packages/common/cache';
import type {ParamsOf} from '@/packages/common/contract';
import * as api from '../api/people';
import {activeUserId} from '../selectors/session';
import {fetchUserPermissions} from './users';

export const {searchWithUser, searchGroupTeachers} = api;

/** On the web {userList, totalCnt}, elsewhere the list alone. */
export const searchUsersAndStore = asyncAction(
  'searchUsersAndStore',
  byPromise,
  async ({
    dispatch,
    read,
    params,
  }: Work<ParamsOf<'wexaSearchUsers'>>): Promise<api.FoundPair[] | {userList: api.FoundPair[]; totalCnt?: number}> => {
    const {userList, totalCnt} = await read(api.searchUsersAndStore, params);
    dispatch(action('ADD_USERS', {userList}));
    return params.platform === 'web' ? {userList, totalCnt} : userList;
  },
);

export const fetchGrades = asyncAction('fetchGrades', {}, async ({params}: Work<{}>) => ({
  result: await api.fetchGrades(params),
}));

/** The editor roles that the active user may give. */
export const fetchAuthorizedRoleList = asyncAction('fetchAuthorizedRoleList', quietly, ({state}: Work<{}>) =>
  api.fetchAuthorizedRoleList({userId: activeUserId(state)!}),
);

export const grantEditorRoleToUsers = asyncAction(
  'grantEditorRoleToUsers',
  {quiet: true},
  async ({dispatch, params}: Work<ParamsOf<'wexaGrantEditorRoleToUsers'>>) => {
    await api.grantEditorRoleToUsers(params);
    dispatch(Cache.clearCache());
    for (const userId of params.userIds) dispatch(fetchUserPermissions({userId}));
  },
);
