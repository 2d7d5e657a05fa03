import {action, batchActions, type PlainAction} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {invokeSuccessCallback} from '@/packages/common/callbacks';
import * as careApi from '../api/feedCare';
import * as readingApi from '../api/feedReading';
import {addUsers} from './support';

interface FeedParams {
  feedId: string;
}

export const fetchFeedHisArticles = asyncAction(
  'fetchFeedHisArticles',
  {tells: 'callbacks', log: '拉取文章历史版本失败：'},
  async ({dispatch, read, params}: Work<FeedParams>) => {
    const {articles, userList} = await read(careApi.fetchFeedHisArticles, params);
    const actions: PlainAction[] = addUsers(userList);
    if (articles.length) actions.push(action('ADD_FEED_HIS_ARTICLES', {feedId: params.feedId, articles}));
    if (actions.length) dispatch(batchActions(actions));
  },
);

/** One version, for its caller alone. */
export const fetchFeedArticleById = asyncAction(
  'fetchFeedArticleById',
  {tells: 'ownCallbacks'},
  async ({params}: Work<FeedParams & {articleId: string}>) => {
    invokeSuccessCallback(params, await careApi.fetchFeedArticleById(params));
  },
);

export const incrFeedReadCount = asyncAction(
  'incrFeedReadCount',
  {tells: 'callbacks'},
  async ({dispatch, params}: Work<FeedParams>) => {
    const answer = await readingApi.incrFeedReadCount(params);
    dispatch(action('INCR_FEED_READ_COUNT', {feedId: params.feedId, readCount: answer.readCount}));
    return answer;
  },
);

/** The reports on a feed, for those who may handle them. */
export const fetchFeedRatout = asyncAction(
  'fetchFeedRatout',
  {tells: 'ownCallbacks'},
  async ({dispatch, params}: Work<FeedParams>) => {
    const answer = await readingApi.fetchFeedRatout(params);
    const isAdmin = answer.code === 1;
    invokeSuccessCallback(params, isAdmin ? {isAdmin, result: answer} : {isAdmin});
    if (isAdmin) dispatch(action('ADD_FEED_RATOUT', {ratouts: answer.ratouts}));
  },
);
