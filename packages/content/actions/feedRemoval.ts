import {action, type PlainAction} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {deleteOnce} from '@/packages/common/sayOnce';
import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/feedCare';
import {fetchFeedContentSimple, parseIncomingFeedContentSimple} from '../api/feedReading';
import {feedById} from '../model/feed/lookups';
import {Feed} from '../model/records/feed/Feed';
import {isCommonOriginalFeed} from '../model/utils/contentUtils';
import {countWriting} from './writingCounts';

function removeDeletedFeed(state: RootState, {feedId}: {feedId: string}): PlainAction[] {
  const feed = feedById(state, feedId);
  const {creatorId, active, wordCount} = feed;
  const userId = activeUserId(state)!;
  const words = active === 1 ? -wordCount : 0;
  return [
    // first, or what it holds would go on as a text of its own
    action('DELETE_LOCAL_DRAFT', {draftId: feedId, userId}),
    action('DELETE_FEEDS', {feedIds: [feedId], userId, creatorIds: [creatorId]}),
    ...(isCommonOriginalFeed(feed) ? countWriting(state, creatorId, {feeds: -1, words}) : []),
  ];
}

/** The feed stays for what others wrote there, and loses its text. */
function emptyFeed(state: RootState, feedId: string, active: number): PlainAction[] {
  const feed = feedById(state, feedId);
  const isCounted = !feed.privacy && isCommonOriginalFeed(feed);
  return [
    action('UPDATE_FEED_ATTRS_SUCCESS', {feedId, attrs: {active}}),
    ...(isCounted ? countWriting(state, feed.creatorId, {words: -feed.wordCount}) : []),
  ];
}

export const deleteFeed = asyncAction(
  'deleteFeed',
  {tells: 'callbacks', log: '删除文章失败：', once: true},
  async ({dispatch, params, state}: Work<ParamsOf<'wexaDeleteFeed'>>) => {
    const {feedId, active = 0} = params;
    const answer = (await deleteOnce(api.deleteFeed(params))) ?? {isDestroy: true};
    const {statusId, isDestroy} = answer;
    const userId = activeUserId(state);
    dispatch(
      changed(
        // the backend keeps nothing of a feed that nobody else touched
        ...(!active || isDestroy ? removeDeletedFeed(state, params) : emptyFeed(state, feedId, active)),
        ...(statusId ? [action('DELETE_TIMELINE_SUCCESS', {statusId, feedId, userId})] : []),
      ),
    );
    return answer;
  },
);

/** What others have done with a feed by now, for who is about to delete it. */
export const fetchFeedTraces = asyncAction(
  'fetchFeedTraces',
  {tells: 'valueOrRejection'},
  async ({read, params: {feedId}}: Work<{feedId: string}>) => {
    const {feed} = parseIncomingFeedContentSimple(await read(fetchFeedContentSimple, {feedId, noCache: true}));
    const {reviewCount, totalCommentCount, repostCount, postedGroups, homeworkOwners} = new Feed(feed);
    return {
      reviewCount,
      totalCommentCount,
      repostCount,
      postedGroups: [...postedGroups],
      homeworkOwners: [...homeworkOwners],
    };
  },
);

/** For good, with all that others wrote there. */
export const destroyFeed = asyncAction(
  'destroyFeed',
  {tells: 'callbacks', log: '删除文章失败：', once: true},
  async ({dispatch, params, state}: Work<ParamsOf<'wexaDestroyFeed'>>) => {
    await deleteOnce(api.destroyFeed(params));
    dispatch(changed(...removeDeletedFeed(state, params)));
  },
);
