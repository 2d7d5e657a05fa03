import type {
  CommentParentType,
  Mention,
  Paging,
  Ptr,
  RawArticle,
  RawComment,
  RawFeed,
  RawFeedLight,
  RawReview,
} from './feedShapes';
import type {RawGroup, RawGroupMember} from './groupShapes';
import type {EmptyResponse, RawUser, UserWithDetail} from './shapes';

type ParentInfo = {
  id: string;
  type: CommentParentType;
  parentInfo?: {id: string; type: CommentParentType};
};

export interface CommentRecordData {
  id: string;
  text: string;
  abstract: string;
  parent: string;
  parentType: CommentParentType;
  creatorId: string;
  replyTo?: string;
  atUsers: Mention[];
  likeFlag: boolean;
  likeCount: number;
  likeUsers: string[];
  commentCount: number;
  createdAt: string;
}

/** A comment or review that was requested by its id. `parent` is the object that was commented on or reviewed. */
type Single<Item> = Omit<Item, 'parent' | 'creator' | 'article'> & {
  parentType: CommentParentType;
  parent: RawFeedLight | RawGroup | Ptr;
  creator: RawUser;
  active: 1;
};

export type SingleComment = Single<RawComment>;
export type SingleReview = Single<RawReview> & {article?: RawArticle};
/** The response for a deleted comment or review, without any other field. */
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
        atUsers: Mention[];
      };
      notifyPayload?: object;
      repostFlag?: boolean;
      feedId?: string;
    };
    answer: {comment: RawComment; point?: number};
  };
  wexaDeleteComment: {params: {commentId: string; parentInfo?: ParentInfo}; answer: EmptyResponse};
  /** Returns the comments on `parentInfo`, without the replies to them. The list ends with an empty page. */
  wexaFetchCommentsByParent: {
    params: Paging & {parentInfo: ParentInfo; pageSize?: number; isSubCommentList?: boolean};
    /** `groupMembers`: for comments on a group, the memberships of those authors who are members. */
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
  /** Returns the article or group that was commented on; for other types an empty object. */
  wexaFetchCommentParentDetailInfo: {params: {parentInfo: ParentInfo}; answer: RawFeed | RawGroup | EmptyResponse};

  // The following lists are for the website and the mini program; the app doesn't request them.
  wexaFetchMixedCommentsByParent: {
    params: Paging & {parentInfo: ParentInfo; pageSize?: number};
    answer: {
      comments: CommentRecordData[];
      /** The first replies to each comment. */
      subCommentsObj: {[commentId: string]: {datas: CommentRecordData[]; totalCnt: number}};
      userList: RawUser[];
      totalCnt: number;
    };
  };
  wexaFetchSubComments: {
    params: Paging & {commentId: string; pageSize?: number};
    answer: {comments: CommentRecordData[]; userList: RawUser[]; totalCnt: number};
  };
  wexaFetchFeedComments: {
    params: Paging & {feedId: string; pageSize?: number; activeUser?: string};
    answer: {datas: {comment: RawComment; comments: RawComment[]}[]; userList: RawUser[]};
  };
}
