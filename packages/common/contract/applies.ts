import type {ApplyStatus, Paging, RawFeed, RawStatus, RawStatusMetadata} from './feedShapes';
import type {GroupSubType, RawGroup} from './groupShapes';
import type {EmptyResponse, RawUser, UserWithDetail} from './shapes';

type ToGroup = {groupId: string; groupType?: GroupSubType};

/** The result of sending or deciding a request. If `code` isn't 0, the client shows `msg` to the user. */
export type ApplyResult = {code: number; msg: string};

export interface GroupRequestRow {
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

/** A user's report of an article or, with `statusId`, of a timeline entry. */
export interface ArticleReportForm {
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
 * Requests to a group (to join it or to contribute an article), and reports of articles. The group's managers decide
 * requests, senior editors decide reports.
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
    answer: ApplyResult;
  };
  /** The state of the caller's request to join; '' if there is none. */
  wexaFetchApplyStatus: {params: {groupId: string}; answer: ApplyStatus | ''};
  /** `statusId` identifies the request; the other ids and `applyType` may be missing. */
  wexaApproveApply: {
    params: Partial<ToGroup> & {
      statusId: string;
      operType: 'APPROVE' | 'REJECT';
      applyType?: 'joinGroup' | 'contribute' | 'groupRecommendation';
      remark?: string;
      feedId?: string;
    };
    answer: ApplyResult;
  };
  wexaRevokeReject: {params: {statusId: string; groupId: string}; answer: Partial<ApplyResult>};
  wexaFetchUserProcessList: {
    params: Paging & {
      /** The group's own account (`abstUser`). */
      userId: string;
      groupId: string;
      processType: 'applyJoinGroup';
      applyStatus?: ApplyStatus;
      /** The client sends this in place of `applyStatus` when it requests further pages. */
      category?: ApplyStatus;
      loadedCount?: number;
      /** An upper bound, despite its name: only requests from before this time. */
      minTime?: string | number | Date;
    };
    answer: {statuses: GroupRequestRow[]; userList: RawUser[]; totalCnt: number};
  };
  wexaFetchContributeApplies: {
    params: Paging & {
      groupId: string;
      applyStatus?: ApplyStatus;
      /**
       * Filters by an article's average stars: "score3" is up to 3, "score4" above 3 and up to 4; "none" is without
       * reviews.
       */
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
  /** The numbers of open requests that the caller may approve or reject. */
  wexaGetGroupProcessCounts: {
    params: {groupId: string; userId?: string};
    answer: {joinGroupCount: number; contributeCount: number};
  };
  wexaFetchGroupFeedApprovingCount: {params: {groupId: string}; answer: {count: number}};
  wexaSubmitRatoutApply: {params: ArticleReportForm; answer: EmptyResponse};
  wexaFetchRatoutDetail: {params: {reportId: string}; answer: {applyStatus: ApplyStatus}};
  wexaApproveRatoutApply: {
    /** `statusId` is the report's id. */
    params: {statusId: string; status?: 'approved' | 'rejected'};
    answer: {approverName: string};
  };
}
