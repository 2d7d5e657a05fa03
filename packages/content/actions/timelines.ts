import {action, batchActions, type PlainAction} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {FeedRecordForm} from '@/packages/common/contract/feedShapes';
import type {RawUser} from '@/packages/common/contract/shapes';
import type {GroupRecordForm} from '@/packages/common/contract/timelines';
import {anything, need, rowsOf} from '@/packages/common/kinds';
import {deleteOnce} from '@/packages/common/sayOnce';
import {activeUserId} from '@/packages/user/selectors/session';
import {deleteComment} from '../api/comments';
import * as api from '../api/timelines';
import {commentById} from '../model/comment/selectors';
import {feedById} from '../model/feed/lookups';
import {Comment} from '../model/records/comment';
import {Feed} from '../model/records/feed/Feed';
import {Group} from '../model/records/group/Group';
import {lastTimelineEntry, timelineById} from '../model/timeline/selectors';
import {addUsers} from './support';
import {postComment} from './wordsOnce';

interface Named {
  userList?: (RawUser | undefined)[];
  feedList?: (FeedRecordForm | undefined)[];
}

/** The people and articles that entries name. */
const addNamed = ({userList, feedList = []}: Named): PlainAction[] => [
  ...addUsers(userList),
  action('ADD_FEEDLIST_DATAS', {feeds: feedList.filter(Boolean).map(Feed.parseFeedPureObj)}),
];

const addGroups = (groups: (GroupRecordForm | undefined)[] = []): PlainAction[] => {
  const groupInfos = groups.filter(Boolean).map(Group.parseGroupPureObject);
  return groupInfos.length ? [action('ADD_GROUP_BASIC_INFOS', {groupInfos})] : [];
};

/**
 * "pull" begins anew; with `keepsOlder` what is held stays behind a first page that reaches it. The next page begins
 * below the last entry that is stored, also when that one isn't shown.
 */
export const fetchUserTimelineDatas = asyncAction(
  'fetchUserTimelineDatas',
  {tells: 'callbacksAndRejection', log: '拉取timeline数据失败：'},
  async (work: Work<ParamsOf<'wexaFetchUserTimelineDatas'> & {keepsOlder?: boolean}>) => {
    const {dispatch, read, getState, params} = work;
    const userId = activeUserId(getState()) ?? '';
    const {operType, messageId, keepsOlder, ...others} = params;
    const {filterType} = params;
    const lastHeld = () => lastTimelineEntry(getState(), userId, filterType)?.messageId;

    async function ask(): Promise<AnswerOf<'wexaFetchUserTimelineDatas'>> {
      const last = lastHeld();
      const next = last === undefined ? messageId : last - 1;
      const asked = {...others, operType, ...(operType !== 'pull' && next !== undefined && {messageId: next})};
      const answer = await read(api.fetchUserTimelineDatas, asked);
      // a list that was begun anew meanwhile goes on elsewhere
      const isNext = operType === 'pull' || lastHeld() === last || activeUserId(getState()) !== userId;
      return isNext ? answer : ask();
    }
    const {datas: given, groupList, ...named} = await ask();
    const datas = rowsOf(given);
    dispatch(
      batchActions([
        ...addNamed(named),
        action('ADD_USER_TIMELINE_DATAS', {userId, datas, operType, filterType, keepsOlder}),
        ...addGroups(groupList),
      ]),
    );
    return {length: datas.length};
  },
);

/** What somebody published and forwarded; without a user the active one. */
export const fetchUserPersonalTimelineDatas = asyncAction(
  'fetchUserPersonalTimelineDatas',
  {tells: 'callbacksAndRejection', log: '拉取personal timeline数据失败：'},
  async ({dispatch, read, state, params}: Work<{userId?: string}>) => {
    const userId = params.userId || activeUserId(state) || '';
    const answer = await read(api.fetchUserPersonalTimelineDatas, {...params, userId});
    const {datas: given, groupList, totalCnt, ...named} = answer;
    const datas = rowsOf(given);
    dispatch(
      batchActions([
        ...addNamed(named),
        action('ADD_USER_PERSONAL_TIMELINE_DATAS', {userId, datas, pagingMode: params.pagingMode}),
        ...addGroups(groupList),
      ]),
    );
    return {length: datas.length, totalCnt};
  },
);

type OfEntry = ParamsOf<'wexaFetchTimelineDetail'>;

/** One entry. Of one that is gone the answer's code tells. */
export const fetchTimelineDetail = asyncAction(
  'fetchTimelineDetail',
  {tells: 'callbacksAndRejection', log: '拉取timeline detail数据失败：'},
  async ({dispatch, read, params}: Work<OfEntry>) => {
    const {code, message, data} = await read(api.fetchTimelineDetail, params);
    if (data || !code) {
      const {status, feed, feedCreator, source, group} = need(anything, data);
      dispatch(
        batchActions([
          ...addNamed({userList: [source, feedCreator], feedList: [feed]}),
          action('ADD_TIMELINE_DETAIL', {status}),
          ...addGroups([group]),
        ]),
      );
    }
    return {code, message};
  },
);

