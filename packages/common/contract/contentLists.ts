import type {RankedComment, RankedReview, RankedUser} from './discovery';
import type {FeedRecordData, FeedRow, Paging} from './feedShapes';
import type {EmptyResponse} from './shapes';
import type {GroupRecordData} from './timelines';

/** Filters by the author's grade or type. "All" is the default. */
export type AuthorCategory = 'All' | 'JuniorMiddle' | 'SeniorHigh' | 'Teacher' | 'Other';
export type RankPeriod = 'daily' | 'weekly' | 'monthly' | 'All';

export interface RankedGroup {
  groupId: string;
  name: string;
  coverImage?: string;
  articleCnt: number;
}

export type RankRow = FeedRow | RankedUser | RankedReview | RankedComment | RankedGroup;

/** An article that a group recommends. `contributeTime` (in `FeedRow`) is the time of the recommendation. */
export type RecommendedFeedRow = FeedRow & {contributorId: string; contributorNickname: string};

/** An article pinned to the top of a group. */
export type PinnedFeedRow = FeedRow & {stickTime: string; stickUserId: string};

interface ListPage<Row> {
  datas: Row[];
  totalCnt: number;
}

export interface FollowedArticleRow {
  type: 'USER_ARTICLE';
  feedId: string;
  feed: FeedRecordData;
  sortTime: string;
}

export interface FollowedColumnRow {
  type: 'SPECIAL_COLUMN_ARTICLE';
  groupId: string;
  group: GroupRecordData;
  sortTime: string;
}

/**
 * To request the next page, set `maxId` to the last response's `nextMaxId`, and `minTime` to the `sortTime` of its
 * oldest row.
 */
type FollowPageParams = {
  userId: string;
  maxId?: number;
  minTime?: string;
  count?: number;
};

/** Rankings, recommendations, lists of articles by time, and the articles pinned to the top of a group. */
export interface ContentListFunctions {
  /** Returns the highest-ranked rows first. */
  wexaFetchRankDatas: {
    params: Paging & {
      type: 'RANK_ARTICLE' | 'RANK_GROUP_ARTICLE' | 'RANK_USER' | 'RANK_REVIEW' | 'RANK_COMMENT' | 'RANK_GROUP';
      rule?: string;
      period?: RankPeriod;
      category?: AuthorCategory;
      groupId?: string;
    };
    answer: ListPage<RankRow>;
  };
  wexaFetchRecommendDatas: {
    params: Paging & {type: 'GROUP_RECOMMENDATION'; groupId: string};
    answer: ListPage<RecommendedFeedRow>;
  };
  wexaFetchContentFlowDatas: {
    params: Paging & {
      type:
        | 'ORIGINAL'
        | 'LAST_UPDATED_FEED'
        | 'COLUMN_FEED'
        | 'TAG_FEED'
        | 'GROUP_ORIGINAL'
        | 'GROUP_LAST_UPDATED_FEED'
        | 'GROUP_LAST_PUBLISHED_FEED';
      category?: AuthorCategory;
      groupId?: string;
      tagName?: string;
      abstUser?: string;
    };
    answer: ListPage<FeedRow>;
  };
  /** Returns the most recently pinned article first. */
  wexaFetchGroupStickFeeds: {params: {groupId: string}; answer: {data: PinnedFeedRow[]}};
  wexaStickFeed: {params: {feedId: string; groupId: string; type?: string}; answer: EmptyResponse};
  wexaUnStickFeed: {params: {feedId: string; groupId: string; stickUserId?: string}; answer: EmptyResponse};
  /** `nextMaxId` is 0 on the last page. */
  wexaFetchUserTimelineWithGroup: {
    params: FollowPageParams;
    answer: {datas: (FollowedArticleRow | FollowedColumnRow)[]; nextMaxId: number; statusCount: number};
  };
  wexaFetchUserTimeLineStatus: {
    params: FollowPageParams;
    answer: {feeds: FollowedArticleRow[]; nextMaxId: number; statusCount: number};
  };
}
