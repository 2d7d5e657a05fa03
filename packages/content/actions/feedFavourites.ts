import {action} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed, invokeSuccessCallback} from '@/packages/common/callbacks';
import {together} from '@/packages/common/together';
import {getUpdateActiveUserIntegralAction} from '@/packages/user/actions/users';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/feedReactions';
import {feedById} from '../model/feed/lookups';
import {forNotice} from './support';

interface FeedParams {
  feedId: string;
  /** The active user counts, whoever is named. */
  userId?: string;
}

/** Of a refusal no callback tells. */
const ends = {silenceIsRefusal: true};

export const addFeedFav = asyncAction(
  'addFeedFav',
  {tells: 'ownCallbacks', log: '收藏失败：', ends},
  async ({dispatch, state, params}: Work<FeedParams>) => {
    const {feedId} = params;
    const userId = activeUserId(state)!;
    const {code, point} = await together(`fav ${userId} ${feedId}`, async () => {
      const answer = await api.addFeedFav({...params, ...forNotice(state, feedById(state, feedId))});
      const earned = getUpdateActiveUserIntegralAction(state, answer.point);
      if (answer.code === 0) dispatch(changed(...earned, action('ADD_FEED_FAV', {userId, feedId})));
      return answer;
    });
    if (code !== 0) return {};
    invokeSuccessCallback(params, {point});
    return {point};
  },
);

export const deleteFeedFav = asyncAction(
  'deleteFeedFav',
  {tells: 'ownCallbacks', log: '取消收藏失败：', ends},
  async ({dispatch, state, params}: Work<FeedParams>) => {
    const {feedId} = params;
    const userId = activeUserId(state)!;
    const {code} = await together(`no fav ${userId} ${feedId}`, async () => {
      const answer = await api.deleteFeedFav({...params, userId});
      dispatch(changed(action('DELETE_FEED_FAV', {userId, feedId})));
      return answer;
    });
    if (code === 0) invokeSuccessCallback(params);
  },
);
