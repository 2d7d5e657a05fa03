import {List, Map, Record} from 'immutable';
import {getObjectId} from '@/packages/common/objectIds';
import type {PlainForm} from '../utils/plainForm';
import {fieldsOf, idList} from './feed/fields';

export interface MentionedUser {
  id: string;
  nickname: string;
}

const CommentProps = {
  id: undefined as string | undefined,
  text: undefined as string | undefined,
  abstract: undefined as string | undefined,
  /** The user that a reply answers. */
  replyTo: undefined as string | undefined,
  /** What is commented on: an object's id, and its kind ("feed", "review", "comment", "group", "dailyReport", "status"). */
  parent: undefined as string | undefined,
  parentType: undefined as string | undefined,
  creatorId: undefined as string | undefined,
  createdAt: undefined as string | undefined,
  likeFlag: false,
  likeCount: 0,
  likeUsers: List<string>(),
  commentCount: 0,
  atUsers: List<MentionedUser>(),
};

export type CommentFields = typeof CommentProps;

/** A comment as views get it. */
export type PlainComment = PlainForm<CommentFields>;

const idOf = (value: unknown): string | undefined => {
  const id = getObjectId(value);
  return typeof id === 'string' ? id : undefined;
};

export class Comment extends Record(CommentProps, 'CommentRecord') {
  /** Comments come with pointers to their author and parent, or in record form with plain ids. */
  static fromCloudFuncResult(comment: any): Comment {
    if (comment instanceof Comment) return comment;
    return new Comment({
      ...fieldsOf(comment, CommentProps),
      id: comment?.objectId || comment?.id,
      replyTo: idOf(comment?.replyTo),
      parent: idOf(comment?.parent),
      creatorId: idOf(comment?.creator) ?? comment?.creatorId,
      likeUsers: idList(comment?.likeUsers),
    });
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
