import type {
  At,
  CommentParentType,
  Paging,
  Ptr,
  RawArticle,
  RawComment,
  RawFeed,
  RawFeedLight,
  RawReview,
} from './feedShapes';
import type {RawGroup, RawGroupMember} from './groupShapes';
import type {Ignored, RawUser, UserWithDetail} from './shapes';

type ParentInfo = {
  id: string;
  type: CommentParentType;
  parentInfo?: {id: string; type: CommentParentType};
};

export interface CommentRecordForm {
  id: string;
  text: string;
  abstract: string;
  parent: string;
  parentType: CommentParentType;
  creatorId: string;
  replyTo?: string;
  atUsers: At[];
  likeFlag: boolean;
  likeCount: number;
  likeUsers: string[];
  commentCount: number;
  createdAt: string;
}

/** A comment or review that was requested by its id, with the object that it belongs to. */
type Single<Item> = Omit<Item, 'parent' | 'creator' | 'article'> & {
  parentType: CommentParentType;
  parent: RawFeedLight | RawGroup | Ptr;
  creator: RawUser;
  active: 1;
};

export type SingleComment = Single<RawComment>;
export type SingleReview = Single<RawReview> & {article?: RawArticle};
/** A deleted comment or review comes without any other field. */
type Deleted = {active: 0};

export interface CommentFunctions {
  wexaPostComment: {
    params: {
      parentInfo: ParentInfo;
      commentInfo: {
        text: string;
        abstract: string;
        replyTo?: string;
        parentType: CommentParentType;
        atUsers: At[];
      };
      notifyPayload?: object;
      repostFlag?: boolean;
      feedId?: string;
    };
    answer: {comment: RawComment; point?: number};
  };
  wexaDeleteComment: {params: {commentId: string; parentInfo?: ParentInfo}; answer: Ignored};
  /** Direct children only; an empty page ends the list. */
  wexaFetchCommentsByParent: {
    params: Paging & {parentInfo: ParentInfo; pageSize?: number; isSubCommentList?: boolean};
    /** `groupMembers`: on a group's board, the memberships of the writers who are members. */
    answer: {comments: RawComment[]; userList: UserWithDetail[]; groupMembers?: RawGroupMember[]};
  };
  /** The oldest replies of each parent. `dataList` has an entry for every requested parent, even without replies. */
  wexaBatchedFetchSubComments: {
    params: {parentInfoList: ParentInfo[]; subCommentCount: number};
    answer: {dataList: {parentInfo: {id: string}; subComments: RawComment[]}[]; userList: RawUser[]};
  };
  wexaFetchCommentOrReviewById: {
    params: {id: string; type: 'comment' | 'review'};
    answer: SingleComment | SingleReview | Deleted;
  };
  /** For feeds and groups; other types get an empty response. */
  wexaFetchCommentParentDetailInfo: {params: {parentInfo: ParentInfo}; answer: RawFeed | RawGroup | Ignored};

  // Lists for the browser; phones don't request them.
  wexaFetchMixedCommentsByParent: {
    params: Paging & {parentInfo: ParentInfo; pageSize?: number};
    answer: {
      comments: CommentRecordForm[];
      /** The first replies to each comment. */
      subCommentsObj: {[commentId: string]: {datas: CommentRecordForm[]; totalCnt: number}};
      userList: RawUser[];
      totalCnt: number;
    };
  };
  wexaFetchSubComments: {
    params: Paging & {commentId: string; pageSize?: number};
    answer: {comments: CommentRecordForm[]; userList: RawUser[]; totalCnt: number};
  };
  wexaFetchFeedComments: {
    params: Paging & {feedId: string; pageSize?: number; activeUser?: string};
    answer: {datas: {comment: RawComment; comments: RawComment[]}[]; userList: RawUser[]};
  };
}
