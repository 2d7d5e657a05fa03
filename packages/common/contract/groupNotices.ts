import type {Paging, RawFeed} from './feedShapes';
import type {RawGroupMember, RawNotice} from './groupShapes';
import type {EmptyResponse, UserWithDetail} from './shapes';

/** Short notices of a group, and articles that are notices of a class. */
export interface GroupNoticeFunctions {
  wexaFetchGroupNotice: {params: {groupId: string}; answer: {data: RawNotice[]}};
  /** Returns all notices of the group, the newest first. */
  wexaAddGroupNotice: {params: {groupId: string; content: string; creator?: string}; answer: RawNotice[]};
  wexaDeleteGroupNotice: {params: {groupId: string; noticeId: string}; answer: EmptyResponse};
  wexaFetchGroupNoticeFeeds: {
    params: Paging & {groupId: string};
    /** If the author isn't a member of the class, the `objectId` of `member` is ''. */
    answer: {data: {feed: RawFeed; member: RawGroupMember; creator: UserWithDetail}[]; totalCnt: number};
  };
}
