import {List} from 'immutable';
import {timeOf} from '@/packages/common/dateFormat';
import {lookupSelector, memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {activeUserId, userInfoById} from '@/packages/user/selectors/session';
import {Comment, CommentInfos, type MentionedUser, type PlainComment} from '../records/comment';
import {commentAuthorFields} from './author';

export const COMMENT_REDUCER_KEY = 'comment';
export const USER_REDUCER_KEY = 'user';

const NO_COMMENT = new Comment();
const NO_IDS = List<string>();
const NO_INFOS = new CommentInfos();
const REPLIES_SHOWN = 3;

export const commentById = lookupSelector(
  (state, id?: string): Comment => (id && state[COMMENT_REDUCER_KEY]?.commentById.get(id)) || NO_COMMENT,
);

const childIds = lookupSelector(
  (state, parentId?: string): List<string> =>
    (parentId && state[COMMENT_REDUCER_KEY]?.commentIdsByParentId.get(parentId)) || NO_IDS,
);

export const commentIdsByParentId = (state: RootState, parentId: string | undefined): readonly string[] =>
  plain(childIds(state, parentId));

const writtenAt = (comment: Comment) => timeOf(comment.createdAt) || 0;

/** Sorts newest first, or oldest first with `ascending`. */
export function getSortedCommentIds(state: RootState, ids: readonly string[], ascending = false): string[] {
  const times = new Map(ids.map(id => [id, writtenAt(commentById(state, id))]));
  const order = ascending ? 1 : -1;
  return [...ids].sort((one, other) => order * (times.get(one)! - times.get(other)!));
}

/** Whether the current user likes a comment. Some responses contain only `likeUsers`, but no `likeFlag`. */
const isLiked = (state: RootState, {likeFlag, likeUsers}: Comment) => {
  const viewerId = activeUserId(state);
  return likeFlag || (viewerId !== undefined && likeUsers.includes(viewerId));
};

export const commentBaseInfoById = memoized((state, commentId?: string) => {
  const comment = commentById(state, commentId);
  const {id, text, abstract, replyTo, createdAt, parent, parentType, likeCount, atUsers} = comment;
  return {
    id,
    text,
    content: text,
    abstract,
    replyTo,
    replyToName: replyTo ? userInfoById(state, replyTo).nickname : undefined,
    createdAt,
    parentId: parent,
    parentType,
    likeFlag: isLiked(state, comment),
    likeCount,
    atUsers: plain<MentionedUser[]>(atUsers),
    createdAtTimestamp: writtenAt(comment),
    ...commentAuthorFields(state, comment),
  };
});

export type CommentBaseInfo = ReturnType<typeof commentBaseInfoById>;

/** The replies to a comment, oldest first. Apps show only the first ones, the website ("web") all. */
function repliesOf(state: RootState, id: string | undefined, platform?: string): CommentBaseInfo[] {
  const sorted = getSortedCommentIds(state, commentIdsByParentId(state, id), true);
  return (platform === 'web' ? sorted : sorted.slice(0, REPLIES_SHOWN)).map(reply => commentBaseInfoById(state, reply));
}

export const commentDetailById = memoized((state, id?: string, platform?: string) => {
  const comment = commentById(state, id);
  return {
    ...plain<PlainComment>(comment),
    content: comment.text,
    comments: repliesOf(state, comment.id, platform),
    moreCommentFlag: comment.commentCount > REPLIES_SHOWN,
    likeFlag: isLiked(state, comment),
    ...commentAuthorFields(state, comment),
  };
});

/**
 * The time of the `count`-th newest comment, or of the oldest if there are fewer. Without comments, the current time.
 */
export function getMinCommentTime(state: RootState, parentId: string, count?: number): Date {
  const ids = getSortedCommentIds(state, commentIdsByParentId(state, parentId));
  const position = Math.min(Math.max(count || 1, 1), ids.length) - 1;
  return ids.length ? new Date(writtenAt(commentById(state, ids[position]))) : new Date();
}

/** A comment with its replies. */
export interface MixedComment {
  comment: CommentBaseInfo;
  subComments: readonly CommentBaseInfo[];
  subCommentCount: number;
}

const infosOf = (state: RootState, parentId: string | undefined): CommentInfos =>
  (parentId && state[COMMENT_REDUCER_KEY]?.commentInfosByParentId.get(parentId)) || NO_INFOS;

const mixedComment = memoized((state, id: string): MixedComment => {
  const {commentIds, totalCnt} = infosOf(state, id);
  return {
    comment: commentBaseInfoById(state, id),
    subComments: commentIds.toArray().map(reply => commentBaseInfoById(state, reply)),
    subCommentCount: totalCnt,
  };
});

/** The comments on an object, each with its replies. */
export const getMixedComments = memoized((state, parentId: string): readonly MixedComment[] =>
  infosOf(state, parentId)
    .commentIds.toArray()
    .map(id => mixedComment(state, id)),
);

/** The id of the user whose `userDetail` has this id. */
export const getDetailUserId = (state: RootState, detailId: string): string | undefined =>
  detailId ? state[USER_REDUCER_KEY]?.profiles.findLastKey(({userDetail}) => userDetail?.id === detailId) : undefined;
