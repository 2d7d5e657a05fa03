import type {Paging, RawFeed} from './feedShapes';
import type {RawGroupMember, RawNotice} from './groupShapes';
import type {Unread, UserWithDetail} from './shapes';

/** Short notices of a group, and articles that are notices of a class. */
export interface GroupNoticeFunctions {
  wexaFetchGroupNotice: {params: {groupId: string}; answer: {data: RawNotice[]}};
  /** Answers all notices of the group, the newest first. */
  wexaAddGroupNotice: {params: {groupId: string; content: string; creator?: string}; answer: RawNotice[]};
  wexaDeleteGroupNotice: {params: {groupId: string; noticeId: string}; answer: Unread};
  wexaFetchGroupNoticeFeeds: {
    params: Paging & {groupId: string};
    /** Of an author who isn't in the class, `member` has no id. */
    answer: {data: {feed: RawFeed; member: RawGroupMember; creator: UserWithDetail}[]; totalCnt: number};
  };
}
