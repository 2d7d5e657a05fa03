import {action, batchActions, type PlainAction} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {FeedRecordData} from '@/packages/common/contract/feedShapes';
import type {RawUser} from '@/packages/common/contract/shapes';
import type {GroupRecordData} from '@/packages/common/contract/timelines';
import {anything, parseRequired, rowsOf} from '@/packages/common/schemas';
import {deleteOnce} from '@/packages/common/sendOnce';
import {activeUserId} from '@/packages/user/selectors/session';
import {deleteComment} from '../api/comments';
import * as api from '../api/timelines';
import {commentById} from '../model/comment/selectors';
import {feedById} from '../model/feed/lookups';
import {Comment} from '../model/records/comment';
import {Feed} from '../model/records/feed/Feed';
import {Group} from '../model/records/group/Group';
import {oldestTimelineEntry, timelineById} from '../model/timeline/selectors';
import {postCommentOnce} from './idempotentPosts';
import {addUsers} from './support';

interface References {
  userList?: (RawUser | undefined)[];
  feedList?: (FeedRecordData | undefined)[];
}

/** Stores the users and articles to which timeline entries refer. */
const addReferenced = ({userList, feedList = []}: References): PlainAction[] => [
  ...addUsers(userList),
  action('ADD_FEEDLIST_DATAS', {feeds: feedList.filter(Boolean).map(Feed.parseFeedPureObj)}),
];

const addGroups = (groups: (GroupRecordData | undefined)[] = []): PlainAction[] => {
  const groupInfos = groups.filter(Boolean).map(Group.parseGroupPureObject);
  return groupInfos.length ? [action('ADD_GROUP_BASIC_INFOS', {groupInfos})] : [];
};

/**
 * Fetches the newest page of the timeline (`operType` "pull"), which replaces the list, or else the next page.
 * `keepsOlder` keeps the older stored entries if the newest page overlaps with them.
 */
export const fetchUserTimelineDatas = asyncAction(
  'fetchUserTimelineDatas',
  {reportsBy: 'callbacksAndRejection', log: '拉取timeline数据失败：'},
  async (work: ActionContext<ParamsOf<'wexaFetchUserTimelineDatas'> & {keepsOlder?: boolean}>) => {
    const {dispatch, read, getState, params} = work;
    const userId = activeUserId(getState()) ?? '';
    const {operType, messageId, keepsOlder, ...others} = params;
    const {filterType} = params;
    const lastStored = () => oldestTimelineEntry(getState(), userId, filterType)?.messageId;

    async function ask(): Promise<AnswerOf<'wexaFetchUserTimelineDatas'>> {
      const last = lastStored();
      const next = last === undefined ? messageId : last - 1;
      const asked = {...others, operType, ...(operType !== 'pull' && next !== undefined && {messageId: next})};
      const answer = await read(api.fetchUserTimelineDatas, asked);
      // if the list was refreshed during the request, this page may not follow the last entry any more, and is
      // requested again
      const isNext = operType === 'pull' || lastStored() === last || activeUserId(getState()) !== userId;
      return isNext ? answer : ask();
    }
    const {datas: given, groupList, ...named} = await ask();
    const datas = rowsOf(given);
    dispatch(
      batchActions([
        ...addReferenced(named),
        action('ADD_USER_TIMELINE_DATAS', {userId, datas, operType, filterType, keepsOlder}),
        ...addGroups(groupList),
      ]),
    );
    return {length: datas.length};
  },
);

/** Fetches what a user has published and forwarded. The default is the active user. */
export const fetchUserPersonalTimelineDatas = asyncAction(
  'fetchUserPersonalTimelineDatas',
  {reportsBy: 'callbacksAndRejection', log: '拉取personal timeline数据失败：'},
  async ({dispatch, read, state, params}: ActionContext<{userId?: string}>) => {
    const userId = params.userId || activeUserId(state) || '';
    const answer = await read(api.fetchUserPersonalTimelineDatas, {...params, userId});
    const {datas: given, groupList, totalCnt, ...named} = answer;
    const datas = rowsOf(given);
    dispatch(
      batchActions([
        ...addReferenced(named),
        action('ADD_USER_PERSONAL_TIMELINE_DATAS', {userId, datas, pagingMode: params.pagingMode}),
        ...addGroups(groupList),
      ]),
    );
    return {length: datas.length, totalCnt};
  },
);

type OfEntry = ParamsOf<'wexaFetchTimelineDetail'>;

/** Fetches one timeline entry. If it was deleted, the result has a code other than 0. */
export const fetchTimelineDetail = asyncAction(
  'fetchTimelineDetail',
  {reportsBy: 'callbacksAndRejection', log: '拉取timeline detail数据失败：'},
  async ({dispatch, read, params}: ActionContext<OfEntry>) => {
    const {code, message, data} = await read(api.fetchTimelineDetail, params);
    if (data || !code) {
      const {status, feed, feedCreator, source, group} = parseRequired(anything, data);
      dispatch(
        batchActions([
          ...addReferenced({userList: [source, feedCreator], feedList: [feed]}),
          action('ADD_TIMELINE_DETAIL', {status}),
          ...addGroups([group]),
        ]),
      );
    }
    return {code, message};
  },
);

