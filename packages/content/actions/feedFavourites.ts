import {action} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {invokeSuccessCallback, withCacheClear} from '@/packages/common/callbacks';
import {singleFlight} from '@/packages/common/singleFlight';
import {getUpdateActiveUserIntegralAction} from '@/packages/user/actions/users';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/feedReactions';
import {feedById} from '../model/feed/lookups';
import {authorNoticeFields} from './support';

interface FeedParams {
  feedId: string;
  /** Ignored: the request always contains the active user's id. */
  userId?: string;
}

/** If a response has a `code` other than 0, neither callback is called. */
const failureSignal = {noCallbackIsFailure: true};

export const addFeedFav = asyncAction(
  'addFeedFav',
  {reportsBy: 'ownCallbacks', log: '收藏失败：', failureSignal},
  async ({dispatch, state, params}: ActionContext<FeedParams>) => {
    const {feedId} = params;
    const userId = activeUserId(state)!;
    const {code, point} = await singleFlight(`fav ${userId} ${feedId}`, async () => {
      const answer = await api.addFeedFav({...params, ...authorNoticeFields(state, feedById(state, feedId))});
      const earned = getUpdateActiveUserIntegralAction(state, answer.point);
      if (answer.code === 0) dispatch(withCacheClear(...earned, action('ADD_FEED_FAV', {userId, feedId})));
      return answer;
    });
    if (code !== 0) return {};
    invokeSuccessCallback(params, {point});
    return {point};
  },
);

export const deleteFeedFav = asyncAction(
  'deleteFeedFav',
  {reportsBy: 'ownCallbacks', log: '取消收藏失败：', failureSignal},
  async ({dispatch, state, params}: ActionContext<FeedParams>) => {
    const {feedId} = params;
    const userId = activeUserId(state)!;
    const {code} = await singleFlight(`no fav ${userId} ${feedId}`, async () => {
      const answer = await api.deleteFeedFav({...params, userId});
      dispatch(withCacheClear(action('DELETE_FEED_FAV', {userId, feedId})));
      return answer;
    });
    if (code === 0) invokeSuccessCallback(params);
  },
);
