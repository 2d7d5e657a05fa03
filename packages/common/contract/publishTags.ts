/** A group that the author can choose for a text. */
export interface PublishTag {
  objectId: string;
  name: string;
  desc: string;
  articCnt: number;
  /** The entry for the article's `ctrbTags`. */
  ctrbTag: string;
  subType?: 'corpus';
  /** Only for a corpus: the name of its class. */
  classSiteName?: string;
  /** The article's tag for which the group is recommended. */
  recommendBy?: string;
  /** Only for activities: whether they take contributions now. */
  canPost?: boolean;
  /** Only for classes: the corpora that take homework. */
  corpuses?: PublishTag[];
}

export interface PublishTags {
  /** The kind of the groups, for instance "classSite:homework". */
  type: string;
  data: PublishTag[];
}

/** A group that the user manages. */
export interface ManagedTarget {
  name: string;
  ctrbTag: string;
}

/** Where an activity or a notice may be shown. */
export interface PublishConfiguration {
  /** For activities only. */
  activityTypes?: {type: string; label: string}[];
  plateList: ManagedTarget[];
  columnList: ManagedTarget[];
  campusList: ManagedTarget[];
  classSiteList: ManagedTarget[];
}

export type RecommendSource =
  'plateData' | 'activityData' | 'interestData' | 'myClassSiteData' | 'myPlateData' | 'myInterestData' | 'corpus';

type Searched = 'classSite' | 'activity' | 'interest';

/** The groups that a text can be contributed to. */
export interface PublishTagFunctions {
  wexaFetchPublishConfigInfo: {params: {userId?: string; type: 'activity' | 'notice'}; answer: PublishConfiguration};
  /** Sources without any group are left out. */
  wexaGetRecommendTags_v3_3: {
    params: {userId?: string; feedId?: string; plateId?: string; tags: string[]};
    answer: {[source in RecommendSource]?: PublishTags};
  };
  /** The classes that the user belongs to, each with its corpora. */
  wexaGetClassSiteTag: {params: {userId?: string}; answer: PublishTags};
  wexaFetchIsHaveClassSite: {params: {userId?: string}; answer: {code: 0; isHaveClass: boolean}};
  wexaSearchTags: {
    params: {userId?: string; searchKey: string; feedId?: string; limit: number; type?: Searched};
    /** With `type` a page of this kind; otherwise the first results of each kind. */
    answer: {data: PublishTag[]} | {[type in Searched]: PublishTags};
  };
}