export const likeTimeline = asyncAction(
  'likeTimeline',
  {tells: 'callbacksAndRejection', log: 'like timeline失败：', once: true},
  async ({dispatch, state, params}: Work<ParamsOf<'wexaLikeTimeline'>>) => {
    const answer = await api.likeTimeline(params);
    dispatch(changed(action('LIKE_TIMELINE_SUCCESS', {statusId: params.statusId, userId: activeUserId(state)})));
    return answer;
  },
);

export const unlikeTimeline = asyncAction(
  'unlikeTimeline',
  {tells: 'callbacksAndRejection', log: 'unlike timeline失败：', once: true},
  async ({dispatch, state, params}: Work<ParamsOf<'wexaUnlikeTimeline'>>) => {
    const answer = await api.unlikeTimeline(params);
    dispatch(changed(action('UNLIKE_TIMELINE_SUCCESS', {statusId: params.statusId, userId: activeUserId(state)})));
    return answer;
  },
);

export const postTimelineComment = asyncAction(
  'postTimelineComment',
  {tells: 'callbacksAndRejection', log: 'postTimelineComment失败：', once: true},
  async (work: Work<ParamsOf<'wexaPostComment'>>) => {
    const {dispatch, state, params} = work;
    const posted = await postComment(work, params);
    const {id: commentId = ''} = posted.comment;
    const added = {commentId, statusId: params.parentInfo.id, userId: activeUserId(state)};
    dispatch(
      changed(action('ADD_COMMENTS', {comments: [posted.comment]}), action('POST_TIMELINE_COMMENT_SUCCESS', added)),
    );
    return posted;
  },
);

/** A deletion can also be refused by the code of its answer. */
const isRefused = (answer: {code?: number} | undefined) => Boolean(answer?.code);

/** Somebody else's comment stays in the list until that is loaded again. */
export const deleteTimelineComment = asyncAction(
  'deleteTimelineComment',
  {tells: 'callbacksAndRejection', log: 'deleteTimelineComment失败：', once: true},
  async ({dispatch, state, params}: Work<ParamsOf<'wexaDeleteComment'>>) => {
    const {commentId, parentInfo} = params;
    const userId = activeUserId(state);
    const answer = await deleteOnce(deleteComment(params));
    if (isRefused(answer)) return answer;
    const isOwn = parentInfo && commentById(state, commentId).creatorId === userId;
    const removed = {commentId, statusId: parentInfo?.id ?? '', userId};
    dispatch(changed(...(isOwn ? [action('DELETE_TIMELINE_COMMENT_SUCCESS', removed)] : [])));
    return answer;
  },
);

export const fetchTimelineComments = asyncAction(
  'fetchTimelineComments',
  {tells: 'callbacksAndRejection', log: 'fetchTimelineComments失败：'},
  async ({dispatch, read, params}: Work<OfEntry>) => {
    const {statusId, pagingMode} = params;
    const {comments: given, userList, totalCnt} = await read(api.fetchTimelineComments, params);
    const comments = rowsOf<object>(given).map(Comment.fromCloudFuncResult);
    dispatch(batchActions([...addUsers(userList), action('ADD_COMMENTS', {comments, statusId, pagingMode})]));
    return {length: comments.length, totalCnt};
  },
);

/** Who forwarded an article. */
export const fetchFeedRepostRecords = asyncAction(
  'fetchFeedRepostRecords',
  {tells: 'callbacksAndRejection'},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaFetchFeedRepostRecords'>>) => {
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

/** The article has one forward less, unless the entry told of its publication. */
export const deleteTimeline = asyncAction(
  'deleteTimeline',
  {tells: 'callbacksAndRejection', log: 'deleteTimeline失败：', once: true},
  async ({dispatch, getState, state, params}: Work<ParamsOf<'wexaDeleteTimeline'>>) => {
    const {statusId} = params;
    const {feedId, type} = timelineById(state, statusId);
    const answer = await deleteOnce(api.delelteTimeline(params));
    if (isRefused(answer)) return answer;
    const feed = feedById(getState(), feedId ?? '');
    const repostCount = Math.max(feed.repostCount - 1, 0);
    const isForward = feed.id && type !== 'postFeed';
    dispatch(
      changed(
        action('DELETE_TIMELINE_SUCCESS', {statusId, feedId, userId: activeUserId(state)}),
        ...(isForward ? [action('UPDATE_FEED_ATTRS_SUCCESS', {feedId: feed.id!, attrs: {repostCount}})] : []),
      ),
    );
    return answer;
  },
);
