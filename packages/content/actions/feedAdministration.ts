import {action, type PlainAction} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {FIXED_TAGS} from '@/packages/common/contract/feeds';
import type {RootState} from '@/packages/common/state';
import {getAddUserListActions} from '@/packages/user/actions/users';
import {userDetailById} from '@/packages/user/selectors/session';
import * as api from '../api/feedManagement';
import {articleById, feedById} from '../model/feed/lookups';
import type {Feed} from '../model/records/feed/Feed';
import {isCommonOriginalFeed} from '../model/utils/contentUtils';
import {type ChosenTargets, fetchMergedTargets} from './contributionTargets';
import {effectiveWordCount} from './writingCounts';

/** Changes an author's article and word counts, if they are stored. */
function authorCountActions(
  state: RootState,
  userId: string | undefined,
  articles: number,
  words: number,
): PlainAction[] {
  const {id, articleCount, wordCount} = userDetailById(state, userId);
  if (!id || (!articles && !words)) return [];
  const detail = {id, userId, articleCount: articleCount + articles, wordCount: wordCount + words};
  return getAddUserListActions({userList: [{detail}]});
}

/** Whether a feed is included in its author's counts. */
const isCounted = (feed: Pick<Feed, 'privacy' | 'category' | 'subCategory'>) =>
  !feed.privacy && isCommonOriginalFeed(feed);

export const updateFeedTags = asyncAction(
  'updateFeedTags',
  {reportsBy: 'callbacks', log: '更新文章标签失败：'},
  async (work: ActionContext<ParamsOf<'wexaUpdateFeedTags'> & ChosenTargets>): Promise<void> => {
    const {dispatch, state} = work;
    const {knownTags: _, ...params} = work.params;
    const {feedId, tags, isGlobal} = params;
    const {category, relatedActivityId: groupId} = feedById(state, feedId);
    const {ctrbTags} = await fetchMergedTargets(work, work.params);
    await api.updateFeedTags({...params, ctrbTags});
    if (category !== 'activityFeed' && category !== 'noticeFeed') {
      dispatch(withCacheClear(action('UPDATE_FEED_TAGS', {feedId, tags, ctrbTags})));
      return;
    }
    dispatch(
      withCacheClear(
        action('UPDATE_FEED_TAGS', {feedId, ctrbTags}),
        ...(isGlobal === undefined ? [] : [action('UPDATE_FEED_ATTRS_SUCCESS', {feedId, attrs: {isGlobal}})]),
        action('UPDATE_ACTIVITY_INFO', {groupId, isUpdatePublishGroups: true, isGlobal, ctrbTags}),
      ),
    );
  },
);

/** Makes an earlier version of an article the current one. */
export const recoverFeedVersion = asyncAction(
  'recoverFeedVersion',
  {reportsBy: 'callbacks', singleFlight: true},
  async ({dispatch, state, getState, params}: ActionContext<ParamsOf<'wexaRecoverFeedVersion'>>): Promise<void> => {
    const before = feedById(state, params.feedId);
    const {feed, articleIds = []} = await api.recoverFeedVersion(params);
    if (!feed) throw new TypeError('unusable response');
    const {id, wordCount = 0} = articleById(getState(), params.articleId);
    const words = id && isCounted(feed) ? wordCount - effectiveWordCount(before) : 0;
    dispatch(
      withCacheClear(
        action('RECOVER_FEED_VERSION', {feed, articleIds}),
        ...authorCountActions(getState(), feed.creatorId, 0, words),
      ),
    );
  },
);

export const changeFeedCategory = asyncAction(
  'changeFeedCategory',
  {reportsBy: 'callbacks', singleFlight: true},
  async ({dispatch, state, getState, params}: ActionContext<ParamsOf<'wexaChangeFeedCategory'>>) => {
    const {feedId, category} = params;
    const feed = feedById(state, feedId);
    const answer = await api.changeFeedCategory(params);
    if (answer.code !== 0) return answer;
    const by = Number(isCounted(feed.set('category', category))) - Number(isCounted(feed));
    dispatch(
      withCacheClear(
        action('UPDATE_FEED_ATTRS_SUCCESS', {feedId, attrs: {category, tags: FIXED_TAGS[category] ?? feed.tags}}),
        ...authorCountActions(getState(), feed.creatorId, by, by * effectiveWordCount(feed)),
      ),
    );
    return answer;
  },
);
