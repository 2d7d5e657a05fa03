import {List} from 'immutable';
import {timeOf} from '@/packages/common/dateFormat';
import {memoized} from '@/packages/common/memoized';
import {type Plain, plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import type {ListRow, StoredRow} from '../../actionTypes/lists';
import {feedById} from '../../feed/selectors';
import type {PlainFeed} from '../../feed/views';
import {getGroupById} from '../../group/selectors/groups';
import type {GroupFields} from '../../records/group/Group';
import {type ContentFlowParams, getContentFlowDataKey, wrapContentFlowDatas} from '../keys/contentFlowKeys';
import {groupStickKey} from '../keys/joinKey';
import {getRankDataKey, type RankParams, wrapRankDatas} from '../keys/rankKeys';
import {getRecDataKey, type RecommendParams, wrapRecommendDatas} from '../keys/recommendationKeys';
import type {ListRows, StoredRows} from '../keys/rows';

export const CONTENT_LIST_REDUCER_KEY = 'contentList';

const NO_ROWS: StoredRows = List();

type Field = 'rankDatas' | 'recommendDatas' | 'contentFlowDatas';

const stored = (state: RootState, field: Field, key: string | undefined): StoredRows =>
  (key && state[CONTENT_LIST_REDUCER_KEY]?.[field].get(key)) || NO_ROWS;

const wrappers = {
  rankDatas: wrapRankDatas,
  recommendDatas: wrapRecommendDatas,
  contentFlowDatas: wrapContentFlowDatas,
};

const rowsOf = memoized(
  (state, field: Field, type?: string, key?: string): ListRows =>
    wrappers[field]({type}, stored(state, field, key), state),
);

export const getRankDatas = (state: RootState, params: RankParams): ListRows =>
  rowsOf(state, 'rankDatas', params.type, getRankDataKey(params));

export const getRecommendDatas = (state: RootState, params: RecommendParams): ListRows =>
  rowsOf(state, 'recommendDatas', params.type, getRecDataKey(params));

export const getContentFlowDatas = (state: RootState, params: ContentFlowParams): ListRows =>
  rowsOf(state, 'contentFlowDatas', params.type, getContentFlowDataKey(params));

/** The articles pinned to the top of a group. */
export const getStickDatas = (state: RootState, {groupId}: ContentFlowParams): ListRows =>
  rowsOf(state, 'contentFlowDatas', 'GROUP_STICK_FEED', groupStickKey(groupId));

/** The row of a feed in the content flow with this `dataKey`. */
export const getContentFollowFeedData = (state: RootState, feedId: string, dataKey: string): StoredRow | undefined =>
  stored(state, 'contentFlowDatas', dataKey).findLast(row => row.feedId === feedId);

const followeesOf = (state: RootState, userId: string | undefined) =>
  userId ? state[CONTENT_LIST_REDUCER_KEY]?.followeeDatas.get(userId) : undefined;

const followeeRows = (state: RootState, userId: string | undefined): StoredRows =>
  followeesOf(state, userId)?.get('datas') ?? NO_ROWS;

const COLUMN = 'SPECIAL_COLUMN_ARTICLE';

export interface FolloweeRow extends ListRow {
  feed?: PlainFeed;
  group?: Plain<GroupFields>;
}

/**
 * The articles of followed users and the followed columns, newest first. `filter` "onlyUser" omits the columns;
 * `keepOrder` keeps the order of the responses.
 */
export const getFolloweeDatas = memoized(
  (state, userId: string, filter?: string, keepOrder?: boolean): readonly FolloweeRow[] => {
    const chosen = followeeRows(state, userId)
      .toArray()
      .filter(row => filter !== 'onlyUser' || row.type !== COLUMN);
    if (keepOrder !== true) chosen.sort((one, other) => (timeOf(other.sortTime) || 0) - (timeOf(one.sortTime) || 0));
    return chosen.map(row => ({
      ...row,
      ...(row.type === COLUMN
        ? {group: plain<Plain<GroupFields>>(getGroupById(state, row.groupId))}
        : {feed: plain<PlainFeed>(feedById(state, row.feedId))}),
    }));
  },
);

export const getFolloweeStatusNextMaxId = (state: RootState, userId?: string): number | undefined =>
  followeesOf(state, userId)?.get('nextMaxId');

/** The `sortTime` of the oldest loaded article by a followed user. */
export const getFollowDataMinTime = (state: RootState, userId?: string): string | undefined =>
  followeeRows(state, userId)
    .filter(row => row.type === 'USER_ARTICLE')
    .minBy(row => timeOf(row.sortTime) || 0)?.sortTime;

export const getFollowedGroupsNextPageNo = (state: RootState, userId?: string): number =>
  followeesOf(state, userId)?.get('nextPage') ?? 0;
