import '../actionTypes/lists';
import {List, type Map, Set} from 'immutable';
import {createReducer} from '@/packages/common/actions';
import {Timeline, TimelineRecordProps, TimelineState, timelineKey} from '../records/timeline';
import {
  addPageToList,
  itemsOf,
  mergeListAndArray,
  replaceList,
  transformObject,
  withoutValues,
} from '../utils/listHelpers';

declare module '@/packages/common/state' {
  interface RootState {
    timeline: TimelineState;
  }
}

type Entries = Map<string, Timeline>;

const idsOf = (entries: unknown): string[] => itemsOf(entries).map(({id}) => id);

const merge = (state: TimelineState, given: unknown): TimelineState =>
  state.update('timelineById', stored =>
    stored.withMutations(entries => {
      for (const entry of itemsOf(given)) {
        const fields = transformObject(entry, TimelineRecordProps);
        if (fields.id) entries.set(fields.id, entries.get(fields.id, new Timeline()).merge(fields));
      }
    }),
  );

const replace = (state: TimelineState, given: unknown): TimelineState =>
  state.update('timelineById', stored =>
    stored.withMutations(entries => {
      for (const entry of itemsOf(given)) {
        if (entry.id) entries.set(entry.id, new Timeline(transformObject(entry, TimelineRecordProps)));
      }
    }),
  );

const change = (state: TimelineState, id: string, changed: (entry: Timeline) => Timeline): TimelineState =>
  state.update('timelineById', (entries: Entries) => {
    const entry = entries.get(id);
    return entry ? entries.set(id, changed(entry)) : entries;
  });

type Lists = Map<string, List<string>>;

/** Returns a function that changes the list with this key. Without a key, it changes nothing. */
const changeList = (key: string | undefined, next: (list: List<string>) => List<string>) => (lists: Lists) =>
  key ? lists.set(key, next(lists.get(key, List()))) : lists;

const countComments = (state: TimelineState, id: string, by: number) =>
  change(state, id, entry =>
    entry.merge({
      commentCount: Math.max(entry.commentCount + by, 0),
      totalCommentCount: Math.max(entry.totalCommentCount + by, 0),
    }),
  );

/** An entry that already has this `likeFlag` was loaded after the like, so its `likeCount` includes it. */
const setLike = (state: TimelineState, id: string, likeFlag: boolean) =>
  change(state, id, entry =>
    entry.likeFlag === likeFlag
      ? entry
      : entry.merge({likeFlag, likeCount: Math.max(entry.likeCount + (likeFlag ? 1 : -1), 0)}),
  );

/**
 * Puts a new first page before the older stored entries if the two overlap. Otherwise entries between them would be
 * missing, so the page replaces the list.
 */
function mergeFirstPage(stored: List<string>, page: string[], {timelineById}: TimelineState): List<string> {
  const last = timelineById.get(page.at(-1) ?? '')?.messageId;
  if (last === undefined || !stored.some(id => page.includes(id))) return replaceList(stored, page);
  const isOlder = (id: string) => (timelineById.get(id)?.messageId ?? last) < last;
  return replaceList(stored, [...page, ...stored.filter(isOlder)]);
}

export const timelineReducer = createReducer<TimelineState>(() => new TimelineState(), {
  ADD_USER_TIMELINE_DATAS: (state, {userId, datas, operType, filterType, keepsOlder}) => {
    const stored = replace(state, datas);
    const ids = idsOf(datas);
    const key = userId && timelineKey(userId, filterType);
    const update = (next: (list: List<string>) => List<string>) =>
      stored.update('timelineDatasByUserId', changeList(key, next));
    if (operType !== 'pull') return update(list => mergeListAndArray(list, ids));
    const keepsEntries = keepsOlder && !state.outdatedTimelines.has(key);
    return update(list => (keepsEntries ? mergeFirstPage(list, ids, stored) : replaceList(list, ids))).update(
      'outdatedTimelines',
      keys => keys.delete(key),
    );
  },

  UPDATE_ACTIVE_USER_FOLLOWSTATUS: (state, {type}) =>
    type === 'unfollow' ? state.set('outdatedTimelines', Set(state.timelineDatasByUserId.keys())) : state,

  ADD_USER_PERSONAL_TIMELINE_DATAS: (state, {userId, datas, pagingMode}) =>
    merge(state, datas).update(
      'personalTimelineDatasByUserId',
      changeList(userId, list => {
        const ids = idsOf(datas).filter(Boolean);
        return pagingMode === 'pageLoad' ? replaceList(list, ids) : list.concat(ids);
      }),
    ),

  ADD_TIMELINE_DETAIL: (state, {status}) => merge(state, [status]),

  LIKE_TIMELINE_SUCCESS: (state, {statusId}) => setLike(state, statusId, true),
  UNLIKE_TIMELINE_SUCCESS: (state, {statusId}) => setLike(state, statusId, false),

  ADD_COMMENTS: (state, {statusId, comments, pagingMode}) => {
    const ids = itemsOf(comments).map(({objectId, id}) => objectId || id);
    return state.update(
      'commentIdsByTimeline',
      changeList(statusId, list => addPageToList(list, ids, pagingMode)),
    );
  },

  POST_TIMELINE_COMMENT_SUCCESS: (state, {commentId, statusId}) =>
    countComments(state, statusId, 1).update(
      'commentIdsByTimeline',
      changeList(statusId, list => withoutValues(list, [commentId]).unshift(commentId)),
    ),

  DELETE_TIMELINE_COMMENT_SUCCESS: (state, {commentId, statusId}) =>
    countComments(state, statusId, -1).update(
      'commentIdsByTimeline',
      changeList(statusId, list => withoutValues(list, [commentId])),
    ),

  ADD_FEED_REPOST_RECORDS: (state, {feedId, datas, pagingMode}) =>
    merge(state, datas).update(
      'feedRepostRecords',
      changeList(feedId, list => addPageToList(list, idsOf(datas), pagingMode)),
    ),

  DELETE_TIMELINE_SUCCESS: (state, {statusId, userId, feedId}) => {
    const remove = (lists: Lists, key: string | undefined) =>
      key && lists.has(key) ? changeList(key, list => withoutValues(list, [statusId]))(lists) : lists;
    return state
      .update('feedRepostRecords', lists => remove(lists, feedId))
      .update('timelineDatasByUserId', lists => [...lists.keys()].reduce(remove, lists))
      .update('personalTimelineDatasByUserId', lists => remove(lists, userId))
      .update('timelineById', entries => entries.delete(statusId));
  },

  REPOST_TIMELINE_SUCCESS: (state, {userId, status}) => {
    const id = status?.id;
    if (!id) return state;
    return replace(state, [status]).update(
      'timelineDatasByUserId',
      changeList(userId, list => (list.includes(id) ? list : list.unshift(id))),
    );
  },
});
