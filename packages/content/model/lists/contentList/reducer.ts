import '../../actionTypes/lists';
import {List, Map} from 'immutable';
import {createReducer} from '@/packages/common/actions';
import {reuseEqual} from '@/packages/common/reuseEqual';
import type {StoredRow} from '../../actionTypes/lists';
import {ContentListState} from '../../records/feed/ListStates';
import {getContentFlowPrimaryKey, getGroupContentFlowKeys} from '../keys/contentFlowKeys';
import {groupStickKey} from '../keys/joinKey';
import {getGroupRankKeys, getRankPrimayKey} from '../keys/rankKeys';
import {getGroupRecommendationKeys, getRecPrimayKey} from '../keys/recommendationKeys';
import type {RowIdField} from '../keys/rows';

declare module '@/packages/common/state' {
  interface RootState {
    contentList: ContentListState;
  }
}

type Rows = List<StoredRow>;
type RowLists = Map<string, Rows>;

const rowsOf = (rows: unknown, ...omitted: string[]): StoredRow[] =>
  (Array.isArray(rows) ? rows : [])
    .filter(row => row && typeof row === 'object')
    .map(row => Object.fromEntries(Object.entries(row).filter(([field]) => !omitted.includes(field))));

interface Page {
  dataKey: string;
  datas?: StoredRow[];
  pagingMode?: string;
  isLocalAdd?: boolean;
}

/**
 * Adds a page of rows: "pageLoad" replaces the list, any other mode appends, and `isLocalAdd` inserts at the top. Rows
 * that the list already has are moved, not repeated.
 */
function addRows(lists: RowLists, {dataKey, datas, pagingMode, isLocalAdd}: Page, primaryKey: RowIdField | undefined) {
  if (!dataKey) return lists;
  const keyOf = (row: StoredRow) => (primaryKey ? row[primaryKey] : undefined);
  const stored: Rows = lists.get(dataKey, List());
  const storedByKey = new globalThis.Map(stored.map(row => [keyOf(row), row]));
  const given = rowsOf(datas, 'feed', 'metadata').map(row =>
    keyOf(row) ? reuseEqual(storedByKey.get(keyOf(row)), row) : row,
  );
  if (pagingMode === 'pageLoad') return lists.set(dataKey, reuseEqual(stored, List(given)));
  if (!given.length) return lists;

  const last = new globalThis.Map<unknown, number>(given.map((row, index) => [keyOf(row) ?? row, index]));
  const fresh = given.filter((row, index) => last.get(keyOf(row) ?? row) === index);
  const others = stored.filterNot(row => last.has(keyOf(row)));
  return lists.set(dataKey, isLocalAdd ? List(fresh.reverse()).concat(others) : others.concat(fresh));
}

const addFollowees = (state: ContentListState, userId: string, nextMaxId: unknown, page: unknown, rows: StoredRow[]) =>
  state.update('followeeDatas', users => {
    const stored: Rows = users.getIn([userId, 'datas'], List()) as Rows;
    return users.set(
      userId,
      Map<string, any>({nextMaxId: nextMaxId || 0, datas: page ? stored.concat(rows) : List(rows)}),
    );
  });

const removeFeeds = (lists: RowLists, keys: string[], feedIds: string[]): RowLists =>
  lists.withMutations(changed => {
    for (const key of keys) {
      const rows = lists.get(key);
      const others = rows?.filterNot(row => feedIds.includes(row.feedId!));
      if (others && others.size !== rows?.size) changed.set(key, others);
    }
  });

export const contentListReducer = createReducer<ContentListState>(() => new ContentListState(), {
  ADD_RANK_DATAS: (state, page) =>
    state.update('rankDatas', lists => addRows(lists, page, getRankPrimayKey(page.type))),

  ADD_RECOMMEND_DATAS: (state, page) =>
    state.update('recommendDatas', lists => addRows(lists, page, getRecPrimayKey(page.type))),

  ADD_CONTENT_FLOW_DATAS: (state, page) =>
    state.update('contentFlowDatas', lists => addRows(lists, page, getContentFlowPrimaryKey(page.type))),

  ADD_FOLLOWEE_DATAS: (state, {result, userId, page}) =>
    addFollowees(state, userId, result?.nextMaxId, page, rowsOf(result?.datas, 'feed', 'group')),

  ADD_FOLLOWEE_TIMELINE_DATAS: (state, {result, userId, page}) =>
    addFollowees(state, userId, result?.nextMaxId, page, rowsOf(result?.feeds, 'feed')),

  DELETE_GROUP_CONTRIBUTIONS: (state, {groupId, feedIds, inboxType}) => {
    if (!groupId || !Array.isArray(feedIds)) return state;
    const withoutRecommendations = state.update('recommendDatas', lists =>
      removeFeeds(lists, getGroupRecommendationKeys(groupId), feedIds),
    );
    if (inboxType === 'groupRecommendation') return withoutRecommendations;
    return withoutRecommendations
      .update('contentFlowDatas', lists => removeFeeds(lists, getGroupContentFlowKeys(groupId), feedIds))
      .update('rankDatas', lists => removeFeeds(lists, getGroupRankKeys(groupId), feedIds));
  },

  STICK_FEED: (state, {groupId, feedId, data, activeUserId}) =>
    state.update('contentFlowDatas', lists => {
      const key = groupStickKey(groupId);
      const stuck: Rows = lists.get(key, List());
      if (!data || stuck.some(row => row.feedId === feedId)) return lists;
      return lists.set(key, stuck.unshift({...data, stickUserId: activeUserId}));
    }),

  UN_STICK_FEED: (state, {groupId, feedId}) =>
    state.update('contentFlowDatas', lists => removeFeeds(lists, [groupStickKey(groupId)], [feedId])),
});

/**
 * Selects the lists that stay after signing out. Lists of groups are removed: they contain pen names, and articles that
 * only members may see.
 */
const outsideGroups = (lists: RowLists) => lists.filter((_, key) => !key.includes('GROUP'));
contentListReducer.ownership = {shared: {rankDatas: outsideGroups, contentFlowDatas: outsideGroups}};
