import type {Handlers} from '@/packages/common/actions';
import type {FeedState} from '../records/feed/FeedState';
import {mergeItem, patch, present, remove, replace, stripped} from './changes';
import {deleteDraft} from './drafts';

export const listHandlers: Handlers<FeedState> = {
  ADD_STATUSLIST_DATAS: (state, {datas}) => present(datas).reduce(mergeItem, state),

  ADD_FEEDLIST_DATAS: (state, {feeds}) =>
    present(feeds).reduce((before, feed) => patch(before, 'feedById', stripped(feed)), state),

  ADD_FEED_INFOS: (state, {feedList}) =>
    present(feedList).reduce((before, feed) => replace(before, 'feedById', feed), state),

  DELETE_FEEDS: (state, {feedIds}) =>
    present(feedIds).reduce((before, id) => deleteDraft(remove(before, 'feedById', id), id), state),
};
