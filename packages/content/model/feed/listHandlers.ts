import type {Handlers} from '@/packages/common/actions';
import type {FeedState} from '../records/feed/FeedState';
import {mergeItem, patch, present, remove, replace, stripped} from './changes';
import {deleteDraft, draftOf} from './drafts';

/** What was written about a feed that is gone, and never sent, stays: from now on as a text of its own. */
function forgetFeed(state: FeedState, id: string): FeedState {
  const draft = draftOf(state.draftById, id);
  if (!draft || draft.syncFlag) return deleteDraft(remove(state, 'feedById', id), id);
  if (draft.isLocalFeed && draft.parentOperType === 'create') return state;
  const own = draft.merge({parentOperType: 'create', isLocalFeed: true});
  return remove(state, 'feedById', id).set('draftById', state.draftById.set(id, own));
}

export const listHandlers: Handlers<FeedState> = {
  ADD_STATUSLIST_DATAS: (state, {datas}) => present(datas).reduce(mergeItem, state),

  ADD_FEEDLIST_DATAS: (state, {feeds}) =>
    present(feeds).reduce((before, feed) => patch(before, 'feedById', stripped(feed)), state),

  ADD_FEED_INFOS: (state, {feedList}) =>
    present(feedList).reduce((before, feed) => replace(before, 'feedById', feed), state),

  DELETE_FEEDS: (state, {feedIds}) => present(feedIds).reduce(forgetFeed, state),
};
