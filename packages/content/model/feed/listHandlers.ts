import type {Handlers} from '@/packages/common/actions';
import {generateUUID} from '@/packages/common/ids';
import {Feed} from '../records/feed/Feed';
import type {FeedState} from '../records/feed/FeedState';
import {
  compact,
  mergeStatusItem,
  overwriteFields,
  patchRecord,
  removeRecord,
  withoutReviewsAndContributions,
} from './changes';
import {draftWithId, removeStoredDraft} from './drafts';

/**
 * Removes a deleted feed. Unsaved changes to its text become a new draft with a new `name`: with the old name, it could
 * be mixed up with a draft that another device creates from its own unsaved changes.
 */
function forgetFeed(state: FeedState, id: string): FeedState {
  const draft = draftWithId(state.draftById, id);
  if (!draft || draft.syncFlag) return removeStoredDraft(removeRecord(state, 'feedById', id), id);
  if (draft.isLocalFeed && draft.parentOperType === 'create') return state;
  const own = {parentOperType: 'create', isLocalFeed: true, name: generateUUID()} as const;
  const next = removeRecord(state, 'feedById', id).set('draftById', state.draftById.set(id, draft.merge(own)));
  const feed = state.feedById.get(id);
  if (!feed || feed.creatorId !== draft.userId) return next;
  // keep the groups and readers that the author has chosen
  const {creatorId, feedType, category, subCategory, tags, ctrbTags, privacy, isGlobal} = feed;
  const chosen = {feedType, category, subCategory, tags, ctrbTags, privacy, isGlobal};
  return next.setIn(['feedById', id], new Feed({...chosen, id, creatorId, createdAt: new Date().toISOString()}));
}

export const listHandlers: Handlers<FeedState> = {
  ADD_STATUSLIST_DATAS: (state, {datas}) => compact(datas).reduce(mergeStatusItem, state),

  ADD_FEEDLIST_DATAS: (state, {feeds}) =>
    compact(feeds).reduce(
      (before, feed) => patchRecord(before, 'feedById', withoutReviewsAndContributions(feed)),
      state,
    ),

  ADD_FEED_INFOS: (state, {feedList}) =>
    compact(feedList).reduce((before, feed) => overwriteFields(before, 'feedById', feed), state),

  DELETE_FEEDS: (state, {feedIds}) => compact(feedIds).reduce(forgetFeed, state),
};
