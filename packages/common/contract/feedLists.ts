import type {
  ApplyStatus,
  FeedPage,
  FeedRecordForm,
  FeedType,
  Paging,
  Ptr,
  RawArticle,
  RawFeed,
  RawStatus,
  RawStatusMetadata,
} from './feedShapes';
import type {GroupHit, RawGroup, RawGroupMember} from './groupShapes';
import type {RawUser} from './shapes';

type OfUser = Paging & {userId: string};

/** The search for articles, groups and users sends the same parameters to each function. */
export type Search = {
  searchKey: string;
  /** The first page is 0, or 1 if `fetchType` is "basic". */
  pageIndex?: number;
  pageSize?: number;
  searchType?: number;
  /** With "basic", `wexaSearchUsers` returns an object with `userList` and `totalCnt`. */
  fetchType?: 'basic';
  subType?: 'interest' | 'classSite' | 'campus';
};

export interface FeedHit {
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

/** Tags to choose one from; the first is the default. */
export interface TagRow {
  titleAlias: string;
  datas: string[];
}

export type BankCategoryTags = {type: string; name: string} & (
  | {isPlate: true; datas: TagRow[]; subDatas?: {[tag: string]: TagRow[]}}
  | {isPlate: false; datas: {plateName: string; datas: TagRow[]}[]}
);

export interface SocialStatusRow {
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
      /** An upper bound, despite its name: only entries from before it. */
      minTime?: string | number | Date;
      maxTime?: string | number | Date;
      ignoreStatusType?: string;
      groupId?: string;
      markup?: number;
    };
    answer: SocialStatusRow[];
  };
  wexaSearchArticles: {params: Search; answer: FeedHit[]};
  wexaSearchGroups: {
    params: Search;
    /** An object only for "campus"; `groups` then holds schools and classes. */
    answer: GroupHit[] | {groups: GroupHit[]};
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
    answer: {statuses: Pick<SocialStatusRow, 'status' | 'feed' | 'creator' | 'metadata'>[]; totalCnt: number};
  };
  wexaFetchFeedBankCategories: {params: {}; answer: {type: string; name: string; coverImage: string}[]};
  wexaFetchFeedBankCategoryTags: {params: {}; answer: BankCategoryTags[]};
  /**
   * Finds the category of the library that a tag belongs to. The other keys of the response are a `tagObject` for
   * `wexaFetchBankCategoryFeeds`. Without a match the response is an empty object.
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
      /** The chosen tag of each row, by the row's `titleAlias`; "plate" is the chosen plate. */
      tagObject?: {[row: string]: string};
    };
    answer: {feedList: FeedRecordForm[]; userList: RawUser[]; totalCnt: number};
  };
}
