import {action, batchActions, type Thunk} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import type {ParamsOf} from '@/packages/common/contract';
import type {RawUser} from '@/packages/common/contract/shapes';
import type {ActionParams} from '@/packages/common/params';
import * as api from '../api/feedLists';
import type {Feed} from '../model/records/feed/Feed';
import {getPagingMode} from '../model/utils/contentUtils';
import {draftListActions} from './draftLists';
import {addUsers} from './support';

type OfUser = ParamsOf<'wexaGetUserFavFeeds'>;

interface FeedPage {
  feedList: Feed[];
  userList?: RawUser[];
  totalCnt: number;
}

/**
 * Makes an action that fetches one of a user's lists of articles. An empty first page clears the stored list: its
 * articles may have been deleted, or hidden from the user.
 */
const userList = (
  name: string,
  log: string,
  type: 'ADD_USER_FAV_FEEDS' | 'ADD_PRIVACY_FEEDS' | 'ADD_USER_HOMEWORK_FEEDS',
  fetchPage: (params: OfUser) => Promise<FeedPage>,
) =>
  asyncAction(name, {reportsBy: 'callbacks', log}, async ({dispatch, read, params}: ActionContext<OfUser>) => {
    const pagingMode = getPagingMode(params);
    const {feedList: feeds, userList, totalCnt} = await read(fetchPage, {...params, pagingMode});
    dispatch(
      batchActions([
        ...addUsers(userList),
        action('ADD_FEEDLIST_DATAS', {feeds}),
        action(type, {feeds, userId: params.userId, pagingMode}),
      ]),
    );
    return {length: feeds.length, totalCnt};
  });

export const fetchUserFavFeeds = userList(
  'fetchUserFavFeeds',
  '拉取收藏文章失败：',
  'ADD_USER_FAV_FEEDS',
  api.fetchUserFavFeeds,
);
export const fetchPrivacyFeeds = userList(
  'fetchPrivacyFeeds',
  '拉取私密文章失败：',
  'ADD_PRIVACY_FEEDS',
  api.fetchPrivacyFeeds,
);
export const fetchUserHomeworkFeeds = userList(
  'fetchUserHomeworkFeeds',
  '拉取私密文章失败：',
  'ADD_USER_HOMEWORK_FEEDS',
  api.fetchUserHomeworkFeeds,
);

export const fetchTagFeeds = asyncAction(
  'fetchTagFeeds',
  {reportsBy: 'callbacks', log: '拉取标签文章失败：'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchTagFeeds'>>) => {
    const {tagName} = params;
    const pagingMode = getPagingMode(params);
    const {feedList: feeds, userList, totalCnt} = await read(api.fetchTagFeeds, {...params, pagingMode});
    dispatch(
      batchActions([
        ...addUsers(userList),
        action('ADD_FEEDLIST_DATAS', {feeds}),
        action('ADD_TAG_FEEDS', {feeds, tagName, pagingMode}),
      ]),
    );
    return {length: feeds.length, totalCnt};
  },
);

export const fetchUserDrafts = asyncAction(
  'fetchUserDrafts',
  {reportsBy: 'callbacks', log: '拉取草稿列表失败：'},
  async ({dispatch, getState, read, params, state}: ActionContext<ParamsOf<'wexaGetAllDrafts'>>) => {
    const answer = await read(api.fetchUserDrafts, params);
    dispatch(batchActions(draftListActions(answer, params, state, getState())));
    return {length: answer.datas.length, totalCnt: answer.totalCnt};
  },
);

type UserFeeds = ReturnType<typeof api.parseIncomingUserFeeds>;
type UserFeedsParams = ActionParams<ParamsOf<'wexaGetUserArticles'>>;

/** Fetches what a user has published: articles or one-line posts, by `feedType`. */
export const fetchUserFeeds = asyncAction(
  'fetchUserFeeds',
  {reportsBy: 'callbacks', log: '拉取用户作品失败：', fallback: {length: 0, totalCnt: 0}},
  async ({dispatch, readCached, params}: ActionContext<ParamsOf<'wexaGetUserArticles'>>) => {
    const answer = await readCached(api.fetchUserFeeds, params);
    const parsed = api.parseIncomingUserFeeds(answer);
    dispatch(onUserFeedsDatas(parsed, params));
    return {length: parsed.feedList.length, totalCnt: parsed.totalCnt};
  },
);

export const onUserFeedsDatas =
  ({feedList: datas, userList}: UserFeeds, {userId, feedType = 'article', pagingMode}: UserFeedsParams): Thunk<void> =>
  dispatch => {
    dispatch(
      batchActions([
        ...addUsers(userList),
        action('ADD_STATUSLIST_DATAS', {datas}),
        action('ADD_USER_FEEDS', {datas, userId, feedType, pagingMode}),
      ]),
    );
  };
