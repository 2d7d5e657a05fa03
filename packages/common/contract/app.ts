import type {RecommendModuleConfig} from './discovery';
import type {Banner, EmptyResponse} from './shapes';

/** The home page's configuration, new versions of the app, usage statistics and links for sharing. */
export interface AppFunctions {
  /** Called at every app start and each time the find page is refreshed, also for visitors. */
  wexaFetchHomePageConfig: {params: {userId?: string}; answer: HomePageConfig};
  wexaIsHaveNewVersion: {
    params: {version: string};
    answer: {forceUpdate: boolean; canUpdate: boolean; updateDesc: string; url: string};
  };
  wexaCollectStatDatas: {
    params: {event?: string; code?: number | string; attr?: {code?: number | string; [key: string]: unknown}};
    answer: EmptyResponse;
  };
  /** `shareUrl` is a page of the application ("/feed/5f1c", "/activity/5f1c", "/user/5f1c") or any web address. */
  wexaFetchTransformShareParams: {params: {shareUrl: string}; answer: ShareAddresses};
}

export interface ShareAddresses {
  shareUrl: string;
  /** The link for readers outside the application, if it differs from `shareUrl`. */
  externalUrl?: string;
  /** Whether the link is shared as a card of the WeChat mini program. The card opens the page `weappUrl`. */
  shareViaWeapp: boolean;
  weappUrl?: string;
}

/** The backend must send every field: the client resets a missing or falsy one to an empty default. */
export interface HomePageConfig {
  mainPage: {
    /** Shown above the recommendations. */
    banners: Banner[];
    /** The find page's tabs, in this order. */
    homeTabs: HomeTab[];
    column: {type: 'main'; name: string; groupId: string; abstUser: string};
    recommend: [];
    tags: [];
  };
  /** Required tags of an article, by its author's type. */
  postFeedTags: ByAuthor<PostTag>;
  /** The plates to which a column can be linked, by the type of the column's creator. */
  createColumnTag: ByAuthor<ColumnPlate>;
  /** Words for 1 to 5 stars, ascending. */
  starDesc: {level: number; desc: string}[];
  /** Plates that take articles without an editor's approval. */
  autoContributePlateIds: string[];
  /** The column for help and feedback. */
  feedbackGroupId: string;
  shareViaWeapp: boolean;
  // The client stores the following fields, but shows them nowhere.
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
  | {type: 'recommend'; title: string; content?: RecommendModuleConfig[]}
  | {
      type: 'plate';
      title: string;
      groupId: string;
      /** The user id of the plate's own account (`abstUser`). */
      groupUserId: string;
      hasBanner?: boolean;
      isTeacherPlate?: boolean;
    }
  | {type: 'campus' | 'activitySquare'; title: string}
  | {type: 'web'; title: string; url: string};

export type ArticleOrigin = 'originalFeed' | 'reprintFeed';

/** A choice for a new article: a kind of writing with its plates, or a single plate. */
export type PostTag =
  | {name: string; feedCategory: ArticleOrigin; subTagTitle: string; datas: PostPlate[]}
  | (PostPlate & {isPlate: true; feedCategory: ArticleOrigin});

export interface PostPlate {
  plateId: string;
  plateName: string;
  subTagTitle: string;
  /** Never empty: otherwise the client treats the tags of an edited article as incomplete, and can't save it. */
  datas: TagGroup[];
}

export interface TagGroup {
  subTagTitle: string;
  /** The minimum and maximum number of tags to choose. */
  optionalRange: [number, number];
  datas: string[];
}

/** A plate to which a column can be linked, with its topics. */
export interface ColumnPlate {
  plateId: string;
  plateName: string;
  /** Always one entry; its `datas` are the topics to choose from. */
  datas: [{datas: string[]; optionalRange: [number, number]}];
}
