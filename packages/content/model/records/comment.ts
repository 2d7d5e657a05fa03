import {List, Map, Record} from 'immutable';
import type {CommentRecordForm} from '@/packages/common/contract/comments';
import type {At, RawComment} from '@/packages/common/contract/feedShapes';
import {type Incoming, props, recordFrom} from '@/packages/common/fields';
import {count, flag, id, ids, text, time} from '@/packages/common/kinds';
import type {Plain} from '@/packages/common/plain';
import {mentions} from './feed/fields';

export type MentionedUser = At;

const CommentProps = props({
  id,
  text,
  abstract: text,
  /** The user that a reply answers. */
  replyTo: id,
  /** What is commented on: an object's id, and its kind ("feed", "review", "comment", "group", "dailyReport", "status"). */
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

/** A comment as views get it. */
export type PlainComment = Plain<CommentFields>;

export class Comment extends Record(CommentProps, 'CommentRecord') {
  /** Comments come with pointers to their author and parent, or in record form with plain ids. */
  static fromCloudFuncResult(comment: Incoming<RawComment | CommentRecordForm> | Comment): Comment {
    if (comment instanceof Comment) return comment;
    return recordFrom(Comment, comment, CommentProps, {objectId: 'id', creator: 'creatorId'});
  }
}

/** First-level comments of a parent, or the replies of one of them, and how many the backend counts. */
export class CommentInfos extends Record({commentIds: List<string>(), totalCnt: 0}, 'CommentInfos') {}

const CommentStateProps = {
  commentById: Map<string, Comment>(),
  /** Comments directly under a parent. */
  commentIdsByParentId: Map<string, List<string>>(),
  commentInfosByParentId: Map<string, CommentInfos>(),
};

export class CommentState extends Record(CommentStateProps, 'CommentStateRecord') {}
