import {List, Map, Record, Set} from 'immutable';
import type {CommentRecordData} from '@/packages/common/contract/comments';
import type {Mention, RawComment} from '@/packages/common/contract/feedShapes';
import {type PartialResponse, props, recordFrom} from '@/packages/common/fields';
import type {Plain} from '@/packages/common/plain';
import {count, flag, id, ids, text, time} from '@/packages/common/schemas';
import {mentions} from './feed/fields';

export type MentionedUser = Mention;

const CommentProps = props({
  id,
  text,
  abstract: text,
  /** The id of the user to whom this comment replies. */
  replyTo: id,
  /**
   * The id of the object that was commented on. `parentType` is "feed", "review", "comment", "group", "user",
   * "dailyReport" or "status".
   */
  parent: id,
  parentType: text,
  creatorId: id,
  createdAt: time,
  likeFlag: flag,
  likeCount: count,
  likeUsers: ids,
  commentCount: count,
  atUsers: mentions,
});

export type CommentFields = typeof CommentProps;

export type PlainComment = Plain<CommentFields>;

export class Comment extends Record(CommentProps, 'CommentRecord') {
  /** Accepts both forms of a response: author and parent as pointers, or as plain ids. */
  static fromCloudFuncResult(comment: PartialResponse<RawComment | CommentRecordData> | Comment): Comment {
    if (comment instanceof Comment) return comment;
    return recordFrom(Comment, comment, CommentProps, {objectId: 'id', creator: 'creatorId'});
  }
}

/** The comments on an object, or the replies to a comment. `totalCnt` is their number at the backend. */
export class CommentInfos extends Record({commentIds: List<string>(), totalCnt: 0}, 'CommentInfos') {}

const CommentStateProps = {
  commentById: Map<string, Comment>(),
  /** The ids of the comments on an article, a review or another object, by the id of that object. */
  commentIdsByParentId: Map<string, List<string>>(),
  /** Like `commentIdsByParentId`, for lists that show each comment with its replies. */
  commentInfosByParentId: Map<string, CommentInfos>(),
  /** The ids of the comments whose first replies are being fetched. */
  idsAwaitingReplies: Set<string>(),
};

export class CommentState extends Record(CommentStateProps, 'CommentStateRecord') {}
