import {action, type PlainAction} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {FIXED_TAGS} from '@/packages/common/contract/feeds';
import type {RootState} from '@/packages/common/state';
import {getAddUserListActions} from '@/packages/user/actions/users';
import {userDetailById} from '@/packages/user/selectors/session';
import * as api from '../api/feedCare';
import {articleById, feedById} from '../model/feed/lookups';
import type {Feed} from '../model/records/feed/Feed';
import {isCommonOriginalFeed} from '../model/utils/contentUtils';
import {askPlaces, type Chosen} from './places';
import {countedWords} from './writingCounts';

/** Changes how much an author has written, once it is known how much that is. */
function countWritten(state: RootState, userId: string | undefined, articles: number, words: number): PlainAction[] {
  const {id, articleCount, wordCount} = userDetailById(state, userId);
  if (!id || (!articles && !words)) return [];
  const detail = {id, userId, articleCount: articleCount + articles, wordCount: wordCount + words};
  return getAddUserListActions({userList: [{detail}]});
}

/** Whether a feed counts among what its author has written. */
const isCounted = (feed: Pick<Feed, 'privacy' | 'category' | 'subCategory'>) =>
  !feed.privacy && isCommonOriginalFeed(feed);

export const updateFeedTags = asyncAction(
  'updateFeedTags',
  {tells: 'callbacks', log: '更新文章标签失败：'},
  async (work: Work<ParamsOf<'wexaUpdateFeedTags'> & Chosen>): Promise<void> => {
    const {dispatch, state} = work;
    const {knownTags: _, ...params} = work.params;
    const {feedId, tags, isGlobal} = params;
    const {category, relatedActivityId: groupId} = feedById(state, feedId);
    const {ctrbTags} = await askPlaces(work, work.params);
    await api.updateFeedTags({...params, ctrbTags});
    if (category !== 'activityFeed' && category !== 'noticeFeed') {
      dispatch(changed(action('UPDATE_FEED_TAGS', {feedId, tags, ctrbTags})));
      return;
    }
    dispatch(
      changed(
        action('UPDATE_FEED_TAGS', {feedId, ctrbTags}),
        ...(isGlobal === undefined ? [] : [action('UPDATE_FEED_ATTRS_SUCCESS', {feedId, attrs: {isGlobal}})]),
        action('UPDATE_ACTIVITY_INFO', {groupId, isUpdatePublishGroups: true, isGlobal, ctrbTags}),
      ),
    );
  },
);

/** Makes an earlier version of a text the current one. */
export const recoverFeedVersion = asyncAction(
  'recoverFeedVersion',
  {tells: 'callbacks', once: true},
  async ({dispatch, state, getState, params}: Work<ParamsOf<'wexaRecoverFeedVersion'>>): Promise<void> => {
    const before = feedById(state, params.feedId);
    const {feed, articleIds = []} = await api.recoverFeedVersion(params);
    if (!feed) throw new TypeError('unusable answer');
    const {id, wordCount = 0} = articleById(getState(), params.articleId);
    const words = id && isCounted(feed) ? wordCount - countedWords(before) : 0;
    dispatch(
      changed(
        action('RECOVER_FEED_VERSION', {feed, articleIds}),
        ...countWritten(getState(), feed.creatorId, 0, words),
      ),
    );
  },
);

export const changeFeedCategory = asyncAction(
  'changeFeedCategory',
  {tells: 'callbacks', once: true},
  async ({dispatch, state, getState, params}: Work<ParamsOf<'wexaChangeFeedCategory'>>) => {
    const {feedId, category} = params;
    const feed = feedById(state, feedId);
    const answer = await api.changeFeedCategory(params);
    if (answer.code !== 0) return answer;
    const by = Number(isCounted(feed.set('category', category))) - Number(isCounted(feed));
    dispatch(
      changed(
        action('UPDATE_FEED_ATTRS_SUCCESS', {feedId, attrs: {category, tags: FIXED_TAGS[category] ?? feed.tags}}),
        ...countWritten(getState(), feed.creatorId, by, by * countedWords(feed)),
      ),
    );
    return answer;
  },
);
