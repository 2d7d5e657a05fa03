import {action, batchActions, type Thunk} from '@/packages/common/actions';
import {Cache} from '@/packages/common/cache';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import {getIdArray} from '@/packages/common/objectIds';
import * as api from '../api/feedGifts';
import {getPagingMode} from '../model/utils/contentUtils';
import {addUsers, contentAction, type Work} from './frame';

interface CountParams {
  feedId: string;
  /** Asks anew, whatever the request cache holds. */
  noLocalCache?: boolean;
}

/** How many gifts a feed has, and who sent the latest. */
export const fetchFeedDeluxeLikeCountDetail = contentAction(
  'fetchFeedDeluxeLikeCountDetail',
  {},
  async ({dispatch, getState, params}: Work<CountParams>) => {
    const {noLocalCache, ...asked} = params;
    const answer = noLocalCache
      ? await api.fetchFeedDeluxeLikeCountDetail(asked)
      : await Cache.fetchPromise(dispatch, getState, api.fetchFeedDeluxeLikeCountDetail, asked);
    dispatch(onFetchFeedDeluxeLikeCountDetail(answer, params));
  },
);

type CountDetail = AnswerOf<'wexaFetchFeedDeluxeLikeCountDetail'>;

export const onFetchFeedDeluxeLikeCountDetail =
  (answer: CountDetail | undefined, {feedId}: {feedId: string}): Thunk<void> =>
  dispatch => {
    if (!answer) return;
    const {userList, userCount, giftCountDetail} = answer;
    dispatch(
      batchActions([
        ...addUsers(userList),
        action('ADD_FEED_DELUXE_LIKE_COUNT_DETAIL', {
          feedId,
          userCount,
          giftCountDetail,
          userIds: getIdArray(userList),
        }),
      ]),
    );
  };

export const fetchFeedDeluxeLikeDetails = contentAction(
  'fetchFeedDeluxeLikeDetails',
  {},
  async ({dispatch, params}: Work<ParamsOf<'wexaFetchFeedDeluxeLikeDetails'>>) => {
    const {feedId} = params;
    const pagingMode = getPagingMode(params);
    const {likeDetails, userList, totalCnt, rewardAmount} = await api.fetchFeedDeluxeLikeDetails(params);
    dispatch(
      batchActions([
        ...addUsers(userList),
        ...(likeDetails.length ? [action('ADD_FEED_DELUXE_LIKE_DETAILS', {feedId, likeDetails, pagingMode})] : []),
        action('UPDATE_FEED_ATTRS_SUCCESS', {feedId, attrs: {rewardAmount}}),
      ]),
    );
    return {totalCnt};
  },
);

export const fetchFeedRewardRecoed = contentAction(
  'fetchFeedRewardRecoed',
  {silent: true},
  async ({dispatch, params}: Work<ParamsOf<'wexaFetchFeedRewardList'>>) => {
    const {feedId, pagingMode = 'pullLoad'} = params;
    const result = await api.fetchFeedRewardRecord(params);
    const {datas, users, totalCnt, rewardAmount} = result;
    dispatch(
      batchActions([
        ...addUsers(users),
        action('ADD_FEED_REWARD_RECORD', {datas, feedId, pagingMode, totalCnt}),
        action('UPDATE_FEED_ATTRS_SUCCESS', {feedId, attrs: {rewardAmount}}),
      ]),
    );
    return result;
  },
);
