/** Actions that slices of several packages answer. */

/** What a comment stands under; for a reply, `parentInfo` is what the commented comment stands under. */
export interface ParentInfo {
  type: string;
  id: string;
  parentInfo?: ParentInfo;
}

export interface FollowChange {
  type: 'follow' | 'unfollow';
  /** Users, or the one group that was followed. */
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
