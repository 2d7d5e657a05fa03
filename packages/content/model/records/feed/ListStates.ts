import {List, Map, Record} from 'immutable';
import type {ArticleReport} from '@/packages/common/contract/feeds';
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
  /** The keys come from `bankKey`: each search has its own list. */
  feedBankSearchDatas: Map() as Ids,
  /** The reports of an article, as the backend sends them. */
  feedRatouts: List<Partial<ArticleReport>>(),
};

/** The ids of feeds and drafts, in the order in which lists show them. */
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
