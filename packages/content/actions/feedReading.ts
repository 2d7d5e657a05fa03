import {action, batchActions, type PlainAction, type Thunk} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {Cache} from '@/packages/common/cache';
import {changed} from '@/packages/common/callbacks';
import type {AnswerOf} from '@/packages/common/contract';
import {isFeedGone, isForbidden} from '@/packages/common/contract/refusals';
import type {RootState} from '@/packages/common/state';
import {getAddUserListActions} from '@/packages/user/actions/users';
import {activeUserDetail, activeUserId} from '@/packages/user/selectors/session';
import * as api from '../api/feedReading';
import {articleById, feedById} from '../model/feed/lookups';
import {addUsers, updateActiveUserIntegral} from './support';

interface FeedParams {
  feedId: string;
  /** Called when the feed is gone. */
  noArtical?: () => void;
}

interface ContentParams extends FeedParams {
  commentCount?: number;
  loadCommentFlag?: boolean;
  loadReviewFlag?: boolean;
  loadContributeGroups?: boolean;
}

/** A feed that the backend no longer has, or no longer shows this reader, leaves the store too. */
function forgetGone(error: any, {dispatch, state, params}: Work<FeedParams>): boolean {
  const {feedId, noArtical} = params;
  const {creatorId} = feedById(state, feedId);
  const isGone = isFeedGone(error);
  // a session that has ended hides one's own
  const isHidden = isForbidden(error) && creatorId !== activeUserId(state);
  if (isGone) noArtical?.();
  if (isGone || isHidden) dispatch(changed(action('DELETE_FEEDS', {feedIds: [feedId], userId: creatorId})));
  return isGone;
}

const detailEnding = {log: '拉取文章详情失败：', onError: forgetGone};

/** Whether the store has learnt more of a feed since it took this kept answer. */
const isOld = (answer: object, state: RootState, feedId: string) =>
  Cache.wasTaken(answer) && Boolean(feedById(state, feedId).id);

/** Lists name the newest version, and don't bring its text. */
function lacksText(state: RootState, feedId: string): boolean {
  const {articleId} = feedById(state, feedId);
  return Boolean(articleId) && articleById(state, articleId).content === undefined;
}

async function loadText({dispatch, readCached, getState, params: {feedId}}: Work<FeedParams>) {
  const kept = await readCached(api.fetchFeedContentSimple, {feedId});
  const isKnown = isOld(kept, getState(), feedId);
  if (isKnown && !lacksText(getState(), feedId)) return;
  const answer = isKnown ? await readCached(api.fetchFeedContentSimple, {feedId, noCache: true}) : kept;
  Cache.noteTaken(answer);
  dispatch(action('ADD_FEED_DETAIL', {feedId, feedDetail: api.parseIncomingFeedContentSimple(answer)}));
}

/** The whole article; its reviews and the groups that hold it follow by themselves. */
export const fetchFeedContent = asyncAction(
  'fetchFeedContent',
  {tells: 'callbacksAndRejection', ...detailEnding},
  async (work: Work<ContentParams>) => {
    const {dispatch, read, readCached, getState, state, params} = work;
    const {feedId} = params;
    const {loadReviewFlag, loadContributeGroups, ...reading} = params;
    const asked = {...reading, activeUser: activeUserId(state)};
    const isNormal = feedById(state, feedId).active === 1;
    const answer = isNormal
      ? await readCached(api.fetchFeedContent, {...asked, requiredKeys: ['feedId']})
      : await read(api.fetchFeedContent, {...asked, noCache: true});
    const detail = api.parseIncomingFeedContent(answer);
    const {point, feed} = detail;
    if (!isOld(answer, getState(), feedId)) dispatch(onFetchFeedContentDatas(detail, params));
    // asking anew for the whole would count as one more reading
    else if (lacksText(getState(), feedId)) await loadText(work);
    Cache.noteTaken(answer);
    updateActiveUserIntegral(dispatch, state, point);
    // answers from before hold the old points; this one would bring its own again, and asking anew count as a reading
    if (point) {
      const instead = withoutPoint(answer, getState());
      // the store has it already
      Cache.noteTaken(instead);
      dispatch(Cache.forgetAnswers({answer, instead}));
    }

    const {onSuccess: _, ...rest} = reading;
    if (loadContributeGroups !== false) dispatch(fetchFeedContributeGroups({feedId}));
    if (loadReviewFlag !== false) dispatch(fetchFeedReviews(rest));
    return {point, feed};
  },
);

