import {action, batchActions, type PlainAction, type Thunk} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {invokeSuccessCallback} from '@/packages/common/callbacks';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import {getAddUserListActions} from '@/packages/user/actions/users';
import {activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/comments';
import type {GroupUpdate} from '../model/actionTypes/group';
import type {FeedUpdate} from '../model/records/feed/FeedState';
import {getPagingMode} from '../model/utils/contentUtils';
import {addUsers} from './support';

interface WithReplies {
  /** The number of replies to fetch with each comment. */
  subCommentCount?: number;
}

type ListParams = ParamsOf<'wexaFetchCommentsByParent'> & WithReplies;

const FIRST_REPLIES = 3;
const ALL_REPLIES = 1000;

/** Fetches a page of direct comments on a parent, and then the first replies to each of them. */
export const fetchCommentsByParent = asyncAction(
  'fetchCommentsByParent',
  {reportsBy: 'ownCallbacks', log: '获取评论失败：'},
  async ({dispatch, readCached, params}: ActionContext<ListParams>) => {
    const {subCommentCount: _count, ...asked} = params;
    const answer = await readCached(api.fetchCommentsByParent, asked);
    const parsed = api.parseIncomingCommentsByParent(answer, params);
    const {comments, groupMembers: members} = parsed;
    if (members) dispatch(action('ADD_GROUP_MEMBERS', {groupInfos: [{groupId: params.parentInfo.id, members}]}));
    dispatch(onCommentsByParent(parsed, params));
    invokeSuccessCallback(params);
    return {length: comments.length};
  },
);

type CommentPage = ReturnType<typeof api.parseIncomingCommentsByParent>;

export const onCommentsByParent =
  ({userList, comments, parentChildsPairs}: CommentPage, params: ActionParams<ListParams>): Thunk<void> =>
  dispatch => {
    const {page, platform, isSubCommentList, subCommentCount} = params;
    const pairs = {parentChildsPairs, pagingMode: getPagingMode(params)};
    dispatch(
      batchActions([
        ...getAddUserListActions({userList}),
        action('ADD_COMMENTS', {comments}),
        page === 0 ? action('SET_PARENT_CHILDS_PAIRS', pairs) : action('UPDATE_PARENT_CHILDS_PAIRS', pairs),
      ]),
    );
    if (isSubCommentList) return;
    dispatch(
      batchedFetchSubComments({
        parentInfoList: comments.map(({id}) => ({type: 'comment', id: id!})),
        subCommentCount: subCommentCount || (platform === 'web' ? ALL_REPLIES : FIRST_REPLIES),
        platform,
      }),
    );
  };

/** Fetches up to `subCommentCount` replies to each comment, oldest first. */
export const batchedFetchSubComments = asyncAction(
  'batchedFetchSubComments',
  {reportsBy: 'valueOrOnFailed', log: '批量获取子评论失败：'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaBatchedFetchSubComments'>>) => {
    const commentIds = params.parentInfoList.map(({id}) => id);
    dispatch(action('SET_AWAITING_REPLIES', {commentIds, isAwaiting: true}));
    try {
      const {userList, comments, parentChildsPairs} = await read(api.batchedFetchSubComments, params);
      dispatch(
        batchActions([
          ...addUsers(userList),
          action('ADD_COMMENTS', {comments}),
          action('SET_PARENT_CHILDS_PAIRS', {parentChildsPairs}),
        ]),
      );
    } finally {
      dispatch(action('SET_AWAITING_REPLIES', {commentIds, isAwaiting: false}));
    }
  },
);

export const fetchCommentParentDetailInfo = asyncAction(
  'fetchCommentParentDetailInfo',
  {reportsBy: 'valueOrOnFailed', log: '获取评论parent信息错误'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchCommentParentDetailInfo'>>) => {
    const {feed, group} = await read(api.fetchCommentParentDetailInfo, params);
    if (feed) dispatch(action('ADD_FEED_INFOS', {feedList: [feed]}));
    if (group) dispatch(action('UPDATE_GROUP_INFO', {groupInfo: group}));
  },
);

export const fetchFeedComments = asyncAction(
  'fetchFeedComments',
  {reportsBy: 'callbacks', log: '拉取文章评论失败：'},
  async ({dispatch, readCached, state, params}: ActionContext<ParamsOf<'wexaFetchFeedComments'>>) => {
    const answer = await readCached(api.fetchFeedComments, {...params, activeUser: activeUserId(state)});
    const {userList, comments, parentChildsPairs} = api.parseIncomingFeedComments(answer, params);
    dispatch(
      batchActions([
        ...addUsers(userList),
        action('ADD_COMMENTS', {comments}),
        action('UPDATE_PARENT_CHILDS_PAIRS', {parentChildsPairs}),
      ]),
    );
  },
);

type Single = Awaited<ReturnType<typeof api.fetchCommentOrReviewById>>;

function parentActions({dataType, parentType, parent}: Single): PlainAction[] {
  if (!parent?.id) return [];
  const isFeed = dataType === 'review' || parentType === 'feed';
  return isFeed
    ? [action('ADD_FEED_INFOS', {feedList: [parent as FeedUpdate]})]
    : [action('ADD_GROUP_INFOS', {groupInfos: [parent as GroupUpdate]})];
}

function itemActions(single: Single, feedId = single.parent?.id): PlainAction[] {
  const {active, data} = single;
  if (!data.id) return [];
  if (single.dataType === 'comment') return [action('ADD_COMMENTS', {comments: [single.data]})];
  const {article} = single;
  const reviews = [{review: single.data}];
  return [
    // a deleted review must not be added to its article again
    ...(active && feedId ? [action('ADD_FEED_REVIEWS', {feedId, reviews, isSingle: true})] : []),
    ...(article ? [action('ADD_FEED_ARTICLE_BY_ID', {article})] : []),
  ];
}

interface SingleParams extends Partial<ParamsOf<'wexaFetchCommentOrReviewById'>> {
  id: string;
  /** The reviewed feed. The default is the parent in the response. */
  feedId?: string;
  parentId?: string;
  parentType?: string;
}

/** Fetches one comment or review with its parent. `active` is 0 if it was deleted. */
export const fetchCommentOrReviewById = asyncAction(
  'fetchCommentOrReviewById',
  {reportsBy: 'ownCallbacks', log: '拉取评论或点评失败：'},
  async ({dispatch, read, params}: ActionContext<SingleParams>) => {
    const {id, type = 'comment', feedId} = params;
    const single = await read(api.fetchCommentOrReviewById, {id, type});
    const actions = [...parentActions(single), ...itemActions(single, feedId), ...addUsers([single.userList[0]?.user])];
    if (actions.length) dispatch(batchActions(actions));
    invokeSuccessCallback(params);
    return single;
  },
);

type MixedParams = ParamsOf<'wexaFetchMixedCommentsByParent'>;

/** Fetches comments with their replies and totals, for the lists of the website and the mini program. */
export const fetchMixedCommentsByParent = asyncAction(
  'fetchMixedCommentsByParent',
  {reportsBy: 'callbacksAndRejection', log: '获取评论失败：'},
  async ({dispatch, readCached, params}: ActionContext<MixedParams>) => {
    const answer = await readCached(api.fetchMixedCommentsByParent, params);
    dispatch(onMixedCommentsByParent(answer, params));
    return {length: answer.comments.length, totalCnt: answer.totalCnt};
  },
);

export const onMixedCommentsByParent = (
  answer: AnswerOf<'wexaFetchMixedCommentsByParent'>,
  {parentInfo, pagingMode}: ActionParams<MixedParams>,
) => {
  const {userList, comments, subComments, subCommentsObj, totalCnt} = api.parseIncomingMixedComments(answer);
  return batchActions([
    ...addUsers(userList),
    action('ADD_COMMENTS', {comments: [...comments, ...subComments]}),
    action('SET_PARENT_MIXED_COMMENTS', {parentInfo, comments, subCommentsObj, totalCnt, pagingMode}),
  ]);
};

/** Fetches all replies to one comment of a list from `fetchMixedCommentsByParent`. */
export const fetchSubComments = asyncAction(
  'fetchSubComments',
  {reportsBy: 'callbacksAndRejection', log: '获取二级评论失败：'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchSubComments'>>) => {
    const {userList, comments, totalCnt} = await read(api.fetchSubComments, params);
    const parentInfo = {id: params.commentId, type: 'comment'};
    dispatch(
      batchActions([
        ...addUsers(userList),
        action('ADD_COMMENTS', {comments}),
        action('SET_PARENT_MIXED_COMMENTS', {parentInfo, comments, totalCnt, pagingMode: 'pageLoad'}),
      ]),
    );
    return {length: comments.length, totalCnt};
  },
);
