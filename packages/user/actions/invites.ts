import {action} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import * as api from '../api/profile';
import {activeUserId} from '../selectors/session';

type OfUser = Work<{userId: string}>;

export const fetchUserInviteCode = asyncAction(
  'fetchUserInviteCode',
  {tells: 'valueOrNothing'},
  async ({dispatch, read, params}: OfUser) => {
    const {userList} = await read(api.fetchUserInviteCode, params);
    dispatch(action('UPDATE_USERS', {userList}));
    return {userList};
  },
);

export const fetchUserInviteRecords = asyncAction(
  'fetchUserInviteRecords',
  {tells: 'valueOrNothing'},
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
  {tells: 'valueOrNothing'},
  async ({dispatch, read, state, params}: OfUser) => {
    const userId = activeUserId(state)!;
    const data = await read(api.fetchUserInviteInfos, params);
    dispatch(action('ON_UPDATE_INVITE_INFO', {userId, data}));
    return data;
  },
);