/** Likes one timeline entry. */
export const likeTimeline = asyncAction(
  'likeTimeline',
  {reportsBy: 'callbacksAndRejection', log: 'like timeline失败：', singleFlight: true},
  async ({dispatch, state, params}: ActionContext<ParamsOf<'wexaLikeTimeline'>>) => {
    const answer = await api.likeTimeline(params);
    dispatch(withCacheClear(action('LIKE_TIMELINE_SUCCESS', {statusId: params.statusId, userId: activeUserId(state)})));
    return answer;
  },
);

export const unlikeTimeline = asyncAction(
  'unlikeTimeline',
  {reportsBy: 'callbacksAndRejection', log: 'unlike timeline失败：', singleFlight: true},
  async ({dispatch, state, params}: ActionContext<ParamsOf<'wexaUnlikeTimeline'>>) => {
    const answer = await api.unlikeTimeline(params);
    dispatch(
      withCacheClear(action('UNLIKE_TIMELINE_SUCCESS', {statusId: params.statusId, userId: activeUserId(state)})),
    );
    return answer;
  },
);

export const postTimelineComment = asyncAction(
  'postTimelineComment',
  {reportsBy: 'callbacksAndRejection', log: 'postTimelineComment失败：', singleFlight: true},
  async (work: ActionContext<ParamsOf<'wexaPostComment'>>) => {
    const {dispatch, state, params} = work;
    const posted = await postCommentOnce(work, params);
    const {id: commentId = ''} = posted.comment;
    const added = {commentId, statusId: params.parentInfo.id, userId: activeUserId(state)};
    dispatch(
      withCacheClear(
        action('ADD_COMMENTS', {comments: [posted.comment]}),
        action('POST_TIMELINE_COMMENT_SUCCESS', added),
      ),
    );
    return posted;
  },
);

/** Whether a deletion was refused: the backend may also report a refusal by a code in the response. */
const isRefused = (answer: {code?: number} | undefined) => Boolean(answer?.code);

/** Deletes a comment. Another user's comment stays in the list until the list is fetched again. */
export const deleteTimelineComment = asyncAction(
  'deleteTimelineComment',
  {reportsBy: 'callbacksAndRejection', log: 'deleteTimelineComment失败：', singleFlight: true},
  async ({dispatch, state, params}: ActionContext<ParamsOf<'wexaDeleteComment'>>) => {
    const {commentId, parentInfo} = params;
    const userId = activeUserId(state);
    const answer = await deleteOnce(deleteComment(params));
    if (isRefused(answer)) return answer;
    const isOwn = parentInfo && commentById(state, commentId).creatorId === userId;
    const removed = {commentId, statusId: parentInfo?.id ?? '', userId};
    dispatch(withCacheClear(...(isOwn ? [action('DELETE_TIMELINE_COMMENT_SUCCESS', removed)] : [])));
    return answer;
  },
);

export const fetchTimelineComments = asyncAction(
  'fetchTimelineComments',
  {reportsBy: 'callbacksAndRejection', log: 'fetchTimelineComments失败：'},
  async ({dispatch, read, params}: ActionContext<OfEntry>) => {
    const {statusId, pagingMode} = params;
    const {comments: given, userList, totalCnt} = await read(api.fetchTimelineComments, params);
    const comments = rowsOf<object>(given).map(Comment.fromCloudFuncResult);
    dispatch(batchActions([...addUsers(userList), action('ADD_COMMENTS', {comments, statusId, pagingMode})]));
    return {length: comments.length, totalCnt};
  },
);

export const fetchFeedRepostRecords = asyncAction(
  'fetchFeedRepostRecords',
  {reportsBy: 'callbacksAndRejection'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchFeedRepostRecords'>>) => {
    const {feedId, pagingMode} = params;
    const {datas: given, userList, groupList, totalCnt} = await read(api.fetchFeedRepostRecords, params);
    const datas = rowsOf(given);
    dispatch(
      batchActions([
        ...addUsers(userList),
        action('ADD_FEED_REPOST_RECORDS', {feedId, datas, pagingMode}),
        ...addGroups(groupList),
      ]),
    );
    return {length: datas.length, totalCnt};
  },
);

/**
 * Deletes a timeline entry. This lowers the article's number of forwards, unless the entry announced its publication.
 */
export const deleteTimeline = asyncAction(
  'deleteTimeline',
  {reportsBy: 'callbacksAndRejection', log: 'deleteTimeline失败：', singleFlight: true},
  async ({dispatch, getState, state, params}: ActionContext<ParamsOf<'wexaDeleteTimeline'>>) => {
    const {statusId} = params;
    const {feedId, type} = timelineById(state, statusId);
    const answer = await deleteOnce(api.delelteTimeline(params));
    if (isRefused(answer)) return answer;
    const feed = feedById(getState(), feedId ?? '');
    const repostCount = Math.max(feed.repostCount - 1, 0);
    const isForward = feed.id && type !== 'postFeed';
    dispatch(
      withCacheClear(
        action('DELETE_TIMELINE_SUCCESS', {statusId, feedId, userId: activeUserId(state)}),
        ...(isForward ? [action('UPDATE_FEED_ATTRS_SUCCESS', {feedId: feed.id!, attrs: {repostCount}})] : []),
      ),
    );
    return answer;
  },
);
