import type {FeedRecordForm, FeedType, RawStatus, RawStatusMetadata} from './feedShapes';
import type {GroupSubType, RawCorpus, RawGroup, RawGroupMember} from './groupShapes';
import type {RawUser, Unread} from './shapes';

type Place = {feedId: string; groupId: string};

type GroupInfo = {groupId: string; abstUser?: string; userId?: string};

/** Among the kinds of entries that an article has in a group: the group recommends it. */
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
  /** `statusId` is that of the last group. Error 10901: refused, with a sentence for people. */
  wexaWrapContributeIntoGroups: {
    params: {
      feedId: string;
      feedType?: FeedType;
      currentUserId?: string;
      groups: {groupId: string; groupUserId?: string; memberId?: string}[];
      groupType?: GroupSubType;
      /** The application that is settled by it. */
      statusId?: string;
    };
    answer: {statusId: string};
  };
  /** All public articles of somebody. */
  wexaContriUserArticlesIntoGroup: {params: {groupId: string; abstUser?: string; userId: string}; answer: Unread};
  wexaFetchGroupContributeFeeds: {params: {groupId: string}; answer: (FeedRecordForm & {contributeTime: string})[]};
  wexaMoveFeedIntoOtherGroup: {params: Place & {targetGroupId: string}; answer: Unread};
  wexaClearUserGroupArticle: {params: {groupId: string; userId: string}; answer: Unread};
  wexaGetUserGroupRelationRecord: {
    params: {type: 'in' | 'out'; groupId: string};
    answer: {userId: string; createdAt: string}[];
  };

  /** Without a recommendation to withdraw, the contribution goes with all that hangs on it. */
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
    answer: Unread;
  };

  /** How an article stands in a group, and whether the caller may change that. */
  wexaFetchContributeRecordStatus: {
    params: Place & {userId?: string; isSuperAdmin?: boolean};
    answer: {
      hasPermission: boolean;
      isRecommended: boolean;
      /** Of the contribution: there also while it isn't recommended. */
      metadata?: {objectId: string; recommendMsg?: string};
      /** Of the recommendation. */
      status?: {objectId: string};
    };
  };
  wexaCheckFeedIsRecommendedIntoGroup: {params: Place; answer: {code: number; msg?: string}};
  /** `code` 1 alone: it was recommended already. */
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
  /** An empty message deletes the one that is there. */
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
      /** The plate's account. */
      userId: string;
      inboxType: string;
      groupType?: GroupSubType;
      statusType?: string;
      ignoreStatusType?: string | boolean;
      count?: number;
      maxTime?: string | number | Date;
      /** In truth the upper bound: those recommended before it. */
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
