import {action} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import * as api from '../api/profile';
import {activeUserId} from '../selectors/session';

type OfUser = ActionContext<{userId: string}>;

export const fetchUserInviteCode = asyncAction(
  'fetchUserInviteCode',
  {reportsBy: 'valueOrNothing'},
  async ({dispatch, read, params}: OfUser) => {
    const {userList} = await read(api.fetchUserInviteCode, params);
    dispatch(action('UPDATE_USERS', {userList}));
    return {userList};
  },
);

export const fetchUserInviteRecords = asyncAction(
  'fetchUserInviteRecords',
  {reportsBy: 'valueOrNothing'},
  async ({dispatch, read, state, params}: OfUser) => {
    const userId = activeUserId(state)!;
    const {pagingMode = 'pullLoad'} = params;
    const result = await read(api.fetchUserInviteRecords, params);
    dispatch(action('ON_UPDATE_INVITERECORD', {result, userId, pagingMode}));
    return result;
  },
);

export const fetchUserInviteInfos = asyncAction(
  'fetchUserInviteInfos',
  {reportsBy: 'valueOrNothing'},
  async ({dispatch, read, state, params}: OfUser) => {
    const userId = activeUserId(state)!;
    const data = await read(api.fetchUserInviteInfos, params);
    dispatch(action('ON_UPDATE_INVITE_INFO', {userId, data}));
    return data;
  },
);
