/** Actions that reducers of several packages handle. */

/**
 * What a comment belongs to, such as an article. A reply belongs to a comment, and `parentInfo` is what that comment
 * belongs to.
 */
export interface ParentInfo {
  type: string;
  id: string;
  parentInfo?: ParentInfo;
}

export interface FollowChange {
  type: 'follow' | 'unfollow';
  /** The ids of the users, or of the group, that the active user follows or unfollows. */
  followeeIds: string[];
  followee?: {user: {id?: string}; firstLabel?: string};
  activeUser?: string;
}

export interface StatDataRankList {
  path: string;
  totalCnt: number;
  rankList: any[];
  pagingMode?: 'pageLoad' | 'pullLoad';
}

declare module './actions' {
  interface ActionPayloads {
    POST_COMMENT_SUCCESS: {parentInfo: ParentInfo; comment: any};
    DELETE_COMMENT_SUCCESS: {commentId: string; parentInfo: ParentInfo; subCommentCount: number};
    JOIN_SCHOOL: {userId: string};
    ADD_STAT_DATA_RANK_LIST: StatDataRankList;
    UPDATE_ACTIVE_USER_FOLLOWSTATUS: FollowChange;
  }
}
