import type {CommonParams} from '@/packages/common/contract';
import type {
  FollowedArticleRow,
  FollowedColumnRow,
  PinnedFeedRow,
  RankRow,
  RecommendedFeedRow,
} from '@/packages/common/contract/contentLists';
import type {AuthorSummary} from '@/packages/common/contract/feedShapes';
import type {ArticleReport} from '@/packages/common/contract/feeds';
import type {TimelineFilter} from '@/packages/common/contract/timelines';
import type {Plain} from '@/packages/common/plain';
import type {FieldsOfAny} from '@/packages/common/schemas';
import type {ParentInfo} from '@/packages/common/sharedActions';
import type {CommentFields} from '../records/comment';
import type {CorpusFields} from '../records/corpus';
import type {FeedFields} from '../records/feed/Feed';
import type {FeedUpdate, StatusMetadataUpdate} from '../records/feed/FeedState';
import type {StatusMetadataFields} from '../records/feed/Status';
import type {SysBroad} from '../records/sysBroad';
import type {TimelineFields} from '../records/timeline';
import type {GroupUpdate} from './group';

type PagingMode = CommonParams['pagingMode'];

/** Records carry `id`, backend objects `objectId`. */
export interface WithId {
  id?: string;
  objectId?: string;
}

/** The id of an article, review or comment (`key`), and the ids of the comments on it (`value`). */
export interface ParentChildsPair {
  key: string;
  value: string[];
}

type AnyRow = RankRow | RecommendedFeedRow | PinnedFeedRow | FollowedArticleRow | FollowedColumnRow;

/** A row of a ranking, a list of recommendations or a content flow. It has ids instead of articles and groups. */
export interface StoredRow extends Omit<FieldsOfAny<AnyRow>, 'feed' | 'metadata' | 'group' | 'creator'> {
  creator?: Partial<AuthorSummary>;
}

export interface ListRow extends StoredRow {
  feed?: Partial<Plain<FeedFields>>;
  metadata?: Partial<StatusMetadataFields>;
}

/** A row from a response. Its article, metadata and group are stored by other slices. */
export interface IncomingRow extends StoredRow {
  feed?: FeedUpdate;
  metadata?: StatusMetadataUpdate;
  group?: GroupUpdate;
}

interface ListDatas {
  dataKey: string;
  type?: string;
  datas?: IncomingRow[];
  pagingMode?: PagingMode;
}

interface UserFeedList {
  userId: string;
  feeds: WithId[];
  pagingMode?: PagingMode;
}

type TimelineEntry = Partial<TimelineFields>;

declare module '@/packages/common/actions' {
  interface ActionPayloads {
    ADD_COMMENTS: {
      comments: (WithId & Partial<CommentFields>)[];
      /** The timeline entry that was commented on. */
      statusId?: string;
      pagingMode?: PagingMode;
    };
    SET_PARENT_CHILDS_PAIRS: {parentChildsPairs: ParentChildsPair[]; pagingMode?: PagingMode};
    UPDATE_PARENT_CHILDS_PAIRS: {parentChildsPairs: ParentChildsPair[]; pagingMode?: PagingMode};
    SET_AWAITING_REPLIES: {commentIds: string[]; isAwaiting: boolean};
    SET_PARENT_MIXED_COMMENTS: {
      parentInfo: Pick<ParentInfo, 'id'>;
      comments: WithId[];
      subCommentsObj?: Record<string, {datas?: WithId[]; totalCnt?: number}>;
      totalCnt?: number;
      pagingMode?: PagingMode;
    };
    UPDATE_PARENT_MIXED_COMMENTS: {parentInfo: ParentInfo; commentId: string; operType: 'add' | 'delete'};

    ADD_CORPUS_INFOS: {corpusList?: Partial<CorpusFields>[]};
    UPDATE_CORPUS_INFO: {corpusInfo: Partial<CorpusFields>};
    ADD_CORPUS_IDS_BY_PARENT: {parent: string; corpusIds: string[]; totalCnt?: number; pagingMode?: PagingMode};
    RM_CORPUS_IDS_BY_PARENT: {parent: string; corpusIds: string[]};

    ADD_USER_TIMELINE_DATAS: {
      userId: string;
      datas?: TimelineEntry[];
      operType?: string;
      filterType?: TimelineFilter;
      keepsOlder?: boolean;
    };
    ADD_USER_PERSONAL_TIMELINE_DATAS: {userId: string; datas?: TimelineEntry[]; pagingMode?: PagingMode};
    ADD_TIMELINE_DETAIL: {status: TimelineEntry};
    LIKE_TIMELINE_SUCCESS: {statusId: string; userId?: string};
    UNLIKE_TIMELINE_SUCCESS: {statusId: string; userId?: string};
    POST_TIMELINE_COMMENT_SUCCESS: {commentId: string; statusId: string; userId?: string};
    DELETE_TIMELINE_COMMENT_SUCCESS: {commentId: string; statusId: string; userId?: string};
    ADD_FEED_REPOST_RECORDS: {feedId: string; datas?: TimelineEntry[]; pagingMode?: PagingMode};
    DELETE_TIMELINE_SUCCESS: {statusId: string; userId?: string; feedId?: string};
    REPOST_TIMELINE_SUCCESS: {userId: string; status: TimelineEntry};

    ADD_SYS_BROAD: SysBroad | undefined;
    ADD_SYS_BROAD_LIST: SysBroad[];
    DEL_SYS_BROAD: string;

    ADD_USER_DRAFTS: {drafts: {feed?: WithId}[]; userId: string; pagingMode?: PagingMode};
    CREATE_LOCAL_DRAFT: {draftId: string; userId: string};
    ADD_USER_FEEDS: {datas: {feed?: WithId}[]; userId: string; feedType?: string; pagingMode?: PagingMode};
    ADD_TAG_FEEDS: {tagName: string; feeds: WithId[]; pagingMode?: PagingMode};
    ADD_USER_FAV_FEEDS: UserFeedList;
    ADD_PRIVACY_FEEDS: UserFeedList;
    ADD_USER_HOMEWORK_FEEDS: UserFeedList;
    CHANGE_FEED_PRIVATE_STATUS: {feedId: string; userId: string; privacy?: boolean};
    ADD_HOMEWORK_SEARCH_FEEDS: {feedIds: string[]; dataType: string; pagingMode?: PagingMode};
    REMOVE_HOMEWORK_SEARCH_FEED: {feedId: string; dataType: string};
    ADD_FEED_BANK_SEARCH_DATAS: {bankKey: string; feedIds: string[]; pagingMode?: PagingMode};
    ADD_FEED_RATOUT: {ratouts: Partial<ArticleReport>[]};
    APPROVE_RATOUT_APPLY: {statusId: string; approverName?: string};

    ADD_RANK_DATAS: ListDatas;
    ADD_RECOMMEND_DATAS: ListDatas & {isLocalAdd?: boolean};
    ADD_CONTENT_FLOW_DATAS: ListDatas;
    ADD_FOLLOWEE_DATAS: {result: {nextMaxId?: number; datas?: IncomingRow[]}; userId: string; page?: number};
    ADD_FOLLOWEE_TIMELINE_DATAS: {result: {nextMaxId?: number; feeds?: IncomingRow[]}; userId: string; page?: number};
    DELETE_GROUP_CONTRIBUTIONS: {
      groupId: string;
      feedIds: string[];
      inboxType?: string;
      statusIds?: string[];
      platform?: string;
    };
    STICK_FEED: {groupId: string; feedId: string; data: StoredRow; activeUserId?: string};
    UN_STICK_FEED: {groupId: string; feedId: string};
  }
}
