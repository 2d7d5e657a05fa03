import '../../actionTypes/lists';
import '../../actionTypes/shared';
import {List, type Map} from 'immutable';
import {createReducer} from '@/packages/common/actions';
import {getIdArray} from '@/packages/common/objectIds';
import {isPlainObject} from '@/packages/common/reuseEqual';
import {texts} from '@/packages/common/schemas';
import {FeedListState} from '../../records/feed/ListStates';
import {addPageToList, processList, replaceList, withoutValues} from '../../utils/listHelpers';
import {userFeedsKey} from '../keys/joinKey';

declare module '@/packages/common/state' {
  interface RootState {
    feedList: FeedListState;
  }
}

const SAVED = ['drafts', 'tagFeeds', 'userFeeds', 'userFavFeeds', 'privacyFeeds'] as const;

type Field = (typeof SAVED)[number] | 'homeworkFeeds' | 'homeworkSearchFeeds' | 'feedBankSearchDatas';
type Ids = List<string>;

/** Changes the list with this key. Does nothing without a key. */
function change(state: FeedListState, field: Field, key: string | undefined, next: (ids: Ids) => Ids): FeedListState {
  if (!key) return state;
  return state.update(field, (lists: Map<string, Ids>) => lists.set(key, next(lists.get(key, List()))));
}

const add = (state: FeedListState, field: Field, key: string | undefined, id: string | undefined) =>
  change(state, field, key, ids => processList(ids, id));

const remove = (state: FeedListState, field: Field, key: string | undefined, id: string | undefined) =>
  key && state[field].has(key) ? change(state, field, key, ids => withoutValues(ids, [id])) : state;

const addPage =
  (field: Field) =>
  (state: FeedListState, {userId, feeds, pagingMode}: {userId: string; feeds: any[]; pagingMode?: string}) =>
    change(state, field, userId, ids => addPageToList(ids, getIdArray(feeds), pagingMode));

const feedIdsOf = (items: {feed?: object}[]) => getIdArray(Array.isArray(items) ? items.map(item => item?.feed) : []);

export const feedListReducer = createReducer<FeedListState>(() => new FeedListState(), {
  ADD_USER_DRAFTS: (state, {drafts, userId, pagingMode}) =>
    change(state, 'drafts', userId, ids => addPageToList(ids, feedIdsOf(drafts), pagingMode)),
  ADD_FEED_REVIEW_DRAFT: (state, {review, userId}) => add(state, 'drafts', userId, review?.id),
  CREATE_LOCAL_DRAFT: (state, {draftId, userId}) => add(state, 'drafts', userId, draftId),
  RESTORE_DRAFTS: (state, {texts, userId}) =>
    texts.reduce((lists, {draft}) => add(lists, 'drafts', userId, draft.draftId), state),
  DELETE_LOCAL_DRAFT: (state, {draftId, userId}) => remove(state, 'drafts', userId, draftId),
  DELETE_REVIEW_SUCCESS: (state, {reviewId, userId}) => remove(state, 'drafts', userId, reviewId),

  ADD_USER_FEEDS: (state, {datas, userId, feedType, pagingMode}) =>
    change(state, 'userFeeds', userId && userFeedsKey(userId, feedType), ids =>
      addPageToList(ids, feedIdsOf(datas), pagingMode),
    ),
  POST_FEED_SUCCESS: (state, {feed, userId}) => (feed ? add(state, 'userFeeds', userId, feed.id) : state),
  ADD_TAG_FEEDS: (state, {tagName, feeds, pagingMode}) =>
    change(state, 'tagFeeds', tagName, ids => addPageToList(ids, getIdArray(feeds), pagingMode)),

  ADD_USER_FAV_FEEDS: addPage('userFavFeeds'),
  ADD_FEED_FAV: (state, {userId, feedId}) => add(state, 'userFavFeeds', userId, feedId),
  DELETE_FEED_FAV: (state, {userId, feedId}) => remove(state, 'userFavFeeds', userId, feedId),

  ADD_PRIVACY_FEEDS: addPage('privacyFeeds'),
  CHANGE_FEED_PRIVATE_STATUS: (state, {feedId, userId, privacy}) =>
    (privacy ? add : remove)(state, 'privacyFeeds', userId, feedId),

  ADD_USER_HOMEWORK_FEEDS: addPage('homeworkFeeds'),
  ADD_HOMEWORK_SEARCH_FEEDS: (state, {feedIds, dataType, pagingMode}) =>
    change(state, 'homeworkSearchFeeds', dataType, ids => addPageToList(ids, feedIds, pagingMode)),
  REMOVE_HOMEWORK_SEARCH_FEED: (state, {feedId, dataType}) => remove(state, 'homeworkSearchFeeds', dataType, feedId),
  ADD_USER_GROUP_HOMEWORK_FEED: (state, {feedId, dataType}) =>
    change(state, 'homeworkSearchFeeds', dataType, ids =>
      !feedId || ids.includes(feedId) ? ids : ids.unshift(feedId),
    ),

  ADD_FEED_BANK_SEARCH_DATAS: (state, {bankKey, feedIds, pagingMode}) =>
    change(state, 'feedBankSearchDatas', bankKey, ids => addPageToList(ids, feedIds, pagingMode)),

  ADD_FEED_RATOUT: (state, {ratouts}) => state.set('feedRatouts', List(Array.isArray(ratouts) ? ratouts : [])),
  APPROVE_RATOUT_APPLY: (state, {statusId, approverName}) =>
    state.update('feedRatouts', rows =>
      rows.map(row => (row.metadataId === statusId ? {...row, approving: false, approverName} : row)),
    ),

  DELETE_FEEDS: (state, {feedIds, creatorIds, userId}) =>
    (Array.isArray(feedIds) ? feedIds : []).reduce((before, feedId, position) => {
      const creatorId = creatorIds?.[position];
      const others = before.update('tagFeeds', lists => lists.map(ids => withoutValues(ids, [feedId])));
      const written = creatorId ? remove(others, 'userFeeds', userFeedsKey(creatorId, 'article'), feedId) : others;
      const own = ['drafts', 'userFeeds', 'userFavFeeds', 'privacyFeeds', 'homeworkFeeds'] as const;
      return own.reduce((lists, field) => remove(lists, field, userId, feedId), written);
    }, state),

  REHYDRATE: (state, restored) => {
    const saved = restored?.feedList;
    if (!isPlainObject(saved)) return state;
    return SAVED.reduce((before, field) => {
      const lists = isPlainObject(saved[field]) ? Object.entries(saved[field]) : [];
      return lists.reduce(
        (result, [key, ids]) =>
          Array.isArray(ids) ? change(result, field, key, stored => replaceList(stored, texts.read(ids))) : result,
        before,
      );
    }, state);
  },

  WEXA_APP_RESET: () => new FeedListState(),
});
feedListReducer.ownership = {shared: {tagFeeds: true}};
