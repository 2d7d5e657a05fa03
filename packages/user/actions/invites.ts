import {action, type Thunk} from '@/packages/common/actions';
import type {AnswerOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import type {PlainPair} from '../api/pairs';
import * as api from '../api/profile';
import {activeUserId} from '../selectors/session';
import {quietly} from './support';

type OfUser = ActionParams<{userId: string}>;

export const fetchUserInviteCode =
  (params: OfUser): Thunk<Promise<{userList: PlainPair[]} | undefined>> =>
  dispatch =>
    quietly('fetchUserInviteCode', async () => {
      const {userList} = await api.fetchUserInviteCode(params);
      dispatch(action('UPDATE_USERS', {userList}));
      return {userList};
    });

export const fetchUserInviteRecords =
  (params: OfUser): Thunk<Promise<AnswerOf<'wexaFetchUserInviteRecords'> | undefined>> =>
  (dispatch, getState) =>
    quietly('fetchUserInviteRecords', async () => {
      const userId = activeUserId(getState())!;
      const {pagingMode = 'pullLoad'} = params;
      const result = await api.fetchUserInviteRecords(params);
      dispatch(action('ON_UPDATE_INVITERECORD', {result, userId, pagingMode}));
      return result;
    });

export const fetchUserInviteInfos =
  (params: OfUser): Thunk<Promise<AnswerOf<'wexaFetchUserInviteInfos'> | undefined>> =>
  (dispatch, getState) =>
    quietly('fetchUserInviteInfos', async () => {
      const userId = activeUserId(getState())!;
      const data = await api.fetchUserInviteInfos(params);
      dispatch(action('ON_UPDATE_INVITE_INFO', {userId, data}));
      return data;
    });
