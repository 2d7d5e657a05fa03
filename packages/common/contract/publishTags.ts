/** A group that a text can be contributed to, as the author chooses it. */
export interface PublishTag {
  objectId: string;
  name: string;
  desc: string;
  articCnt: number;
  /** The contribution as it is sent. */
  ctrbTag: string;
  subType?: 'corpus';
  /** Of a corpus: its class. */
  classSiteName?: string;
  /** The article's tag that led here. */
  recommendBy?: string;
  /** Activities: whether they take contributions now. */
  canPost?: boolean;
  /** Classes, where homework is handed in. */
  corpuses?: PublishTag[];
}

export interface PublishTags {
  /** The kind of its tags. */
  type: string;
  data: PublishTag[];
}

/** A group that the user runs. */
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

/** Where a text may go. */
export interface PublishTagFunctions {
  wexaFetchPublishConfigInfo: {params: {userId?: string; type: 'activity' | 'notice'}; answer: PublishConfiguration};
  /** Sources without a tag are left out. */
  wexaGetRecommendTags_v3_3: {
    params: {userId?: string; feedId?: string; plateId?: string; tags: string[]};
    answer: {[source in RecommendSource]?: PublishTags};
  };
  /** The classes that the user belongs to, each with its corpora. */
  wexaGetClassSiteTag: {params: {userId?: string}; answer: PublishTags};
  wexaFetchIsHaveClassSite: {params: {userId?: string}; answer: {code: 0; isHaveClass: boolean}};
  wexaSearchTags: {
    params: {userId?: string; searchKey: string; feedId?: string; limit: number; type?: Searched};
    /** With a type one page of it, else the first of each. */
    answer: {data: PublishTag[]} | {[type in Searched]: PublishTags};
  };
}
