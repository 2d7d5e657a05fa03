import {action, batchActions, type Thunk} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import {getIdArray} from '@/packages/common/objectIds';
import * as api from '../api/feedGifts';
import {getPagingMode} from '../model/utils/contentUtils';
import {addUsers} from './support';

interface CountParams {
  feedId: string;
  noLocalCache?: boolean;
}

/** Fetches how many gifts a feed has received, and who sent the latest ones. */
export const fetchFeedDeluxeLikeCountDetail = asyncAction(
  'fetchFeedDeluxeLikeCountDetail',
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached, params}: ActionContext<CountParams>) => {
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

/** Fetches a page of the gifts that a feed has received. */
export const fetchFeedDeluxeLikeDetails = asyncAction(
  'fetchFeedDeluxeLikeDetails',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchFeedDeluxeLikeDetails'>>) => {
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

/** Fetches a page of the tips that a feed has received. */
export const fetchFeedRewardRecoed = asyncAction(
  'fetchFeedRewardRecoed',
  {reportsBy: 'valueOrOnFailed'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchFeedRewardList'>>) => {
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
