/** A group that the author can choose for a text. */
export interface PublishTarget {
  objectId: string;
  name: string;
  desc: string;
  articCnt: number;
  /** The entry for the article's `ctrbTags`. */
  ctrbTag: string;
  subType?: 'corpus';
  /** Only for a corpus: the name of its class. */
  classSiteName?: string;
  /** Why the group is recommended: a tag that it has in common with the article. */
  recommendBy?: string;
  /** Only for activities: whether they take contributions now. */
  canPost?: boolean;
  /** Only for classes: the corpora that take homework. */
  corpuses?: PublishTarget[];
}

export interface PublishTargets {
  /** The kind of the groups, for instance "classSite:homework". */
  type: string;
  data: PublishTarget[];
}

/** A group that the user manages. */
export interface ManagedTarget {
  name: string;
  ctrbTag: string;
}

/** The groups in which the user may publish an activity or a notice. */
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

type SearchableKind = 'classSite' | 'activity' | 'interest';

/** The groups that a text can be contributed to. */
export interface PublishTargetFunctions {
  wexaFetchPublishConfigInfo: {params: {userId?: string; type: 'activity' | 'notice'}; answer: PublishConfiguration};
  /** Kinds without groups are missing in the response. */
  wexaGetRecommendTags_v3_3: {
    params: {userId?: string; feedId?: string; plateId?: string; tags: string[]};
    answer: {[source in RecommendSource]?: PublishTargets};
  };
  /** The classes that the user belongs to, each with its corpora. */
  wexaGetClassSiteTag: {params: {userId?: string}; answer: PublishTargets};
  wexaFetchIsHaveClassSite: {params: {userId?: string}; answer: {code: 0; isHaveClass: boolean}};
  wexaSearchTags: {
    params: {userId?: string; searchKey: string; feedId?: string; limit: number; type?: SearchableKind};
    /** With `type`, a page of groups of this kind; otherwise the first groups of each kind. */
    answer: {data: PublishTarget[]} | {[type in SearchableKind]: PublishTargets};
  };
}