/** The same answer as it would be now. */
function withoutPoint(answer: AnswerOf<'wexaFetchFeedContent'>, state: RootState) {
  const {cumulativePoint, availablePoint} = activeUserDetail(state);
  const isOwn = answer.creator?.objectId === activeUserId(state);
  const creatorDetail = isOwn ? {...answer.creatorDetail, cumulativePoint, availablePoint} : answer.creatorDetail;
  return {...answer, creatorDetail, point: 0};
}

type Detail = ReturnType<typeof api.parseIncomingFeedContent>;

export const onFetchFeedContentDatas = (detail: Detail, {feedId}: {feedId: string}) =>
  batchActions([
    ...getAddUserListActions({userList: [{user: detail.creator, detail: detail.creatorDetail}]}),
    action('ADD_FEED_DETAIL', {feedId, feedDetail: detail}),
  ]);

/** The text alone, for a first look. */
export const fetchFeedContentSimple = asyncAction(
  'fetchFeedContentSimple',
  // the whole article follows, and tells `onSuccess`
  {tells: {onFailed: true, rejection: true}, ...detailEnding},
  loadText,
);

export const fetchFeedReviews = asyncAction(
  'fetchFeedReviews',
  {tells: 'callbacks', log: '拉取文章点评失败：'},
  async ({dispatch, readCached, params}: Work<{feedId: string; commentCount?: number}>) => {
    const answer = await readCached(api.fetchFeedReviews, {
      ...params,
      articleRequired: true,
      requiredKeys: ['feedId', 'articleRequired', 'commentCount'],
    });
    dispatch(onFetchFeedReviews(api.parseIncomingFeedReviews(answer), params));
  },
);

type Reviews = ReturnType<typeof api.parseIncomingFeedReviews>;

export const onFetchFeedReviews =
  ({reviews, comments, parentChildsPairs, userList}: Reviews, {feedId}: {feedId: string}): Thunk<void> =>
  (dispatch, getState) => {
    const actions: PlainAction[] = addUsers(userList);
    // the last review may have been deleted since
    const isKnown = feedById(getState(), feedId).reviews.size > 0;
    if (reviews.length || isKnown) actions.push(action('ADD_FEED_REVIEWS', {feedId, reviews}));
    if (comments.length) actions.push(action('ADD_COMMENTS', {comments}));
    if (parentChildsPairs.length) actions.push(action('SET_PARENT_CHILDS_PAIRS', {parentChildsPairs}));
    if (actions.length) dispatch(batchActions(actions));
  };

/** Where the feed was contributed, and what the reader may do there. */
export const fetchFeedContributeGroups = asyncAction(
  'fetchFeedContributeGroups',
  {tells: 'callbacks', log: '拉取文章投稿记录失败：'},
  async ({dispatch, readCached, state, params}: Work<{feedId: string}>) => {
    const asked = {...params, currentUserId: activeUserId(state)};
    const groups = await readCached(api.fetchFeedContributeGroups, asked);
    dispatch(onFetchFeedContributeGroups(groups, params));
  },
);

type ContributeGroups = Awaited<ReturnType<typeof api.fetchFeedContributeGroups>>;

export const onFetchFeedContributeGroups =
  (groups: ContributeGroups, {feedId}: {feedId: string}): Thunk<void> =>
  (dispatch, getState) => {
    const userId = activeUserId(getState());
    const {recordList, hasWriteReviewPerm, hasGroupRecordPermission} = groups;
    dispatch(
      batchActions([
        action('ADD_FEED_CONTRIBUTE_GROUPS', {feedId, contributeRecords: recordList}),
        action('UPDATE_FEED_RELA_GROUP_EDITORS', {feedId, userId, hasWriteReviewPerm}),
        action('UPDATE_FEED_RELA_GROUP_RECORDS', {feedId, userId, hasGroupRecordPermission}),
      ]),
    );
  };
