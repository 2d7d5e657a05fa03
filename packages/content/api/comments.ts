import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {CommentRecordData, SingleComment, SingleReview} from '@/packages/common/contract/comments';
import type {RawComment, RawFeed} from '@/packages/common/contract/feedShapes';
import type {RawGroup} from '@/packages/common/contract/groupShapes';
import {getIdArray} from '@/packages/common/objectIds';
import {
  count,
  id,
  number,
  parse,
  parseRequired,
  rowsOf,
  text,
  textOrEmpty,
  withDefault,
} from '@/packages/common/schemas';
import {Comment} from '../model/records/comment';
import {Article} from '../model/records/feed/Article';
import {Feed} from '../model/records/feed/Feed';
import {Review} from '../model/records/feed/Review';
import {Group} from '../model/records/group/Group';
import {GroupMember} from '../model/records/group/GroupMember';

/** Comments without an author are left out. */
const commentsOf = (comments: readonly RawComment[] | undefined) =>
  rowsOf(comments)
    .filter(({creator}) => creator)
    .map(Comment.fromCloudFuncResult);

export const postComment = createCloudCall('wexaPostComment', ({comment, point}) => ({
  comment: Comment.fromCloudFuncResult(comment),
  point: parse(count, point),
}));

export const deleteComment = createCloudCall('wexaDeleteComment');

export const fetchCommentsByParent = createCacheableCall('wexaFetchCommentsByParent');

type UnderParent = Pick<ParamsOf<'wexaFetchCommentsByParent'>, 'parentInfo'>;

export function parseIncomingCommentsByParent(
  {comments: given, userList = [], groupMembers}: AnswerOf<'wexaFetchCommentsByParent'>,
  {parentInfo}: UnderParent,
) {
  const comments = commentsOf(given);
  return {
    comments,
    userList: userList.filter(Boolean).map(user => ({user, detail: user.detail})),
    parentChildsPairs: [{key: parentInfo.id, value: getIdArray(comments)}],
    ...(groupMembers && {groupMembers: rowsOf(groupMembers).map(GroupMember.fromCloudFuncResult)}),
  };
}

export const batchedFetchSubComments = createCloudCall('wexaBatchedFetchSubComments', ({dataList, userList}) => {
  const threads = rowsOf(dataList).map(({parentInfo, subComments}) => ({
    key: parse(textOrEmpty, parentInfo?.id),
    replies: commentsOf(subComments),
  }));
  return {
    comments: threads.flatMap(({replies}) => replies),
    parentChildsPairs: threads.map(({key, replies}) => ({key, value: getIdArray(replies)})),
    userList,
  };
});

/** Leaves out fields that only other cloud functions return, so that the stored values stay. */
function groupInfo(group: RawGroup) {
  const {
    abstFeeds: _feeds,
    groupNotices: _notices,
    statData: _statistics,
    adminCnt: _admins,
    classSiteCnt: _classes,
    ...fields
  } = Group.parseGroupPureObject(group);
  return fields;
}

export const fetchCommentParentDetailInfo = createCloudCall(
  'wexaFetchCommentParentDetailInfo',
  (answer, {parentInfo: {type}}) => ({
    ...(type === 'feed' && {feed: Feed.fromCloudFuncResult(answer as RawFeed)}),
    ...(type === 'group' && {group: groupInfo(answer as RawGroup)}),
  }),
);

export const fetchFeedComments = createCacheableCall('wexaFetchFeedComments');

/** First-level comments without an author are left out with their replies. */
export function parseIncomingFeedComments(
  {datas, userList}: AnswerOf<'wexaFetchFeedComments'>,
  {feedId}: {feedId: string},
) {
  const threads = rowsOf(datas).flatMap(({comment, comments}) =>
    commentsOf([comment]).map(first => ({first, replies: commentsOf(comments)})),
  );
  return {
    comments: threads.flatMap(({first, replies}) => [first, ...replies]),
    parentChildsPairs: [
      ...threads.map(({first, replies}) => ({key: first.id!, value: getIdArray(replies)})),
      {key: feedId, value: threads.map(({first}) => first.id!)},
    ],
    userList,
  };
}

/** The commented article or group; undefined for other types. */
function parentOf(type: string | undefined, parent: SingleReview['parent'] | undefined) {
  if (type === 'feed') return Feed.parseFeedPureObj(parent as RawFeed);
  return type === 'group' ? Group.parseGroupPureObject(parent as RawGroup) : undefined;
}

function itemOf(type: 'comment' | 'review', answer: Partial<SingleComment & SingleReview>) {
  if (type === 'comment') return {dataType: type, data: Comment.fromCloudFuncResult(answer)};
  const article = answer.article && Article.fromCloudFuncResult(answer.article);
  return {dataType: type, data: Review.fromCloudFuncResult(answer as object), ...(article && {article})};
}

export const fetchCommentOrReviewById = createCloudCall('wexaFetchCommentOrReviewById', (answer, {type}) => {
  const {parent, creator, ...item}: Partial<SingleReview> = answer as SingleReview;
  const active = parse(withDefault(number, 1), item.active);
  // a deleted comment or review may come without an id
  if (active !== 0) parseRequired(id, item);
  const parentType = parse(text, item.parentType);
  return {
    parentType,
    parent: parentOf(type === 'review' ? 'feed' : parentType, parent),
    ...itemOf(type, answer as object),
    userList: creator ? [{user: creator}] : [],
    active,
  };
});

export const fetchMixedCommentsByParent = createCacheableCall('wexaFetchMixedCommentsByParent');

const recordsOf = (comments: readonly CommentRecordData[] | undefined) =>
  rowsOf(comments).map(Comment.fromCloudFuncResult);

/** `subCommentsObj` has the first replies to each comment, by the comment's id. */
export function parseIncomingMixedComments(answer: AnswerOf<'wexaFetchMixedCommentsByParent'>) {
  const {subCommentsObj, userList, totalCnt} = answer;
  const comments = recordsOf(answer.comments);
  const threads = getIdArray(comments).flatMap(id => {
    const held = subCommentsObj?.[id];
    return held ? [{id, datas: recordsOf(held.datas ?? []), totalCnt: parse(count, held.totalCnt)}] : [];
  });
  return {
    comments,
    subComments: threads.flatMap(({datas}) => datas),
    subCommentsObj: Object.fromEntries(threads.map(({id, ...thread}) => [id, thread])),
    userList,
    totalCnt: parse(count, totalCnt),
  };
}

export const fetchSubComments = createCacheableCall('wexaFetchSubComments', ({comments, userList, totalCnt}) => ({
  comments: recordsOf(comments),
  userList,
  totalCnt: parse(count, totalCnt),
}));
