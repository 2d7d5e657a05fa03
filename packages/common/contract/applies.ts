import type {ApplyStatus, Paging, RawFeed, RawStatus, RawStatusMetadata} from './feedShapes';
import type {GroupSubType, RawGroup} from './groupShapes';
import type {Ignored, RawUser, UserWithDetail} from './shapes';

type ToGroup = {groupId: string; groupType?: GroupSubType};

/** `code` 0 is success. With any other, `msg` is shown to the user. */
export type Decision = {code: number; msg: string};

export interface ProcessRow {
  status: RawStatus;
  metadata?: RawStatusMetadata;
  /** The article to be contributed; missing for a request to join. */
  content?: RawFeed[];
}

export interface ContributeApply {
  status: RawStatus;
  metadata: RawStatusMetadata;
  feed: RawFeed;
  isRecommended: boolean;
}

export interface RatoutForm {
  feedId: string;
  type: 'plagiarism' | 'reprinted' | 'ad' | 'nasty' | 'illegal' | 'sensitive' | 'repeat' | 'other';
  typeLabel: string;
  /** May be empty. */
  reason: string;
  applyType?: 'ratout';
  ratoutType?: 'status';
  statusId?: string;
  title?: string;
  feedOwnerId?: string;
  creatorId?: string;
}

/**
 * Requests to join a group or to contribute an article, which the group's managers decide, and reports of articles,
 * which senior editors decide.
 */
export interface ApplyFunctions {
  wexaSubmitApply: {
    params: ToGroup & {
      applyType: 'joinGroup' | 'contribute';
      /** Only for "contribute". */
      feedId?: string;
      currentUserId?: string;
      statusId?: string;
    };
    answer: Decision;
  };
  /** The state of the caller's request to join; '' if there is none. */
  wexaFetchApplyStatus: {params: {groupId: string}; answer: ApplyStatus | ''};
  /** `statusId` is enough to identify the request. */
  wexaApproveApply: {
    params: Partial<ToGroup> & {
      statusId: string;
      operType: 'APPROVE' | 'REJECT';
      applyType?: 'joinGroup' | 'contribute' | 'groupRecommendation';
      remark?: string;
      feedId?: string;
    };
    answer: Decision;
  };
  wexaRevokeReject: {params: {statusId: string; groupId: string}; answer: Partial<Decision>};
  wexaFetchUserProcessList: {
    params: Paging & {
      /** The group's own account (`abstUser`). */
      userId: string;
      groupId: string;
      processType: 'applyJoinGroup';
      applyStatus?: ApplyStatus;
      /** Further pages are requested with this in place of `applyStatus`. */
      category?: ApplyStatus;
      loadedCount?: number;
      /** An upper bound, despite its name: only requests from before it. */
      minTime?: string | number | Date;
    };
    answer: {statuses: ProcessRow[]; userList: RawUser[]; totalCnt: number};
  };
  wexaFetchContributeApplies: {
    params: Paging & {
      groupId: string;
      applyStatus?: ApplyStatus;
      /** By the article's stars; "score3" is 1 to 3, "none" is without reviews. */
      filterBy?: 'all' | 'none' | 'score3' | 'score4' | 'score5';
    };
    answer: {
      statuses: ContributeApply[];
      /** Authors, applicants and approvers. */
      userList: UserWithDetail[];
      sourceGroupList: RawGroup[];
      totalCnt: number;
    };
  };
  /** The numbers of open requests that the caller may decide. */
  wexaGetGroupProcessCounts: {
    params: {groupId: string; userId?: string};
    answer: {joinGroupCount: number; contributeCount: number};
  };
  wexaFetchGroupFeedApprovingCount: {params: {groupId: string}; answer: {count: number}};
  wexaSubmitRatoutApply: {params: RatoutForm; answer: Ignored};
  wexaFetchRatoutDetail: {params: {reportId: string}; answer: {applyStatus: ApplyStatus}};
  wexaApproveRatoutApply: {
    /** `statusId` is the report's id. */
    params: {statusId: string; status?: 'approved' | 'rejected'};
    answer: {approverName: string};
  };
}
