import {action, type Thunk} from '@/packages/common/actions';
import {Cache, type FetchWrapper} from '@/packages/common/cache';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import * as api from '../api/social';
import {getUserSocialListMaxTime} from '../selectors/belongings';
import {activeUserId} from '../selectors/session';
import {invokeFailedCallback, invokeSuccessCallback, logFailure} from './support';

type OfUser = ActionParams<{userId?: string}>;

/** Loads what is shown of a user beside his profile; its end is told by callbacks alone. */
const load =
  (
    name: string,
    whose: (params: OfUser, activeUser?: string) => string | undefined,
    work: (userId: string, params: OfUser) => Thunk<Promise<unknown>>,
  ) =>
  (params: OfUser = {}): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const userId = whose(params, activeUserId(getState()));
    if (!userId) return;
    try {
      await dispatch(work(userId, params));
      invokeSuccessCallback(params);
    } catch (error) {
      logFailure(name, error);
      invokeFailedCallback(params, error);
    }
  };

const ofParams = ({userId}: OfUser) => userId;

export const addUserAchvDatasAction = (payload: {userId: string; achvDatas: any}) =>
  action('ADD_USER_ACHV_DATAS', payload);

export const onUserAchvDatas = (achvDatas: AnswerOf<'wexaFetchUserAchvDatas'>, {userId}: {userId: string}) =>
  addUserAchvDatasAction({userId, achvDatas});

export const fetchUserAchvDatas = load(
  'fetchUserAchvDatas',
  ofParams,
  (userId, params) => async (dispatch, getState) => {
    const answer = await Cache.fetchPromise(dispatch, getState, api.fetchUserAchvDatas, {...params, userId});
    dispatch(onUserAchvDatas(answer, {userId}));
  },
);

export const fetchUserMedal = load('fetchUserMedal', ofParams, (userId, params) => async (dispatch, getState) => {
  const answer = await Cache.fetchPromise(dispatch, getState, api.fetchUserMedal, {...params, userId});
  dispatch(action('ADD_USER_MEDAL', {...answer, userId}));
});

export const fetchUserWallet = load(
  'fetchUserWallet',
  (_params, activeUser) => activeUser,
  userId => async dispatch => {
    const wallet = await api.fetchUserWallet({userId});
    dispatch(action('UPDATE_USER_WALLET', {userId, wallet}));
  },
);

type CountsParams = ActionParams<ParamsOf<'wexaFetchUserProfileCounts'>>;
type Counts = AnswerOf<'wexaFetchUserProfileCounts'>;

const throughCache =
  (call: FetchWrapper<CountsParams, Counts>) =>
  (params: CountsParams): Thunk<Promise<Counts>> =>
  (dispatch, getState) =>
    Cache.fetchPromise(dispatch, getState, call, params);

export const fetchUserProfileCounts = throughCache(api.fetchUserProfileCounts);
export const fetchUserPopoverAvatarInfo = throughCache(api.fetchUserPopoverAvatarInfo);

const PAGE_SIZE = 10;

type WrittenParams = ActionParams<{
  userId: string;
  /** Hears whether more may follow. */
  success?: (hasMore: boolean) => void;
}>;

const fetchWritten =
  (
    kind: 'comments' | 'reviews',
    call: (params: Parameters<typeof api.fetchUserComments>[0]) => Promise<object[]>,
    type: 'ADD_USER_COMMENT' | 'ADD_USER_REVIEW',
  ) =>
  (params: WrittenParams): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const {userId, platform, success} = params;
    const maxTime = getUserSocialListMaxTime(getState(), userId, kind);
    const results = await call({pageSize: PAGE_SIZE, maxTime, userId, platform});
    success?.(results.length === PAGE_SIZE);
    dispatch(action(type, {results, userId}));
  };

export const fetchUserComments = fetchWritten('comments', api.fetchUserComments, 'ADD_USER_COMMENT');
export const fetchUserReviews = fetchWritten('reviews', api.fetchUserReviews, 'ADD_USER_REVIEW');
