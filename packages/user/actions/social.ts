import {type ActionPayloads, action} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {invokeSuccessCallback} from '@/packages/common/callbacks';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import {initialMaxTime} from '@/packages/common/dateFormat';
import * as api from '../api/social';
import {getUserSocialListMaxTime} from '../selectors/belongings';
import {activeUserId} from '../selectors/session';

type OfUser = ActionContext<{userId?: string}>;

export const addUserAchvDatasAction = (payload: ActionPayloads['ADD_USER_ACHV_DATAS']) =>
  action('ADD_USER_ACHV_DATAS', payload);

export const onUserAchvDatas = (achvDatas: AnswerOf<'wexaFetchUserAchvDatas'>, {userId}: {userId: string}) =>
  addUserAchvDatasAction({userId, achvDatas});

// Without a user, the next three actions send no request and call no callback.

export const fetchUserAchvDatas = asyncAction(
  'fetchUserAchvDatas',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, readCached, params}: OfUser) => {
    const {userId} = params;
    if (!userId) return;
    dispatch(onUserAchvDatas(await readCached(api.fetchUserAchvDatas, {...params, userId}), {userId}));
    invokeSuccessCallback(params);
  },
);

export const fetchUserMedal = asyncAction(
  'fetchUserMedal',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, readCached, params}: OfUser) => {
    const {userId} = params;
    if (!userId) return;
    dispatch(action('ADD_USER_MEDAL', {...(await readCached(api.fetchUserMedal, {...params, userId})), userId}));
    invokeSuccessCallback(params);
  },
);

export const fetchUserWallet = asyncAction(
  'fetchUserWallet',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, read, state, params}: OfUser) => {
    const userId = activeUserId(state);
    if (!userId) return;
    dispatch(action('UPDATE_USER_WALLET', {userId, wallet: await read(api.fetchUserWallet, {userId})}));
    invokeSuccessCallback(params);
  },
);

export const fetchUserProfileCounts = asyncAction(
  'fetchUserProfileCounts',
  {reportsBy: 'valueOrRejection'},
  ({readCached, params}: ActionContext<ParamsOf<'wexaFetchUserProfileCounts'>>) =>
    readCached(api.fetchUserProfileCounts, params),
);
export const fetchUserPopoverAvatarInfo = asyncAction(
  'fetchUserPopoverAvatarInfo',
  {reportsBy: 'valueOrRejection'},
  ({readCached, params}: ActionContext<ParamsOf<'wexaFetchUserPopoverAvatarInfo'>>) =>
    readCached(api.fetchUserPopoverAvatarInfo, params),
);

const PAGE_SIZE = 10;

interface Written {
  userId: string;
  /** If true, the newest entries are fetched, otherwise those that are older than the stored ones. */
  isNewest?: boolean;
  success?: (hasMore: boolean) => void;
}

const fetchWritten = (
  name: string,
  kind: 'comments' | 'reviews',
  call: (params: Parameters<typeof api.fetchUserComments>[0]) => Promise<ActionPayloads['ADD_USER_COMMENT']['results']>,
  type: 'ADD_USER_COMMENT' | 'ADD_USER_REVIEW',
) =>
  asyncAction(
    name,
    {reportsBy: 'valueOrRejection'},
    async ({dispatch, read, state, params}: ActionContext<Written>): Promise<void> => {
      const {userId, platform, isNewest, success} = params;
      const maxTime = isNewest ? initialMaxTime() : getUserSocialListMaxTime(state, userId, kind);
      const results = await read(call, {pageSize: PAGE_SIZE, maxTime, userId, platform});
      success?.(results.length === PAGE_SIZE);
      dispatch(action(type, {results, userId, isNewest}));
    },
  );

export const fetchUserComments = fetchWritten(
  'fetchUserComments',
  'comments',
  api.fetchUserComments,
  'ADD_USER_COMMENT',
);
export const fetchUserReviews = fetchWritten('fetchUserReviews', 'reviews', api.fetchUserReviews, 'ADD_USER_REVIEW');
