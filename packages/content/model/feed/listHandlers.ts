import type {Handlers} from '@/packages/common/actions';
import {generateUUID} from '@/packages/common/ids';
import {Feed} from '../records/feed/Feed';
import type {FeedState} from '../records/feed/FeedState';
import {mergeItem, patch, present, remove, replace, stripped} from './changes';
import {deleteDraft, draftOf} from './drafts';

/**
 * What was written about a feed that is gone, and never sent, stays: from now on as a text of its own. It gets a new
 * name, since another device may go on, too.
 */
function forgetFeed(state: FeedState, id: string): FeedState {
  const draft = draftOf(state.draftById, id);
  if (!draft || draft.syncFlag) return deleteDraft(remove(state, 'feedById', id), id);
  if (draft.isLocalFeed && draft.parentOperType === 'create') return state;
  const own = {parentOperType: 'create', isLocalFeed: true, name: generateUUID()} as const;
  const next = remove(state, 'feedById', id).set('draftById', state.draftById.set(id, draft.merge(own)));
  const feed = state.feedById.get(id);
  if (!feed || feed.creatorId !== draft.userId) return next;
  // where it is to go, and who may read it then, stays
  const {creatorId, feedType, category, subCategory, tags, ctrbTags, privacy, isGlobal} = feed;
  const chosen = {feedType, category, subCategory, tags, ctrbTags, privacy, isGlobal};
  return next.setIn(['feedById', id], new Feed({...chosen, id, creatorId, createdAt: new Date().toISOString()}));
}

export const listHandlers: Handlers<FeedState> = {
  ADD_STATUSLIST_DATAS: (state, {datas}) => present(datas).reduce(mergeItem, state),

  ADD_FEEDLIST_DATAS: (state, {feeds}) =>
    present(feeds).reduce((before, feed) => patch(before, 'feedById', stripped(feed)), state),

  ADD_FEED_INFOS: (state, {feedList}) =>
    present(feedList).reduce((before, feed) => replace(before, 'feedById', feed), state),

  DELETE_FEEDS: (state, {feedIds}) => present(feedIds).reduce(forgetFeed, state),
};
