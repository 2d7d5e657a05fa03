import {action, batchActions, type Thunk} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import {getIdArray} from '@/packages/common/objectIds';
import * as api from '../api/feedGifts';
import {getPagingMode} from '../model/utils/contentUtils';
import {addUsers} from './support';

interface CountParams {
  feedId: string;
  /** Asks anew, whatever the request cache holds. */
  noLocalCache?: boolean;
}

/** How many gifts a feed has, and who sent the latest. */
export const fetchFeedDeluxeLikeCountDetail = asyncAction(
  'fetchFeedDeluxeLikeCountDetail',
  {tells: 'callbacks'},
  async ({dispatch, readCached, params}: Work<CountParams>) => {
    const {noLocalCache, ...asked} = params;
    const noCache = noLocalCache || params.noCache;
    const answer = await readCached(api.fetchFeedDeluxeLikeCountDetail, {...asked, noCache});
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

export const fetchFeedDeluxeLikeDetails = asyncAction(
  'fetchFeedDeluxeLikeDetails',
  {tells: 'callbacks'},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaFetchFeedDeluxeLikeDetails'>>) => {
    const {feedId} = params;
    const pagingMode = getPagingMode(params);
    const {likeDetails, userList, totalCnt, rewardAmount} = await read(api.fetchFeedDeluxeLikeDetails, params);
    dispatch(
      batchActions([
        ...addUsers(userList),
        action('ADD_FEED_DELUXE_LIKE_DETAILS', {feedId, likeDetails, pagingMode}),
        action('UPDATE_FEED_ATTRS_SUCCESS', {feedId, attrs: {rewardAmount}}),
      ]),
    );
    return {totalCnt};
  },
);

export const fetchFeedRewardRecoed = asyncAction(
  'fetchFeedRewardRecoed',
  {tells: 'valueOrOnFailed'},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaFetchFeedRewardList'>>) => {
    const {feedId, pagingMode = 'pullLoad'} = params;
    const result = await read(api.fetchFeedRewardRecord, params);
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
