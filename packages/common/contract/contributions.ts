import type {FeedRecordForm, FeedType, RawStatus, RawStatusMetadata} from './feedShapes';
import type {GroupSubType, RawCorpus, RawGroup, RawGroupMember} from './groupShapes';
import type {Ignored, RawUser} from './shapes';

type Place = {feedId: string; groupId: string};

type GroupInfo = {groupId: string; abstUser?: string; userId?: string};

/** A word in `statusType`: the group recommends the article. The misspelling is the backend's. */
export const RECOMMENDED = 'postIntoGroupRecomendation';

export type ContributedInbox = 'default' | 'groupRecommendation' | 'recommendGroups';

/** A group that a plate recommends. */
export interface RecGroupRow {
  status: RawStatus;
  metadata?: RawStatusMetadata;
  recGroup: RawGroup;
  creator?: RawUser;
  contributor?: RawUser;
  group?: RawGroup;
  groupMember?: RawGroupMember;
}

/** Articles in groups, what groups recommend, and homework. */
export interface ContributionFunctions {
  /** `statusId` belongs to the last group. Error 10901: refused, with a message for the user. */
  wexaWrapContributeIntoGroups: {
    params: {
      feedId: string;
      feedType?: FeedType;
      currentUserId?: string;
      groups: {groupId: string; groupUserId?: string; memberId?: string}[];
      groupType?: GroupSubType;
      /** The open request that this contribution settles. */
      statusId?: string;
    };
    answer: {statusId: string};
  };
  /** Contributes all public articles of the user. */
  wexaContriUserArticlesIntoGroup: {params: {groupId: string; abstUser?: string; userId: string}; answer: Ignored};
  wexaFetchGroupContributeFeeds: {params: {groupId: string}; answer: (FeedRecordForm & {contributeTime: string})[]};
  wexaMoveFeedIntoOtherGroup: {params: Place & {targetGroupId: string}; answer: Ignored};
  wexaClearUserGroupArticle: {params: {groupId: string; userId: string}; answer: Ignored};
  wexaGetUserGroupRelationRecord: {
    params: {type: 'in' | 'out'; groupId: string};
    answer: {userId: string; createdAt: string}[];
  };

  /**
   * "default" removes the article from the group, also its recommendation; "groupRecommendation" only ends the
   * recommendation.
   */
  wexaDeleteContributionByFeedId: {
    params: Place & {
      inboxType: 'default' | 'groupRecommendation';
      statusId?: string;
      metadataId?: string;
      disableNotification?: boolean;
      groupInfo: GroupInfo;
    };
    answer: {statusIds: string[]};
  };
  wexaDeleteContributions: {
    params: {statusIds: string[]; groupId: string; feedIds: string[]; inboxType: ContributedInbox};
    answer: Ignored;
  };

  /** Whether a group recommends an article, and whether the caller may change that. */
  wexaFetchContributeRecordStatus: {
    params: Place & {userId?: string; isSuperAdmin?: boolean};
    answer: {
      hasPermission: boolean;
      isRecommended: boolean;
      /** Belongs to the contribution, so it is there even if the article isn't recommended. */
      metadata?: {objectId: string; recommendMsg?: string};
      /** Belongs to the recommendation; missing if there is none. */
      status?: {objectId: string};
    };
  };
  wexaCheckFeedIsRecommendedIntoGroup: {params: Place; answer: {code: number; msg?: string}};
  /** If the article was already recommended, the response holds only `code` 1. */
  wexaContributeIntoRecommendation: {
    params: Place & {
      abstUser?: string;
      recommendMsg?: string;
      metadataId?: string;
      statusId?: string;
      repostFlag?: boolean;
      currentUserId?: string;
    };
    answer: {code: number; statusId?: string; metadataId?: string};
  };
  /** An empty `recommendMsg` deletes the message. */
  wexaUpdateOrDeleteRecommendMsg: {
    params: Place & {metadataId: string; recommendMsg: string; repostFlag?: boolean};
    answer: {code: number};
  };

  wexaRecommendGroupIntoThisGroup: {
    params: {
      groupId: string;
      abstUser: string;
      recGroupInfo: {groupId: string; groupType: GroupSubType};
      currentUserId?: string;
    };
    answer: {statusId: string};
  };
  wexaUnrecGroupByGroupId: {
    params: {recGroupId: string; groupId: string; inboxType: 'recommendGroups'; groupInfo: GroupInfo};
    answer: {statusIds: string[]};
  };
  wexaGetRecGroupStatus: {
    params: {
      /** The plate's own account (`abstUser`). */
      userId: string;
      inboxType: string;
      groupType?: GroupSubType;
      statusType?: string;
      ignoreStatusType?: string | boolean;
      count?: number;
      maxTime?: string | number | Date;
      /** An upper bound, despite its name: only groups recommended before it. */
      minTime?: string | number | Date;
    };
    answer: {results: RecGroupRow[]; totalCnt: number};
  };

  wexaSubmitHomeworkToClassSite: {params: Place; answer: {status: RawStatus}};
  wexaSubmitHomeworkToCorpus: {
    params: Place & {corpus: {corpusId: string; inbox?: string}};
    answer: {status: RawStatus};
  };
  wexaDeleteCorpusContribution: {
    params: {corpusId: string; corpusType?: string; statusId: string; markup?: number; feedId: string};
    answer: {corpus: RawCorpus};
  };
}
