import {type ActionPayloads, action} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {invokeSuccessCallback} from '@/packages/common/callbacks';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import {latestTime} from '@/packages/common/dateFormat';
import * as api from '../api/social';
import {getUserSocialListMaxTime} from '../selectors/belongings';
import {activeUserId} from '../selectors/session';

type OfUser = Work<{userId?: string}>;

export const addUserAchvDatasAction = (payload: ActionPayloads['ADD_USER_ACHV_DATAS']) =>
  action('ADD_USER_ACHV_DATAS', payload);

export const onUserAchvDatas = (achvDatas: AnswerOf<'wexaFetchUserAchvDatas'>, {userId}: {userId: string}) =>
  addUserAchvDatasAction({userId, achvDatas});

// These three are shown beside a profile. Of nobody there is nothing to ask, and nobody is told.

export const fetchUserAchvDatas = asyncAction(
  'fetchUserAchvDatas',
  {tells: 'ownCallbacks'},
  async ({dispatch, readCached, params}: OfUser) => {
    const {userId} = params;
    if (!userId) return;
    dispatch(onUserAchvDatas(await readCached(api.fetchUserAchvDatas, {...params, userId}), {userId}));
    invokeSuccessCallback(params);
  },
);

export const fetchUserMedal = asyncAction(
  'fetchUserMedal',
  {tells: 'ownCallbacks'},
  async ({dispatch, readCached, params}: OfUser) => {
    const {userId} = params;
    if (!userId) return;
    dispatch(action('ADD_USER_MEDAL', {...(await readCached(api.fetchUserMedal, {...params, userId})), userId}));
    invokeSuccessCallback(params);
  },
);

export const fetchUserWallet = asyncAction(
  'fetchUserWallet',
  {tells: 'ownCallbacks'},
  async ({dispatch, read, state, params}: OfUser) => {
    const userId = activeUserId(state);
    if (!userId) return;
    dispatch(action('UPDATE_USER_WALLET', {userId, wallet: await read(api.fetchUserWallet, {userId})}));
    invokeSuccessCallback(params);
  },
);

export const fetchUserProfileCounts = asyncAction(
  'fetchUserProfileCounts',
  {tells: 'valueOrRejection'},
  ({readCached, params}: Work<ParamsOf<'wexaFetchUserProfileCounts'>>) =>
    readCached(api.fetchUserProfileCounts, params),
);
export const fetchUserPopoverAvatarInfo = asyncAction(
  'fetchUserPopoverAvatarInfo',
  {tells: 'valueOrRejection'},
  ({readCached, params}: Work<ParamsOf<'wexaFetchUserPopoverAvatarInfo'>>) =>
    readCached(api.fetchUserPopoverAvatarInfo, params),
);

const PAGE_SIZE = 10;

interface Written {
  userId: string;
  /** Begins with the newest entries; else those follow that are older than the ones held. */
  isNewest?: boolean;
  /** Hears whether more may follow. */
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
    {tells: 'valueOrRejection'},
    async ({dispatch, read, state, params}: Work<Written>): Promise<void> => {
      const {userId, platform, isNewest, success} = params;
      const maxTime = isNewest ? latestTime() : getUserSocialListMaxTime(state, userId, kind);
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
