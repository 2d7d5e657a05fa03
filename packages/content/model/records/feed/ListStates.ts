import {List, Map, Record} from 'immutable';
import type {Ratout} from '@/packages/common/contract/feeds';
import type {StoredRow} from '../../actionTypes/lists';

type Ids = Map<string, List<string>>;

const FeedListStateProps = {
  drafts: Map() as Ids,
  tagFeeds: Map() as Ids,
  userFeeds: Map() as Ids,
  userFavFeeds: Map() as Ids,
  privacyFeeds: Map() as Ids,
  homeworkFeeds: Map() as Ids,
  homeworkSearchFeeds: Map() as Ids,
  /** By what was looked for. */
  feedBankSearchDatas: Map() as Ids,
  /** Rows as the backend gives them. */
  feedRatouts: List<Partial<Ratout>>(),
};

/** Ids of feeds and drafts, in the order of the lists that show them. */
export class FeedListState extends Record(FeedListStateProps, 'FeedListStateRecord') {}

export const FeedListStateRecord = FeedListState;

type Rows = Map<string, List<StoredRow>>;

const ContentListStateProps = {
  rankDatas: Map() as Rows,
  recommendDatas: Map() as Rows,
  contentFlowDatas: Map() as Rows,
  /** By user id: `nextMaxId` and `datas`. */
  followeeDatas: Map<string, Map<string, any>>(),
};

/** Rows of rankings, recommendations and content flows. */
export class ContentListState extends Record(ContentListStateProps, 'RankListStateRecord') {}

export const ContentListStateRecord = ContentListState;
