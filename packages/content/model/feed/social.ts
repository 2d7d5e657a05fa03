import {List} from 'immutable';
import type {Handlers} from '@/packages/common/actions';
import type {ParentInfo} from '@/packages/common/sharedActions';
import type {LikeResult} from '../actionTypes/shared';
import type {Feed} from '../records/feed/Feed';
import {type FeedState, LikeInfos} from '../records/feed/FeedState';
import {mergeListAndArray, processList, withoutValues} from '../utils/listHelpers';
import {changeRecord, compact, overwriteFields, setFields} from './changes';

type Count = 'commentCount' | 'directCommentCount' | 'totalCommentCount' | 'totalSocialCount';

/** Adds `counts` to the feed's counters, and `all` to `totalCommentCount` and `totalSocialCount`. */
const addToCounters = (feed: Feed, all: number, counts: Partial<Record<Count, number>> = {}) =>
  Object.entries({...counts, totalCommentCount: all, totalSocialCount: all}).reduce(
    (before, [key, by]) => before.set(key as Count, before[key as Count] + by),
    feed,
  );

/** Counts a new comment (`itself` is 1) or a deleted one (-1) in its parents. `all` includes its replies. */
function countComments(state: FeedState, parentInfo: ParentInfo | undefined, itself: number, all: number): FeedState {
  const {type, id, parentInfo: above} = parentInfo ?? {};
  if (type === 'feed') {
    return changeRecord(state, 'feedById', id, feed =>
      addToCounters(feed, all, {commentCount: all, directCommentCount: itself}),
    );
  }
  if (type === 'review') {
    const counted = changeRecord(state, 'reviewById', id, review =>
      review.set('commentCount', review.commentCount + all),
    );
    return changeRecord(counted, 'feedById', above?.id, feed => addToCounters(feed, all));
  }
  const review = type === 'comment' && above?.type === 'review' ? state.reviewById.get(above.id) : undefined;
  if (review) return countComments(state, {...above!, parentInfo: {id: review.parent!, type: 'feed'}}, itself, all);
  // the reply belongs to a group or another object, not to a feed
  if (type !== 'comment' || (above?.type && above.type !== 'feed')) return state;
  return changeRecord(state, 'feedById', above?.id, feed => addToCounters(feed, all, {commentCount: all}));
}

function setLike(
  state: FeedState,
  {parentId, parentType, activeUser, status, feed, review}: LikeResult,
  likes: boolean,
) {
  const withStatus = overwriteFields(state, 'statusById', status);
  const change = (users: List<string>) => (likes ? processList(users, activeUser) : withoutValues(users, [activeUser]));
  if (parentType === 'feed' && feed) {
    return changeRecord(withStatus, 'feedById', parentId, stored =>
      stored.set('likeCount', feed.likeCount ?? stored.likeCount).set('likeUsers', change(stored.likeUsers)),
    );
  }
  if (parentType !== 'review' || !review) return withStatus;
  return changeRecord(withStatus, 'reviewById', parentId, stored =>
    stored.set('likeCount', review.likeCount ?? stored.likeCount).set('likeUsers', change(stored.likeUsers)),
  );
}

function editLikes(state: FeedState, feedId: string, change: (infos: LikeInfos) => LikeInfos): FeedState {
  const stored = state.likeInfosByFeedId.get(feedId);
  const next = change(stored ?? new LikeInfos());
  return !feedId || next === stored ? state : state.set('likeInfosByFeedId', state.likeInfosByFeedId.set(feedId, next));
}

/** Adds a page of entries: "pageLoad" replaces the list, any other mode appends the new ones. */
function pageOf<T extends {id?: string}>(stored: List<T> | undefined, given: T[], pagingMode?: string): List<T> {
  const entries = compact(given);
  if (pagingMode === 'pageLoad' || !stored) return List(entries);
  const ids = new Set(stored.map(entry => entry.id));
  return stored.concat(entries.filter(entry => !ids.has(entry.id)));
}

/** Handles comments, likes, gifts, tips and favourites of feeds and reviews. */
export const socialHandlers: Handlers<FeedState> = {
  POST_COMMENT_SUCCESS: (state, {parentInfo}) => countComments(state, parentInfo, 1, 1),

  DELETE_COMMENT_SUCCESS: (state, {parentInfo, subCommentCount}) =>
    countComments(state, parentInfo, -1, -1 - (subCommentCount || 0)),

  POST_LIKE_SUCCESS: (state, result) => setLike(state, result, true),
  POST_UNLIKE_SUCCESS: (state, result) => setLike(state, result, false),

  POST_DELUXE_LIKE_SUCCESS: (state, {feedId, likeDetail}) =>
    changeRecord(state, 'feedById', feedId, feed =>
      feed.set('likeDegree', feed.likeDegree + (likeDetail?.likeDegree || 0)),
    ),

  ADD_FEED_DELUXE_LIKE_COUNT_DETAIL: (state, {feedId, userIds, userCount, giftCountDetail}) =>
    editLikes(state, feedId, infos =>
      setFields(infos, {likeUserIds: mergeListAndArray(infos.likeUserIds, userIds), userCount, giftCountDetail}),
    ),

  ADD_FEED_DELUXE_LIKE_DETAILS: (state, {feedId, likeDetails, pagingMode, userId, userCount, giftCountDetail}) =>
    editLikes(state, feedId, infos =>
      setFields(infos, {
        likeList: pageOf(infos.likeList, likeDetails, pagingMode),
        ...(userId && {likeUserIds: processList(infos.likeUserIds, userId)}),
        ...(userCount && {userCount}),
        ...(giftCountDetail && {giftCountDetail}),
      }),
    ),

  ADD_FEED_REWARD_RECORD: (state, {feedId, datas, pagingMode, totalCnt}) =>
    editLikes(state, feedId, infos =>
      setFields(infos, {rewardList: pageOf(infos.rewardList, datas, pagingMode), rewardCnt: totalCnt}),
    ),

  ADD_FEED_FAV: (state, {userId, feedId}) =>
    changeRecord(state, 'feedById', feedId, feed =>
      feed.favUsers.includes(userId)
        ? feed
        : feed.set('favUsers', feed.favUsers.push(userId)).set('favCount', feed.favCount + 1),
    ),

  DELETE_FEED_FAV: (state, {userId, feedId}) =>
    changeRecord(state, 'feedById', feedId, feed =>
      feed.set('favUsers', withoutValues(feed.favUsers, [userId])).set('favCount', Math.max(0, feed.favCount - 1)),
    ),
};
