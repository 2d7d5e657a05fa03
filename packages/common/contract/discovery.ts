import type {AuthorSummary, FeedRecordData, FeedRow} from './feedShapes';
import type {RawGroup, RawGroupMember, RawSchoolInfo} from './groupShapes';
import type {Banner, RawUser, RawUserDetail, UserWithDetail} from './shapes';

export interface RecommendedPlateFeed {
  feed: {id: string; title: string; abstract: string; cover: string};
  creator: {nickname: string};
  /** The columns that contain the article in addition to the plate. */
  contributes?: {groupId: string; columnName: string}[];
}

export interface RecommendedColumnFeed {
  /** The article's id. */
  objectId: string;
  cover: string;
  title: string;
  creator: {nickname: string};
}

interface Module {
  groupId: string;
  title: string;
  /** The name of one of the app's own icons; without it, `iconUri` is the icon's URL. */
  iconName?: string;
  iconUri?: string;
}

/** A plate or a column with a few of its articles. */
export type RecommendModule = Module &
  ({type: 'plate'; datas: RecommendedPlateFeed[]} | {type: 'interest'; datas: RecommendedColumnFeed[]});

/** Selects a plate or column whose articles a tab of the find page recommends. */
export type RecommendModuleConfig = Pick<RecommendModule, 'type' | 'groupId' | 'iconName'> & {title?: string};

interface RankedFeed {
  feed: FeedRecordData;
  creator: AuthorSummary;
}

export interface RankedUser {
  userId: string;
  detailId: string;
  nickname: string;
  avatar?: string;
  gender?: 0 | 1;
  type: string;
  school?: string;
  grade?: string;
  classNo?: string;
  remark?: string;
  articleCount: number;
  likeDegree: number;
}

interface RankedText {
  feedId: string;
  feedTitle: string;
  feedCreator: string;
  feedCreatorName: string;
  abstract: string;
  /** The number of likes. */
  rankCount: number;
}

export interface RankedReview extends RankedText {
  reviewId: string;
  reviewCreator: string;
  reviewCreatorName: string;
  reviewCreatorAvatar?: string;
  reviewCreatorGender?: 0 | 1;
  reviewCreatorType: string;
}

export interface RankedComment extends RankedText {
  commentId: string;
  commentCreator: string;
  commentCreatorName: string;
  commentCreatorAvatar?: string;
  commentCreatorGender?: 0 | 1;
  commentCreatorType: string;
}

export interface DiscoveryPageFunctions {
  /** Called at every app start. */
  wexaFetchFindIndexAchvData: {params: {userId?: string}; answer: {data: object}};
  wexaFetchFindHomeAchvData: {params: {}; answer: {data: object}};
  wexaFetchFindHomeRecommendData: {
    /** The client sends back the `content` that the tab has in `HomePageConfig`. */
    params: {content?: RecommendModuleConfig[]};
    answer: {data: RecommendModule[]};
  };
  /** Rankings, most of them for the last 7 days. The client hides the section of an empty list. */
  wexaFetchFindRankAchvData: {
    params: {};
    answer: {
      data: {
        wexaStar: {star: {termCnt: number}; userInfo: RawUser; userDetailInfo: RawUserDetail}[];
        rankByCommentCount: RankedFeed[];
        rankByReadCount: RankedFeed[];
        rankByLikeDegree: RankedFeed[];
        rankByStarCount: RankedFeed[];
        activeAuthors: RankedUser[];
        popularAuthors: RankedUser[];
        reviewRankList: RankedReview[];
        commentRankList: RankedComment[];
        hotColumn: {
          objectId: string;
          name: string;
          coverImage: string;
          desc: string;
          subType: 'interest';
          articCnt: number;
          followerCount: number;
        }[];
      };
    };
  };
  wexaFetchRecommendBanners: {
    params: {useType: 'plate' | 'schoolSquare' | 'schoolSubsite' | 'home'; groupId?: string};
    answer: Banner[];
  };
}

/** A school that was chosen as the star of a term. Terms are numbered; a new one begins with each new star. */
export interface SchoolStar {
  objectId: string;
  starGroupId: string;
  /** The number of the term, not a count. */
  termCnt: number;
  type: 'starSchool';
  desc: string;
  curStar: boolean;
  createdAt: string;
  updatedAt: string;
}

type CampusFeed = Pick<FeedRow, 'feed' | 'creator' | 'metadata'>;

/** The pages about schools: the overview of all schools, and a school's page with its rankings. */
export interface CampusPageFunctions {
  wexaFetchCampusSquareAchvData: {
    params: {groupId?: string};
    answer: {
      bannerList: {bannerList: Banner[]};
      mySchoolInfo: {schoolInfo?: RawSchoolInfo};
      starSchool: {starList: {schoolInfo: RawSchoolInfo; star: SchoolStar}[]};
      activeSchoolList: {rankList: {group: RawGroup; rankValue: number}[]};
      activeTeacherList: {rankList: {user: UserWithDetail; rankValue: number}[]};
    };
  };
  wexaFetchCampusAchvData: {
    params: {groupId: string; from?: unknown; userId?: string};
    answer: {
      /** `member` is the caller's membership. */
      schoolInfo: RawSchoolInfo & {member?: RawGroupMember};
      generalInfo: {data: {generalInfoContent: string}};
      recTeachers: {data: {teacher: RawUser; intro: string; userId: string}[]};
    };
  };
  wexaFetchCampusRankData: {
    params: {groupId: string; schoolCode?: string; from?: unknown};
    answer: {
      activeClassSite: {totalCnt: number; rankList: {group: RawGroup}[]};
      rankByComment: CampusFeed[];
      rankByReadCount: CampusFeed[];
      rankByLikeDegree: CampusFeed[];
      /** If this list is empty, the client shows that the school has no users yet. */
      newestArticle: CampusFeed[];
      activeMembs: {rankList: {userId: string}[]};
    };
  };
}
