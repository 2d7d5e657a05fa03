import {testState} from '../lists/testState';
import {Feed} from '../records/feed/Feed';
import {feedById} from './selectors';

const whole = {
  objectId: 'f1',
  title: '外婆的秤',
  likeCount: 2,
  readCount: 9,
  draft: {objectId: 'a2'},
  articles: [{objectId: 'a1'}],
  likeUsers: [{objectId: 'u1'}, {objectId: 'u2'}],
};
/** An incomplete feed, as responses with rankings and content flows contain it. */
const short = {id: 'f1', title: '外婆的老秤', likeCount: 3};

const storeWithFeed = () => {
  const store = testState();
  store.dispatch('ADD_FEED_DETAIL', {
    feedId: 'f1',
    feedDetail: {feed: Feed.fromCloudFuncResult(whole), favUsers: ['u3']},
  });
  return {...store, feed: () => feedById(store.state(), 'f1').toJS()};
};

test.each([
  ['ADD_FEEDLIST_DATAS', {feeds: [Feed.fromCloudFuncResult(short)]}],
  ['ADD_STATUSLIST_DATAS', {datas: [{feed: Feed.fromCloudFuncResult(short)}]}],
  ['ADD_FEED_INFOS', {feedList: [Feed.fromCloudFuncResult(short)]}],
  ['ADD_FEED_DETAIL', {feedId: 'f1', feedDetail: {feed: Feed.fromCloudFuncResult(short)}}],
] as const)('%s with an incomplete feed changes only the fields that it has', (type, payload) => {
  const {dispatch, feed} = storeWithFeed();
  const before = feed();
  dispatch(type, payload as any);
  expect(feed()).toEqual({...before, title: '外婆的老秤', likeCount: 3});
});

test('a complete response removes the draft and the likes that it no longer contains', () => {
  const {dispatch, feed} = storeWithFeed();
  const {draft: _, ...published} = whole;
  dispatch('ADD_FEED_INFOS', {feedList: [Feed.fromCloudFuncResult({...published, likeUsers: []})]});
  expect(feed()).toMatchObject({draftArticleId: undefined, likeUsers: [], articles: ['a1'], favUsers: ['u3']});
});
