import {List, Map, OrderedMap, Record} from 'immutable';
import {createReducer} from '@/packages/common/actions';
import type {DailyIssue, DailyIssueSummary} from '@/packages/common/contract/daily';
import type {ParentInfo} from '@/packages/common/sharedActions';

const DailyBasicProps = {
  activeTime: undefined as string | undefined,
  objectId: undefined as string | undefined,
  solarTime: {} as DailyIssueSummary['solarTime'],
  title: undefined as string | undefined,
};

/** An issue in brief, for the archive. */
export class DailyBasicRecord extends Record(DailyBasicProps, 'DailyBasicRecord') {}
export type DailyBasicFields = typeof DailyBasicProps;

const DailyProps = {
  ...DailyBasicProps,
  code: undefined as string | undefined,
  content: [] as DailyIssue['content'],
  dictumAuthor: undefined as string | undefined,
  intro: undefined as string | undefined,
  likeCount: undefined as number | undefined,
  status: undefined as string | undefined,
  type: undefined as string | undefined,
  imageUrl: undefined as string | undefined,
  imageInfo: {} as DailyIssue['imageInfo'],
  description: undefined as string | undefined,
  likeUsers: [] as DailyIssue['likeUsers'],
  commentCount: undefined as number | undefined,
};

/** A whole issue of the daily report. */
export class DailyRecord extends Record(DailyProps, 'DailyRecord') {}
export type DailyFields = typeof DailyProps;

const DailyStateProps = {
  /** The issues on the daily home and in the timeline, newest first. */
  dailyIds: List<string>(),
  dailyById: Map<string, DailyRecord>(),
  /** Issue ids by year and month, such as "2026.3", in the order in which the months were loaded. */
  monthIds: OrderedMap<string, List<string>>(),
  monthById: Map<string, DailyBasicRecord>(),
};

export class DailyState extends Record(DailyStateProps, 'DailyState') {}

interface Fetched {
  ids: string[];
  dailyRecord: DailyRecord[];
  fetchType?: 'refresh' | 'loadBefore';
  /** Keeps the older issues in the list if the newest one is still the same. */
  keepsOlder?: boolean;
}

declare module '@/packages/common/actions' {
  interface ActionPayloads {
    FETCH_DAILY: Fetched;
    FETCH_DAILY_MONTH: {ids: string[]; dailyBasicRecord: DailyBasicRecord[]; payloadDate: string};
    FETCH_DAILY_DETAIL_BY_ID: {dailyRecord: DailyRecord};
    DAILY_POST_LIKE: {dailyRecord: DailyRecord};
    DAILY_POST_UN_LIKE: {dailyRecord: DailyRecord};
  }
}

declare module '@/packages/common/state' {
  interface RootState {
    daily: DailyState;
  }
}

/** Appends the ids. Those that are already in the list move to the end. */
const moveToEnd = (held: List<string>, ids: string[]) => held.filter(id => !ids.includes(id)).concat(ids);

function nextIds(held: List<string>, {ids, fetchType, keepsOlder}: Fetched): List<string> {
  if (fetchType !== 'refresh') return moveToEnd(held, ids);
  return keepsOlder && held.first() === ids[0] ? held : List(ids);
}

/** An unchanged issue remains the same object, so that its views don't re-render. */
const store = (state: DailyState, {dailyRecord}: {dailyRecord: DailyRecord}): DailyState =>
  dailyRecord.objectId && !dailyRecord.equals(state.dailyById.get(dailyRecord.objectId))
    ? state.setIn(['dailyById', dailyRecord.objectId], dailyRecord)
    : state;

/** The id of the issue to which a comment or reply belongs. */
const issueOf = ({type, id, parentInfo}: ParentInfo): string | undefined => {
  if (type === 'dailyReport') return id;
  return type === 'comment' && parentInfo?.type === 'dailyReport' ? parentInfo.id : undefined;
};

const countComments = (state: DailyState, id: string | undefined, by: number): DailyState =>
  id
    ? state.update('dailyById', issues =>
        issues.update(id, new DailyRecord(), issue => issue.set('commentCount', (issue.commentCount ?? 0) + by)),
      )
    : state;

export const dailyReducer = createReducer<DailyState>(() => new DailyState(), {
  FETCH_DAILY: (state, fetched) =>
    fetched.dailyRecord
      .reduce((stored, dailyRecord) => store(stored, {dailyRecord}), state)
      .update('dailyIds', held => nextIds(held, fetched)),
  FETCH_DAILY_MONTH: (state, {ids, dailyBasicRecord, payloadDate}) =>
    state
      .update('monthById', known => known.merge(ids.map((id, index) => [id, dailyBasicRecord[index]])))
      .update('monthIds', months => months.update(payloadDate, List(), held => moveToEnd(held, ids))),
  FETCH_DAILY_DETAIL_BY_ID: store,
  DAILY_POST_LIKE: store,
  DAILY_POST_UN_LIKE: store,
  POST_COMMENT_SUCCESS: (state, {parentInfo}) => countComments(state, issueOf(parentInfo), 1),
  DELETE_COMMENT_SUCCESS: (state, {parentInfo, subCommentCount = 0}) =>
    // deleting a comment also deletes its replies; a reply has none
    countComments(state, issueOf(parentInfo), parentInfo.type === 'dailyReport' ? -1 - subCommentCount : -1),
});
dailyReducer.ownership = {shared: true};
