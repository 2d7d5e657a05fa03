import {List} from 'immutable';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {activeUserId, userInfoById} from '@/packages/user/selectors/session';
import {timeOf as millisecondsOf} from '@/packages/user/times';
import {Comment, CommentInfos, type MentionedUser, type PlainComment} from '../records/comment';
import {remembered} from '../utils/remembered';
import {authorOf} from './author';

export const COMMENT_REDUCER_KEY = 'comment';
export const USER_REDUCER_KEY = 'user';

const NO_COMMENT = new Comment();
const NO_IDS = List<string>();
const NO_INFOS = new CommentInfos();
const REPLIES_SHOWN = 3;

export const commentById = (state: RootState, id: string | undefined): Comment =>
  (id && state[COMMENT_REDUCER_KEY]?.commentById.get(id)) || NO_COMMENT;

const childIds = (state: RootState, parentId: string | undefined): List<string> =>
  (parentId && state[COMMENT_REDUCER_KEY]?.commentIdsByParentId.get(parentId)) || NO_IDS;

export const commentIdsByParentId = (state: RootState, parentId: string | undefined): readonly string[] =>
  plain(childIds(state, parentId));

const timeOf = (comment: Comment) => millisecondsOf(comment.createdAt) || 0;

/** Newest first, or oldest first. */
export function getSortedCommentIds(state: RootState, ids: readonly string[], ascending = false): string[] {
  const times = new Map(ids.map(id => [id, timeOf(commentById(state, id))]));
  const order = ascending ? 1 : -1;
  return [...ids].sort((one, other) => order * (times.get(one)! - times.get(other)!));
}

/** Answers that name who likes a comment don't say whether the active user does. */
const isLiked = (state: RootState, {likeFlag, likeUsers}: Comment) => {
  const viewerId = activeUserId(state);
  return likeFlag || (viewerId !== undefined && likeUsers.includes(viewerId));
};

const baseInfos = remembered<ReturnType<typeof buildBaseInfo>>();

function buildBaseInfo(state: RootState, comment: Comment) {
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
    createdAtTimestamp: timeOf(comment),
    ...authorOf(state, comment),
  };
}

export type CommentBaseInfo = ReturnType<typeof buildBaseInfo>;

export function commentBaseInfoById(state: RootState, id: string | undefined): CommentBaseInfo {
  const comment = commentById(state, id);
  return baseInfos(comment, [state[USER_REDUCER_KEY]], () => buildBaseInfo(state, comment));
}

const replyLists = remembered<CommentBaseInfo[]>();

/** The replies under a comment, oldest first; phones show the first of them. */
function repliesOf(state: RootState, id: string | undefined, platform?: string): CommentBaseInfo[] {
  const ids = childIds(state, id);
  return replyLists(ids, [state[COMMENT_REDUCER_KEY], state[USER_REDUCER_KEY], platform], () => {
    const sorted = getSortedCommentIds(state, plain(ids), true);
    return (platform === 'web' ? sorted : sorted.slice(0, REPLIES_SHOWN)).map(reply =>
      commentBaseInfoById(state, reply),
    );
  });
}

const details = remembered<ReturnType<typeof buildDetail>>();

function buildDetail(state: RootState, comment: Comment, platform?: string) {
  return {
    ...plain<PlainComment>(comment),
    content: comment.text,
    comments: repliesOf(state, comment.id, platform),
    moreCommentFlag: comment.commentCount > REPLIES_SHOWN,
    likeFlag: isLiked(state, comment),
    ...authorOf(state, comment),
  };
}

export type CommentDetail = ReturnType<typeof buildDetail>;

export function commentDetailById(state: RootState, id: string | undefined, platform?: string): CommentDetail {
  const comment = commentById(state, id);
  const from = [state[COMMENT_REDUCER_KEY], state[USER_REDUCER_KEY], platform];
  return details(comment, from, () => buildDetail(state, comment, platform));
}

/** When the count-th newest comment was written; now, when there is none. */
export function getMinCommentTime(state: RootState, parentId: string, count?: number): Date {
  const ids = getSortedCommentIds(state, commentIdsByParentId(state, parentId));
  const position = Math.min(Math.max(count || 1, 1), ids.length) - 1;
  return ids.length ? new Date(timeOf(commentById(state, ids[position]))) : new Date();
}

export interface MixedComment {
  comment: CommentBaseInfo;
  subComments: readonly CommentBaseInfo[];
  subCommentCount: number;
}

const infosOf = (state: RootState, parentId: string | undefined): CommentInfos =>
  (parentId && state[COMMENT_REDUCER_KEY]?.commentInfosByParentId.get(parentId)) || NO_INFOS;

const mixedLists = remembered<MixedComment[]>();
const mixedRows = remembered<MixedComment>();
const mixedReplies = remembered<CommentBaseInfo[]>();

/** The first-level comments of a parent, each with its replies. */
export function getMixedComments(state: RootState, parentId: string): readonly MixedComment[] {
  const from = [state[COMMENT_REDUCER_KEY], state[USER_REDUCER_KEY]];
  const {commentIds} = infosOf(state, parentId);
  return mixedLists(commentIds, from, () =>
    commentIds.toArray().map(id => {
      const {commentIds: replyIds, totalCnt} = infosOf(state, id);
      return mixedRows(commentById(state, id), [...from, id], () => ({
        comment: commentBaseInfoById(state, id),
        subComments: mixedReplies(replyIds, from, () =>
          replyIds.toArray().map(reply => commentBaseInfoById(state, reply)),
        ),
        subCommentCount: totalCnt,
      }));
    }),
  );
}

/** The user that a user detail belongs to. */
export const getDetailUserId = (state: RootState, detailId: string): string | undefined =>
  detailId ? state[USER_REDUCER_KEY]?.profiles.findLastKey(({userDetail}) => userDetail?.id === detailId) : undefined;
