/** Actions that reducers of several packages handle. */

/** What was commented on. For a reply this is a comment, and its `parentInfo` is what the comment belongs to. */
export interface ParentInfo {
  type: string;
  id: string;
  parentInfo?: ParentInfo;
}

export interface FollowChange {
  type: 'follow' | 'unfollow';
  /** The ids of users, or of one group. */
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
