import {act, render} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {idOf} from '@/backend/ids';
import {feedId as feedOf} from '@/backend/situations/articles';
import {action} from '@/packages/common/actions';
import {outcome} from '@/packages/common/outcome';
import {settled} from '@/packages/user/actions/testing';
import {fetchUserPermissions} from '@/packages/user/actions/users';
import {fetchFeedContent} from '../actions';
import {startContent} from '../actions/testing';
import {Feed} from '../model/records/feed/Feed';
import {FeedContainer} from './FeedContainer';
import {FeedDeluxeLikesContainer} from './FeedDeluxeLikesContainer';
import {FeedListContainer} from './FeedListContainer';

const article = {feedId: feedOf('外婆的秤')};

async function show(Shown: any, own: object, nickname = '沈砚秋') {
  const {backend, store} = await startContent(nickname);
  const view = jest.fn((_given: any) => null);
  render(
    <Provider store={store as any}>
      <Shown component={view} {...own} />
    </Provider>,
  );
  const dispatch = (one: any) => act(async () => void (await store.dispatch(one)));
  return {backend, dispatch, given: () => view.mock.lastCall![0]};
}

test('the pages around an article get its parts, the reader’s own review and rights', async () => {
  const injectedProps = {title: () => '别的标题', isSysAdmin: () => true};
  const {dispatch, given} = await show(FeedContainer, {params: article, injectedProps});
  expect(given()).toMatchObject({likeList: [], likeUserList: [], likeUserCount: 0, giftCountDetail: {}});
  await dispatch(fetchFeedContent(article));
  await dispatch(fetchUserPermissions({userId: idOf('沈砚秋')}));
  await act(settled);
  expect(given()).toMatchObject({
    id: article.feedId,
    title: '别的标题',
    isSysAdmin: false,
    activeUser: idOf('沈砚秋'),
    hasReview: true,
    haveChangeArticleTypePerm: true,
    haveDestroyArticlePerm: false,
  });
});

test.each([
  ['like', '沈砚秋', 3],
  ['reward', '江一苇', 1],
])('who gave: %s', async (type, nickname, length) => {
  const {backend, given} = await show(FeedDeluxeLikesContainer, {...article, type});
  for (const {objectId} of backend.db.find('Reward', {feed: article.feedId})) backend.db.remove('Reward', objectId);
  backend.db.create('Reward', {feed: article.feedId, user: idOf('江一苇'), amount: 200});
  expect(given()).toMatchObject({datas: [], rewardAmount: 0});
  await act(async () => {
    expect(await outcome(given().fetchDatas, {page: 0})).toMatchObject({ok: true, value: {totalCnt: length}});
  });
  expect(given().rewardAmount).toBe(200);
  expect(given().datas).toHaveLength(length);
  expect(given().datas[0].sender.nickname).toBe(nickname);
});

test('ranked articles come in the order of their rule, with their authors', async () => {
  const {dispatch, given} = await show(FeedListContainer, {dataType: 'rankFeed', rule: 'rankByReadCount'});
  const feeds = ['f2', 'f1'].map(id => new Feed({id, title: id, creatorId: idOf('沈砚秋')}));
  const datas = feeds.map(feed => ({feed, feedId: feed.id}));
  await dispatch(action('ADD_STATUSLIST_DATAS', {datas}));
  const ranking = {dataKey: 'RANK_ARTICLE_rankByReadCount_All_All', type: 'RANK_ARTICLE'};
  await dispatch(action('ADD_RANK_DATAS', {...ranking, datas}));
  expect(given().datas).toMatchObject(feeds.map(({id}) => ({feed: {id}, creator: {nickname: '沈砚秋'}})));
});

test('a list of an unknown kind is empty and done', async () => {
  const {given} = await show(FeedListContainer, {dataType: 'elsewhere'});
  expect(given().datas).toBeUndefined();
  expect(await given().fetchDatas({page: 0})).toEqual({length: 0, totalCnt: 0});
});
