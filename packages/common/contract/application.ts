import type {RecommendContent} from './discovery';
import type {Banner, Unread} from './shapes';

/** Calls that concern the application itself. */
export interface ApplicationFunctions {
  /** At every start and refresh of the find page; visitors too. */
  wexaFetchHomePageConfig: {params: {userId?: string}; answer: HomePageConfig};
  wexaIsHaveNewVersion: {
    params: {version: string};
    answer: {forceUpdate: boolean; canUpdate: boolean; updateDesc: string; url: string};
  };
  wexaCollectStatDatas: {
    params: {event?: string; code?: number | string; attr?: {code?: number | string; [key: string]: unknown}};
    answer: Unread;
  };
  /** For a page of ours ("/feed/5f1c", "/activity/5f1c", "/user/5f1c") or any web address. */
  wexaFetchTransformShareParams: {params: {shareUrl: string}; answer: ShareAddresses};
}

export interface ShareAddresses {
  shareUrl: string;
  /** For readers outside the application, where it differs. */
  externalUrl?: string;
  /** The link goes out as a card of the mini program; `weappUrl` is its page there. */
  shareViaWeapp: boolean;
  weappUrl?: string;
}

/** Always whole: what is missing or falsy goes back to an empty default. */
export interface HomePageConfig {
  mainPage: {
    /** Over the recommendations. */
    banners: Banner[];
    /** The find page's tabs, in this order. */
    homeTabs: HomeTab[];
    column: {type: 'main'; name: string; groupId: string; abstUser: string};
    recommend: [];
    tags: [];
  };
  /** Required tags of an article, by its author's type. */
  postFeedTags: ByAuthor<PostTag>;
  /** Plates that a column can be linked to. */
  createColumnTag: ByAuthor<ColumnTag>;
  /** Words for 1 to 5 stars, ascending. */
  starDesc: {level: number; desc: string}[];
  /** Plates that take articles unreviewed. */
  autoContributePlateIds: string[];
  /** The column for help and feedback. */
  feedbackGroupId: string;
  shareViaWeapp: boolean;
  // Kept by the client, shown nowhere.
  categoryTags: {category: string; name: string; childs: []}[];
  statusBar: [];
  ranking: [];
  group: {banners: []; tags: []; recommendGroups?: object};
  sysAdminId: string;
  sysBroadId: string;
}

interface ByAuthor<T> {
  teacher: T[];
  'non-teacher': T[];
}

export type HomeTab =
  | {type: 'recommend'; title: string; content?: RecommendContent[]}
  | {
      type: 'plate';
      title: string;
      groupId: string;
      /** The plate's own account. */
      groupUserId: string;
      hasBanner?: boolean;
      isTeacherPlate?: boolean;
    }
  | {type: 'campus' | 'activitySquare'; title: string}
  | {type: 'web'; title: string; url: string};

export type FeedCategory = 'originalFeed' | 'reprintFeed';

export type PostTag =
  | {name: string; feedCategory: FeedCategory; subTagTitle: string; datas: PostPlate[]}
  | (PostPlate & {isPlate: true; feedCategory: FeedCategory});

export interface PostPlate {
  plateId: string;
  plateName: string;
  subTagTitle: string;
  /** At least one, or edited articles can't be saved. */
  datas: TagGroup[];
}

export interface TagGroup {
  subTagTitle: string;
  /** Least and most. */
  optionalRange: [number, number];
  /** Names of tags. */
  datas: string[];
}

export interface ColumnTag {
  plateId: string;
  plateName: string;
  /** Topics. */
  datas: [{datas: string[]; optionalRange: [number, number]}];
}
