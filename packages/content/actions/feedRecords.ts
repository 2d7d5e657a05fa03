import {action, batchActions, type PlainAction} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {invokeSuccessCallback} from '@/packages/common/callbacks';
import * as managementApi from '../api/feedManagement';
import * as readingApi from '../api/feedReading';
import {addUsers} from './support';

interface FeedParams {
  feedId: string;
}

/** Fetches all versions of an article's text. */
export const fetchFeedHisArticles = asyncAction(
  'fetchFeedHisArticles',
  {reportsBy: 'callbacks', log: '拉取文章历史版本失败：'},
  async ({dispatch, read, params}: ActionContext<FeedParams>) => {
    const {articles, userList} = await read(managementApi.fetchFeedHisArticles, params);
    const actions: PlainAction[] = addUsers(userList);
    if (articles.length) actions.push(action('ADD_FEED_HIS_ARTICLES', {feedId: params.feedId, articles}));
    if (actions.length) dispatch(batchActions(actions));
  },
);

/** Passes one version of an article to `onSuccess`. Stores nothing. */
export const fetchFeedArticleById = asyncAction(
  'fetchFeedArticleById',
  {reportsBy: 'ownCallbacks'},
  async ({params}: ActionContext<FeedParams & {articleId: string}>) => {
    invokeSuccessCallback(params, await managementApi.fetchFeedArticleById(params));
  },
);

export const incrFeedReadCount = asyncAction(
  'incrFeedReadCount',
  {reportsBy: 'callbacks'},
  async ({dispatch, params}: ActionContext<FeedParams>) => {
    const answer = await readingApi.incrFeedReadCount(params);
    dispatch(action('INCR_FEED_READ_COUNT', {feedId: params.feedId, readCount: answer.readCount}));
    return answer;
  },
);

/** Fetches the reports on a feed, if the user may handle them. */
export const fetchFeedRatout = asyncAction(
  'fetchFeedRatout',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, params}: ActionContext<FeedParams>) => {
    const answer = await readingApi.fetchFeedRatout(params);
    const isAdmin = answer.code === 1;
    invokeSuccessCallback(params, isAdmin ? {isAdmin, result: answer} : {isAdmin});
    if (isAdmin) dispatch(action('ADD_FEED_RATOUT', {ratouts: answer.ratouts}));
  },
);
