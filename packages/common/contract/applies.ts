import type {ApplyStatus, Paging, RawFeed, RawStatus, RawStatusMetadata} from './feedShapes';
import type {GroupSubType, RawGroup} from './groupShapes';
import type {RawUser, Unread, UserWithDetail} from './shapes';

type ToGroup = {groupId: string; groupType?: GroupSubType};

/** `code` 0 is success; with any other `msg` tells people what was wrong. */
export type Decision = {code: number; msg: string};

export interface ProcessRow {
  status: RawStatus;
  metadata?: RawStatusMetadata;
  /** The feed that it is about; none for a request to join. */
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

/** What somebody asks for who may not do it himself: the managers of a group decide, of reports senior editors. */
export interface ApplyFunctions {
  wexaSubmitApply: {
    params: ToGroup & {
      applyType: 'joinGroup' | 'contribute';
      /** Of a contribution. */
      feedId?: string;
      currentUserId?: string;
      statusId?: string;
    };
    answer: Decision;
  };
  /** The caller's request to join; '' is none. */
  wexaFetchApplyStatus: {params: {groupId: string}; answer: ApplyStatus | ''};
  /** The status tells kind, group and feed. */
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
      /** The group's account. */
      userId: string;
      groupId: string;
      processType: 'applyJoinGroup';
      applyStatus?: ApplyStatus;
      /** The same, as further pages name it. */
      category?: ApplyStatus;
      loadedCount?: number;
      /** In truth the upper bound: those filed before it. */
      minTime?: string | number | Date;
    };
    answer: {statuses: ProcessRow[]; userList: RawUser[]; totalCnt: number};
  };
  wexaFetchContributeApplies: {
    params: Paging & {
      groupId: string;
      applyStatus?: ApplyStatus;
      /** By stars; "none" is without reviews. */
      filterBy?: 'all' | 'none' | 'score3' | 'score4' | 'score5';
    };
    answer: {
      statuses: ContributeApply[];
      /** Authors, applicants and those who decided. */
      userList: UserWithDetail[];
      sourceGroupList: RawGroup[];
      totalCnt: number;
    };
  };
  /** Requests that the caller may decide. */
  wexaGetGroupProcessCounts: {
    params: {groupId: string; userId?: string};
    answer: {joinGroupCount: number; contributeCount: number};
  };
  wexaFetchGroupFeedApprovingCount: {params: {groupId: string}; answer: {count: number}};
  wexaSubmitRatoutApply: {params: RatoutForm; answer: Unread};
  wexaFetchRatoutDetail: {params: {reportId: string}; answer: {applyStatus: ApplyStatus}};
  wexaApproveRatoutApply: {
    /** The report's id. */
    params: {statusId: string; status?: 'approved' | 'rejected'};
    answer: {approverName: string};
  };
}
