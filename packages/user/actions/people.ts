import {action} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {Cache} from '@/packages/common/cache';
import type {ParamsOf} from '@/packages/common/contract';
import * as api from '../api/people';
import {activeUserId} from '../selectors/session';
import {fetchUserPermissions} from './users';

export const {searchWithUser, searchGroupTeachers} = api;

/** Resolves with {userList, totalCnt} in browsers, and with the list alone on phones. */
export const searchUsersAndStore = asyncAction(
  'searchUsersAndStore',
  {reportsBy: 'valueOrRejection'},
  async ({
    dispatch,
    read,
    params,
  }: ActionContext<ParamsOf<'wexaSearchUsers'>>): Promise<
    api.FoundUserRecords[] | {userList: api.FoundUserRecords[]; totalCnt?: number}
  > => {
    const {userList, totalCnt} = await read(api.searchUsersAndStore, params);
    dispatch(action('ADD_USERS', {userList}));
    return params.platform === 'web' ? {userList, totalCnt} : userList;
  },
);

export const fetchGrades = asyncAction(
  'fetchGrades',
  {reportsBy: 'callbacks'},
  async ({params}: ActionContext<{}>) => ({
    result: await api.fetchGrades(params),
  }),
);

/** Returns the editor roles that the active user may grant. */
export const fetchAuthorizedRoleList = asyncAction(
  'fetchAuthorizedRoleList',
  {reportsBy: 'valueOrNothing'},
  ({state}: ActionContext<{}>) => api.fetchAuthorizedRoleList({userId: activeUserId(state)!}),
);

export const grantEditorRoleToUsers = asyncAction(
  'grantEditorRoleToUsers',
  // there is no result, so success is only known from `onSuccess`
  {reportsBy: {onSuccess: true}},
  async ({dispatch, params}: ActionContext<ParamsOf<'wexaGrantEditorRoleToUsers'>>) => {
    await api.grantEditorRoleToUsers(params);
    dispatch(Cache.clearCache());
    for (const userId of params.userIds) dispatch(fetchUserPermissions({userId}));
  },
);
