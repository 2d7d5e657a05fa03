import type {FeedRecordData, FeedType, RawStatus, RawStatusMetadata} from './feedShapes';
import type {GroupSubType, RawCorpus, RawGroup, RawGroupMember} from './groupShapes';
import type {EmptyResponse, RawUser} from './shapes';

type FeedInGroup = {feedId: string; groupId: string};

type GroupInfo = {groupId: string; abstUser?: string; userId?: string};

/** The part of `statusType` that marks an article as recommended by the group. The misspelling is the backend's. */
export const RECOMMENDED_STATUS_TYPE = 'postIntoGroupRecomendation';

export type ContributionInboxType = 'default' | 'groupRecommendation' | 'recommendGroups';

/** A group that a plate recommends. */
export interface RecommendedGroupRow {
  status: RawStatus;
  metadata?: RawStatusMetadata;
  recGroup: RawGroup;
  creator?: RawUser;
  contributor?: RawUser;
  group?: RawGroup;
  groupMember?: RawGroupMember;
}

/** Contributing articles to groups, recommending articles and groups, and handing in homework. */
export interface ContributionFunctions {
  /**
   * The returned `statusId` is the article's entry in the last of the `groups`. Error 10901: refused; its message is
   * for the user.
   */
  wexaWrapContributeIntoGroups: {
    params: {
      feedId: string;
      feedType?: FeedType;
      currentUserId?: string;
      groups: {groupId: string; groupUserId?: string; memberId?: string}[];
      groupType?: GroupSubType;
      /** The request to contribute that this call approves. */
      statusId?: string;
    };
    answer: {statusId: string};
  };
  /** Contributes all public articles of the user. */
  wexaContriUserArticlesIntoGroup: {
    params: {groupId: string; abstUser?: string; userId: string};
    answer: EmptyResponse;
  };
  wexaFetchGroupContributeFeeds: {params: {groupId: string}; answer: (FeedRecordData & {contributeTime: string})[]};
  wexaMoveFeedIntoOtherGroup: {params: FeedInGroup & {targetGroupId: string}; answer: EmptyResponse};
  wexaClearUserGroupArticle: {params: {groupId: string; userId: string}; answer: EmptyResponse};
  wexaGetUserGroupRelationRecord: {
    params: {type: 'in' | 'out'; groupId: string};
    answer: {userId: string; createdAt: string}[];
  };

  /**
   * "default" removes the article from the group, also its recommendation; "groupRecommendation" only ends the
   * recommendation.
   */
  wexaDeleteContributionByFeedId: {
    params: FeedInGroup & {
      inboxType: 'default' | 'groupRecommendation';
      statusId?: string;
      metadataId?: string;
      disableNotification?: boolean;
      groupInfo: GroupInfo;
    };
    answer: {statusIds: string[]};
  };
  wexaDeleteContributions: {
    params: {statusIds: string[]; groupId: string; feedIds: string[]; inboxType: ContributionInboxType};
    answer: EmptyResponse;
  };

  /** Whether a group recommends an article, and whether the caller may change that. */
  wexaFetchContributeRecordStatus: {
    params: FeedInGroup & {userId?: string; isSuperAdmin?: boolean};
    answer: {
      hasPermission: boolean;
      isRecommended: boolean;
      /** Describes the article's contribution to the group. Set even if the group doesn't recommend the article. */
      metadata?: {objectId: string; recommendMsg?: string};
      /** The recommendation; missing if the group doesn't recommend the article. */
      status?: {objectId: string};
    };
  };
  wexaCheckFeedIsRecommendedIntoGroup: {params: FeedInGroup; answer: {code: number; msg?: string}};
  /** Returns only `code` 1 if the group already recommends the article. */
  wexaContributeIntoRecommendation: {
    params: FeedInGroup & {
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
    params: FeedInGroup & {metadataId: string; recommendMsg: string; repostFlag?: boolean};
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
      /** An upper bound, despite its name: only groups that were recommended before this time. */
      minTime?: string | number | Date;
    };
    answer: {results: RecommendedGroupRow[]; totalCnt: number};
  };

  wexaSubmitHomeworkToClassSite: {params: FeedInGroup; answer: {status: RawStatus}};
  wexaSubmitHomeworkToCorpus: {
    params: FeedInGroup & {corpus: {corpusId: string; inbox?: string}};
    answer: {status: RawStatus};
  };
  wexaDeleteCorpusContribution: {
    params: {corpusId: string; corpusType?: string; statusId: string; markup?: number; feedId: string};
    answer: {corpus: RawCorpus};
  };
}
