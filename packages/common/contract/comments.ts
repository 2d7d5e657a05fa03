import type {At, CommentParentType, Paging, RawComment} from './feedShapes';
import type {RawGroupMember} from './groupShapes';
import type {RawUser, Unread, UserWithDetail} from './shapes';

type ParentInfo = {
  id: string;
  type: CommentParentType;
  parentInfo?: {id: string; type: CommentParentType};
};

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
  wexaDeleteComment: {params: {commentId: string; parentInfo?: ParentInfo}; answer: Unread};
  /** Direct children; an empty page ends the list. */
  wexaFetchCommentsByParent: {
    params: Paging & {parentInfo: ParentInfo; pageSize?: number; isSubCommentList?: boolean};
    /** `groupMembers`: on a group's board, of those writers who are members. */
    answer: {comments: RawComment[]; userList: UserWithDetail[]; groupMembers?: RawGroupMember[]};
  };
  /** The oldest replies of each, with an entry for every parent asked. */
  wexaBatchedFetchSubComments: {
    params: {parentInfoList: ParentInfo[]; subCommentCount: number};
    answer: {dataList: {parentInfo: {id: string}; subComments: RawComment[]}[]; userList: RawUser[]};
  };
}
