import {idFromName} from '@/backend/ids';
import {feedId as feedOf} from '@/backend/seeds/articles';
import {action} from '@/packages/common/actions';
import {fetchUserPermissions} from '@/packages/user/actions/users';
import {fetchFeedContent} from '../actions';
import {Feed} from '../model/records/feed/Feed';
import {FeedContainer} from './FeedContainer';
import {FeedDeluxeLikesContainer} from './FeedDeluxeLikesContainer';
import {FeedListContainer} from './FeedListContainer';
import {mountAs} from './mounting.fixture';

const article = {feedId: feedOf('外婆的秤')};

test('FeedContainer provides an article, the reader’s own review and his permissions', async () => {
  const injectedProps = {title: () => '别的标题', isSysAdmin: () => true};
  const {dispatch, viewProps} = await mountAs('沈砚秋', FeedContainer, {params: article, injectedProps});
  expect(viewProps()).toMatchObject({likeList: [], likeUserList: [], likeUserCount: 0, giftCountDetail: {}});
  await dispatch(fetchFeedContent(article));
  await dispatch(fetchUserPermissions({userId: idFromName('沈砚秋')}));
  expect(viewProps()).toMatchObject({
    id: article.feedId,
    title: '别的标题',
    isSysAdmin: false,
    activeUser: idFromName('沈砚秋'),
    hasReview: true,
    haveChangeArticleTypePerm: true,
    haveDestroyArticlePerm: false,
  });
});

test.each([
  ['like', ['江一苇', '沈砚秋', '许多多']],
  ['reward', ['江一苇']],
])('FeedDeluxeLikesContainer with the type "%s" lists the senders %j', async (type, nicknames) => {
  const {backend, viewProps, load} = await mountAs('沈砚秋', FeedDeluxeLikesContainer, {...article, type});
  for (const {objectId} of backend.db.find('Reward', {feed: article.feedId})) backend.db.remove('Reward', objectId);
  backend.db.create('Reward', {feed: article.feedId, user: idFromName('江一苇'), amount: 200});
  expect(viewProps()).toMatchObject({datas: [], rewardAmount: 0});
  expect(await load({page: 0})).toMatchObject({ok: true, value: {totalCnt: nicknames.length}});
  expect(viewProps().rewardAmount).toBe(200);
  expect(viewProps().datas.map(({sender}: any) => sender.nickname)).toEqual(nicknames);
});

test('ranked articles keep the order of the ranking and have their authors', async () => {
  const {dispatch, viewProps} = await mountAs('沈砚秋', FeedListContainer, {
    dataType: 'rankFeed',
    rule: 'rankByReadCount',
  });
  const feeds = ['f2', 'f1'].map(id => new Feed({id, title: id, creatorId: idFromName('沈砚秋')}));
  const datas = feeds.map(feed => ({feed, feedId: feed.id}));
  await dispatch(action('ADD_STATUSLIST_DATAS', {datas}));
  const ranking = {dataKey: 'RANK_ARTICLE_rankByReadCount_All_All', type: 'RANK_ARTICLE'};
  await dispatch(action('ADD_RANK_DATAS', {...ranking, datas}));
  expect(viewProps().datas).toMatchObject(feeds.map(({id}) => ({feed: {id}, creator: {nickname: '沈砚秋'}})));
});

test('a list with an unknown `dataType` has no rows and reports an empty page', async () => {
  const {viewProps} = await mountAs('沈砚秋', FeedListContainer, {dataType: 'elsewhere'});
  expect(viewProps().datas).toBeUndefined();
  expect(await viewProps().fetchDatas({page: 0})).toEqual({length: 0, totalCnt: 0});
});
