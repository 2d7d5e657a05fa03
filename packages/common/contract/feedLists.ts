import type {
  ApplyStatus,
  FeedPage,
  FeedRecordData,
  FeedType,
  Paging,
  Ptr,
  RawArticle,
  RawFeed,
  RawStatus,
  RawStatusMetadata,
} from './feedShapes';
import type {FoundGroup, RawGroup, RawGroupMember} from './groupShapes';
import type {RawUser} from './shapes';

type OfUser = Paging & {userId: string};

/** The parameters that `wexaSearchArticles`, `wexaSearchGroups` and `wexaSearchUsers` have in common. */
export type SearchRequest = {
  searchKey: string;
  /** The first page is 0, or 1 if `fetchType` is "basic". */
  pageIndex?: number;
  pageSize?: number;
  searchType?: number;
  /** With "basic", `wexaSearchUsers` returns an object with `userList` and `totalCnt`. */
  fetchType?: 'basic';
  subType?: 'interest' | 'classSite' | 'campus';
};

export interface FoundArticle {
  id: string;
  title: string;
  category: string;
  relatedActivity?: Ptr;
  createdAt: string;
  creatorId: string;
  creatorName: string;
  creatorAvatar?: string;
  creator: RawUser;
  readCount: number;
  likeDegree: number;
  totalCommentCount: number;
}

/** The tag that stands for "no filter". */
export const NO_FILTER = '全部';

/** A row of tags, of which the user chooses one. The first is the default. */
export interface TagRow {
  titleAlias: string;
  datas: string[];
}

/**
 * The filters of a category of the article library. `subDatas`: the rows that appear when a tag of the first row is
 * chosen; "other" is for tags without rows of their own.
 */
export type BankCategoryTags = {type: string; name: string} & (
  | {isPlate: true; datas: TagRow[]; subDatas?: {[tag: string]: TagRow[]}}
  | {isPlate: false; datas: {plateName: string; datas: TagRow[]}[]}
);

/** An entry of an inbox, with its article. */
export interface InboxRow {
  status: RawStatus;
  feed: RawFeed;
  creator: RawUser;
  contributor?: RawUser;
  metadata?: RawStatusMetadata;
  group?: RawGroup;
  groupMember?: RawGroupMember;
}

/** The articles of one user, searches and the article library. */
export interface FeedListFunctions {
  wexaGetAllDrafts: {
    params: OfUser;
    answer: {
      datas: {type: 'postFeedDraft'; status: RawStatus; parent: RawFeed; article: RawArticle}[];
      totalCnt: number;
    };
  };
  wexaGetUserArticles: {
    params: OfUser & {feedType?: FeedType};
    answer: {datas: {status?: RawStatus; feed: RawFeed; creator: RawUser}[]; totalCnt: number};
  };
  wexaFetchTagFeeds: {params: Paging & {tagName: string; feedType?: FeedType}; answer: FeedPage};
  wexaGetUserFavFeeds: {params: OfUser; answer: FeedPage};
  wexaGetPrivacyFeeds: {params: OfUser; answer: {datas: RawFeed[]; totalCnt: number}};
  wexaFetchUserHomeworkFeeds: {params: OfUser; answer: {feedList: RawFeed[]; totalCnt: number}};
  wexaGetUserSocialStatus: {
    params: {
      /** The id of a user or of a group's own account (`abstUser`). */
      userId: string;
      inboxType: string;
      feedType?: FeedType;
      count?: number;
      /** An upper bound, despite its name: only entries from before this time. */
      minTime?: string | number | Date;
      maxTime?: string | number | Date;
      ignoreStatusType?: string;
      groupId?: string;
      markup?: number;
    };
    answer: InboxRow[];
  };
  wexaSearchArticles: {params: SearchRequest; answer: FoundArticle[]};
  wexaSearchGroups: {
    params: SearchRequest;
    /** With the `subType` "campus" an object, whose `groups` are schools and classes; otherwise a list. */
    answer: FoundGroup[] | {groups: FoundGroup[]};
  };
  wexaSearchUserFeedsForContribution: {
    params: OfUser & {groupId: string; feedType?: FeedType; searchKey: string; pageSize?: number};
    answer: {datas: {feed: RawFeed; applyStatus?: ApplyStatus; creator: RawUser}[]; totalCnt: number};
  };
  wexaSearchFeedsForHomeworkSubmit: {
    params: OfUser & {searchKey?: string; dataType: 'publicFeed' | 'privacyFeed' | 'homeworkFeed'};
    answer: {datas: RawFeed[]; totalCnt: number};
  };
  wexaSearchFeedsWithinGroup: {
    params: OfUser & {searchKey: string; searchCondition?: unknown; groupId?: string};
    answer: {statuses: Pick<InboxRow, 'status' | 'feed' | 'creator' | 'metadata'>[]; totalCnt: number};
  };
  wexaFetchFeedBankCategories: {params: {}; answer: {type: string; name: string; coverImage: string}[]};
  wexaFetchFeedBankCategoryTags: {params: {}; answer: BankCategoryTags[]};
  /**
   * Finds the library category to which a tag belongs. All keys except `category` form the `tagObject` for
   * `wexaFetchBankCategoryFeeds`. Returns an empty object if no category has the tag.
   */
  wexaFetchMatchedLibTags: {
    params: {tagName: string; feedId?: string; groupId?: string};
    answer: {category?: string; [row: string]: string | undefined};
  };
  wexaFetchBankCategoryFeeds: {
    params: Paging & {
      category: string;
      sortBy?: 'keyword' | 'pubTime' | 'readCount' | 'totalSocialCount' | 'wordCount' | 'likeDegree';
      sortOrder?: string;
      searchKey?: string;
      searchType?: 'title' | 'author';
      /** The chosen tag of each `TagRow`, by its `titleAlias`. The key "plate" holds the chosen plate. */
      tagObject?: {[row: string]: string};
    };
    answer: {feedList: FeedRecordData[]; userList: RawUser[]; totalCnt: number};
  };
}
