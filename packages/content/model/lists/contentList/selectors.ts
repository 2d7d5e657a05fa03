import {List} from 'immutable';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {memoized} from '@/packages/user/selectors/memoized';
import type {ListRow} from '../../actionTypes/lists';
import {feedById} from '../../feed/selectors';
import type {PlainFeed} from '../../feed/views';
import {getGroupById} from '../../group/selectors/groups';
import {remembered} from '../../utils/remembered';
import {type ContentFlowParams, getContentFlowDataKey, wrapContentFlowDatas} from '../keys/contentFlowKeys';
import {groupStickKey} from '../keys/joinKey';
import {getRankDataKey, type RankParams, wrapRankDatas} from '../keys/rankKeys';
import {getRecDataKey, type RecommendParams, wrapRecommendDatas} from '../keys/recommendationKeys';
import {type ListRows, type StoredRows, timeOf} from '../keys/rows';

export const CONTENT_LIST_REDUCER_KEY = 'contentList';

const NO_ROWS: StoredRows = List();

type Field = 'rankDatas' | 'recommendDatas' | 'contentFlowDatas';

const stored = (state: RootState, field: Field, key: string | undefined): StoredRows =>
  (key && state[CONTENT_LIST_REDUCER_KEY]?.[field].get(key)) || NO_ROWS;

export const getRankDatas = (state: RootState, params: RankParams): ListRows =>
  wrapRankDatas(params, stored(state, 'rankDatas', getRankDataKey(params)), state);

export const getRecommendDatas = (state: RootState, params: RecommendParams): ListRows =>
  wrapRecommendDatas(params, stored(state, 'recommendDatas', getRecDataKey(params)), state);

export const getContentFlowDatas = (state: RootState, params: ContentFlowParams): ListRows =>
  wrapContentFlowDatas(params, stored(state, 'contentFlowDatas', getContentFlowDataKey(params)), state);

/** The feeds stuck to the top of a group. */
export const getStickDatas = (state: RootState, {groupId}: ContentFlowParams): ListRows =>
  wrapContentFlowDatas({type: 'GROUP_STICK_FEED'}, stored(state, 'contentFlowDatas', groupStickKey(groupId)), state);

/** The row of a feed in a content flow. */
export const getContentFollowFeedData = (state: RootState, feedId: string, dataKey: string): ListRow | undefined =>
  stored(state, 'contentFlowDatas', dataKey).findLast(row => row.feedId === feedId);

const followeesOf = (state: RootState, userId: string | undefined) =>
  userId ? state[CONTENT_LIST_REDUCER_KEY]?.followeeDatas.get(userId) : undefined;

const followeeRows = (state: RootState, userId: string | undefined): StoredRows =>
  followeesOf(state, userId)?.get('datas') ?? NO_ROWS;

const COLUMN = 'SPECIAL_COLUMN_ARTICLE';

export interface FolloweeRow extends ListRow {
  feed?: PlainFeed;
  group?: any;
}

const joinedFollowees = remembered<FolloweeRow>();

/** The follow timeline, newest first unless the stored order is asked for; "onlyUser" leaves out the columns. */
export const getFolloweeDatas = memoized(
  (state, userId: string, _filter?: string, _keepOrder?: boolean) => [
    followeeRows(state, userId),
    state.feed?.feedById,
    state.group?.groupById,
  ],
  (state, userId, filter?: string, keepOrder?: boolean): readonly FolloweeRow[] => {
    const chosen = followeeRows(state, userId)
      .toArray()
      .filter(row => filter !== 'onlyUser' || row.type !== COLUMN);
    if (keepOrder !== true) chosen.sort((one, other) => timeOf(other.sortTime) - timeOf(one.sortTime));
    return chosen.map(row => {
      const named =
        row.type === COLUMN
          ? {group: plain(getGroupById(state, row.groupId))}
          : {feed: plain<PlainFeed>(feedById(state, row.feedId))};
      return joinedFollowees(row, Object.values(named), () => ({...row, ...named}));
    });
  },
);

export const getFolloweeStatusNextMaxId = (state: RootState, userId?: string): number | undefined =>
  followeesOf(state, userId)?.get('nextMaxId');

/** When the oldest article of the follow timeline came. */
export const getFollowDataMinTime = (state: RootState, userId?: string): string | undefined =>
  followeeRows(state, userId)
    .filter(row => row.type === 'USER_ARTICLE')
    .minBy(row => timeOf(row.sortTime))?.sortTime;

export const getFollowedGroupsNextPageNo = (state: RootState, userId?: string): number =>
  followeesOf(state, userId)?.get('nextPage') ?? 0;
