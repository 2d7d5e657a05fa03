import type {EmptyResponse, RawUser, RawUserDetail} from './shapes';

/** "followed": the caller follows the user; "beFollowed": the user follows the caller; "followedEach": both. */
export type FollowStatus = 'followed' | 'beFollowed' | 'followedEach' | 'noFollowRelation';

interface FollowPageParams {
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
    /** `firstLabel`: the letter under which the user is listed, which is the first of the name in pinyin, or "#". */
    answer: {followee: {user: RawUser; firstLabel: string}; point?: number};
  };
  wexaUnfollow: {params: {userId: string}; answer: EmptyResponse};
  wexaFetchFollowers: {params: FollowPageParams; answer: {followerList: FollowRow[]; totalCnt: number}};
  wexaFetchFollowees: {params: FollowPageParams; answer: {followeeList: FollowRow[]; totalCnt: number}};
  wexaFetchUserFollowStatus: {
    params: {targetUserIds: string[]; type: 'user' | 'group'; subType?: string; currentUserId?: string};
    /** One entry for each requested id, in the same order. */
    answer: {data: {userId: string; status: FollowStatus}[]};
  };
  wexaFetchUserFolloweeList: {params: {userId: string}; answer: {data: {[letter: string]: RawUser[]}}};
  wexaFetchUserFolloweeIds: {params: {userId: string}; answer: string[]};
  /** The number of unread entries in the user's follow timeline, without his own. */
  wexaFetchUserUnreadFollowCount: {params: {userId: string}; answer: number};
}
