import {action} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {Cache} from '@/packages/common/cache';
import type {ParamsOf} from '@/packages/common/contract';
import * as api from '../api/people';
import {activeUserId} from '../selectors/session';
import {fetchUserPermissions} from './users';

export const {searchWithUser, searchGroupTeachers} = api;

/** On the web {userList, totalCnt}, elsewhere the list alone. */
export const searchUsersAndStore = asyncAction(
  'searchUsersAndStore',
  {tells: 'valueOrRejection'},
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

export const fetchGrades = asyncAction('fetchGrades', {tells: 'callbacks'}, async ({params}: Work<{}>) => ({
  result: await api.fetchGrades(params),
}));

/** The editor roles that the active user may give. */
export const fetchAuthorizedRoleList = asyncAction(
  'fetchAuthorizedRoleList',
  {tells: 'valueOrNothing'},
  ({state}: Work<{}>) => api.fetchAuthorizedRoleList({userId: activeUserId(state)!}),
);

export const grantEditorRoleToUsers = asyncAction(
  'grantEditorRoleToUsers',
  // without a value, `onSuccess` alone tells that it went well
  {tells: {onSuccess: true}},
  async ({dispatch, params}: Work<ParamsOf<'wexaGrantEditorRoleToUsers'>>) => {
    await api.grantEditorRoleToUsers(params);
    dispatch(Cache.clearCache());
    for (const userId of params.userIds) dispatch(fetchUserPermissions({userId}));
  },
);
