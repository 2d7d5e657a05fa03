import {action, type PlainAction} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {deleteOnce} from '@/packages/common/sendOnce';
import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/feedManagement';
import {fetchFeedContentSimple, parseIncomingFeedContentSimple} from '../api/feedReading';
import {feedById} from '../model/feed/lookups';
import {Feed} from '../model/records/feed/Feed';
import {isCommonOriginalFeed} from '../model/utils/contentUtils';
import {writingCountActions} from './writingCounts';

function removeDeletedFeed(state: RootState, {feedId}: {feedId: string}): PlainAction[] {
  const feed = feedById(state, feedId);
  const {creatorId, active, wordCount} = feed;
  const userId = activeUserId(state)!;
  const words = active === 1 ? -wordCount : 0;
  return [
    // deletes the draft first: DELETE_FEEDS would turn its unsaved changes into a new draft
    action('DELETE_LOCAL_DRAFT', {draftId: feedId, userId}),
    action('DELETE_FEEDS', {feedIds: [feedId], userId, creatorIds: [creatorId]}),
    ...(isCommonOriginalFeed(feed) ? writingCountActions(state, creatorId, {feeds: -1, words}) : []),
  ];
}

/** Deletes only the text. The feed stays, because others have written about it. */
function emptyFeed(state: RootState, feedId: string, active: number): PlainAction[] {
  const feed = feedById(state, feedId);
  const isCounted = !feed.privacy && isCommonOriginalFeed(feed);
  return [
    action('UPDATE_FEED_ATTRS_SUCCESS', {feedId, attrs: {active}}),
    ...(isCounted ? writingCountActions(state, feed.creatorId, {words: -feed.wordCount}) : []),
  ];
}

/** Deletes a feed, or only its text if `active` is 2 and others have written about it. */
export const deleteFeed = asyncAction(
  'deleteFeed',
  {reportsBy: 'callbacks', log: '删除文章失败：', singleFlight: true},
  async ({dispatch, params, state}: ActionContext<ParamsOf<'wexaDeleteFeed'>>) => {
    const {feedId, active = 0} = params;
    const answer = (await deleteOnce(api.deleteFeed(params))) ?? {isDestroy: true};
    const {statusId, isDestroy} = answer;
    const userId = activeUserId(state);
    dispatch(
      withCacheClear(
        // the backend removes a feed completely if nobody else has used it
        ...(!active || isDestroy ? removeDeletedFeed(state, params) : emptyFeed(state, feedId, active)),
        ...(statusId ? [action('DELETE_TIMELINE_SUCCESS', {statusId, feedId, userId})] : []),
      ),
    );
    return answer;
  },
);

/** Fetches how others have used a feed, to warn its author before he deletes it. */
export const fetchFeedUsage = asyncAction(
  'fetchFeedUsage',
  {reportsBy: 'valueOrRejection'},
  async ({read, params: {feedId}}: ActionContext<{feedId: string}>) => {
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

/** Deletes a feed permanently, with its reviews and comments. */
export const destroyFeed = asyncAction(
  'destroyFeed',
  {reportsBy: 'callbacks', log: '删除文章失败：', singleFlight: true},
  async ({dispatch, params, state}: ActionContext<ParamsOf<'wexaDestroyFeed'>>) => {
    await deleteOnce(api.destroyFeed(params));
    dispatch(withCacheClear(...removeDeletedFeed(state, params)));
  },
);
