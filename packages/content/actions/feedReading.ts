import {action, batchActions, type PlainAction, type Thunk} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {Cache} from '@/packages/common/cache';
import {withCacheClear} from '@/packages/common/callbacks';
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
  /** Called in place of `onFailed` if the feed no longer exists. */
  noArtical?: () => void;
}

interface ContentParams extends FeedParams {
  commentCount?: number;
  loadCommentFlag?: boolean;
  loadReviewFlag?: boolean;
  loadContributeGroups?: boolean;
}

/** Removes a feed from the store if it no longer exists or the user may no longer read it. */
function forgetGone(error: any, {dispatch, state, params}: ActionContext<FeedParams>): boolean {
  const {feedId, noArtical} = params;
  const {creatorId} = feedById(state, feedId);
  const isGone = isFeedGone(error);
  // the user's own feeds stay: they are also refused when his session has ended
  const isHidden = isForbidden(error) && creatorId !== activeUserId(state);
  if (isGone) noArtical?.();
  if (isGone || isHidden) dispatch(withCacheClear(action('DELETE_FEEDS', {feedIds: [feedId], userId: creatorId})));
  return isGone;
}

const detailEnding = {log: '拉取文章详情失败：', onError: forgetGone};

/** Whether this cached response was stored before: storing it again could overwrite newer data. */
const wasStoredBefore = (answer: object, state: RootState, feedId: string) =>
  Cache.wasStored(answer) && Boolean(feedById(state, feedId).id);

/** Whether the text of the current version is missing: lists bring only its id. */
function lacksText(state: RootState, feedId: string): boolean {
  const {articleId} = feedById(state, feedId);
  return Boolean(articleId) && articleById(state, articleId).content === undefined;
}

async function loadText({dispatch, readCached, getState, params: {feedId}}: ActionContext<FeedParams>) {
  const kept = await readCached(api.fetchFeedContentSimple, {feedId});
  const isKnown = wasStoredBefore(kept, getState(), feedId);
  if (isKnown && !lacksText(getState(), feedId)) return;
  const answer = isKnown ? await readCached(api.fetchFeedContentSimple, {feedId, noCache: true}) : kept;
  Cache.markStored(answer);
  dispatch(action('ADD_FEED_DETAIL', {feedId, feedDetail: api.parseIncomingFeedContentSimple(answer)}));
}

/** Fetches the whole article, and then its reviews and the groups that show it. */
export const fetchFeedContent = asyncAction(
  'fetchFeedContent',
  {reportsBy: 'callbacksAndRejection', ...detailEnding},
  async (work: ActionContext<ContentParams>) => {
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
    if (!wasStoredBefore(answer, getState(), feedId)) dispatch(onFetchFeedContentDatas(detail, params));
    // fetching the whole article again would count as another reading
    else if (lacksText(getState(), feedId)) await loadText(work);
    Cache.markStored(answer);
    updateActiveUserIntegral(dispatch, state, point);
    // other cached responses hold the old points and are removed. This response stays in the cache without its `point`,
    // because fetching the article again would count as another reading
    if (point) {
      const instead = withoutPoint(answer, getState());
      // the store already has the data of this response: storing them again later could overwrite newer data
      Cache.markStored(instead);
      dispatch(Cache.forgetAnswers({answer, instead}));
    }

    const {onSuccess: _, ...rest} = reading;
    if (loadContributeGroups !== false) dispatch(fetchFeedContributeGroups({feedId}));
    if (loadReviewFlag !== false) dispatch(fetchFeedReviews(rest));
    return {point, feed};
  },
);

/** The response with `point: 0`. If the user is the author, it also gets his current point totals. */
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

/**
 * Fetches only the text, without raising the read count. Pages show it until `fetchFeedContent` has loaded the rest.
 */
export const fetchFeedContentSimple = asyncAction(
  'fetchFeedContentSimple',
  // `fetchFeedContent` follows and calls `onSuccess`
  {reportsBy: {onFailed: true, rejection: true}, ...detailEnding},
  loadText,
);

export const fetchFeedReviews = asyncAction(
  'fetchFeedReviews',
  {reportsBy: 'callbacks', log: '拉取文章点评失败：'},
  async ({dispatch, readCached, params}: ActionContext<{feedId: string; commentCount?: number}>) => {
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
    // an empty response is stored too: the last review may have been deleted
    const isKnown = feedById(getState(), feedId).reviews.size > 0;
    if (reviews.length || isKnown) actions.push(action('ADD_FEED_REVIEWS', {feedId, reviews}));
    if (comments.length) actions.push(action('ADD_COMMENTS', {comments}));
    if (parentChildsPairs.length) actions.push(action('SET_PARENT_CHILDS_PAIRS', {parentChildsPairs}));
    if (actions.length) dispatch(batchActions(actions));
  };

/**
 * Fetches the groups to which the feed was contributed, and whether the user may review it and manage its
 * contributions.
 */
export const fetchFeedContributeGroups = asyncAction(
  'fetchFeedContributeGroups',
  {reportsBy: 'callbacks', log: '拉取文章投稿记录失败：'},
  async ({dispatch, readCached, state, params}: ActionContext<{feedId: string}>) => {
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
