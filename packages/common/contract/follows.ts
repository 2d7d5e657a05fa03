import type {RawUser, RawUserDetail, Unread} from './shapes';

/** From the caller's side. */
export type FollowStatus = 'followed' | 'beFollowed' | 'followedEach' | 'noFollowRelation';

interface FollowPage {
  userId: string;
  page?: number;
  limit?: number;
}

export interface FollowRow {
  userInfo: RawUser;
  detailInfo: RawUserDetail;
}

export interface FollowFunctions {
  wexaFollow: {
    params: {userId: string};
    /** `firstLabel`: the letter under which he is listed, "A" to "Z" or "#". */
    answer: {followee: {user: RawUser; firstLabel: string}; point?: number};
  };
  wexaUnfollow: {params: {userId: string}; answer: Unread};
  wexaFetchFollowers: {params: FollowPage; answer: {followerList: FollowRow[]; totalCnt: number}};
  wexaFetchFollowees: {params: FollowPage; answer: {followeeList: FollowRow[]; totalCnt: number}};
  wexaFetchUserFollowStatus: {
    params: {targetUserIds: string[]; type: 'user' | 'group'; subType?: string; currentUserId?: string};
    /** One entry for each id asked, in that order. */
    answer: {data: {userId: string; status: FollowStatus}[]};
  };
  wexaFetchUserFolloweeList: {params: {userId: string}; answer: {data: {[letter: string]: RawUser[]}}};
  wexaFetchUserFolloweeIds: {params: {userId: string}; answer: string[]};
  /** Entries of others in his follow timeline that he hasn't read. */
  wexaFetchUserUnreadFollowCount: {params: {userId: string}; answer: number};
}
