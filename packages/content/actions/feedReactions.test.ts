/** @jest-environment node */
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {feedId as feedOf} from '@/backend/seeds/articles';
import {settle} from '@/backend/testBackend.fixture';
import {action} from '@/packages/common/actions';
import {bindActionCreator} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {callsOf, type TestStore} from '@/packages/user/actions/startUserStore.fixture';
import {fetchUserInfo} from '@/packages/user/actions/users';
import {activeUserDetail, userDetailById} from '@/packages/user/selectors/session';
import {commentById} from '../model/comment/selectors';
import {feedById, likeInfosByFeedId, reviewById} from '../model/feed/lookups';
import * as ContentActions from '.';
import {failNextCall} from './networkTrouble.fixture';
import {startContent} from './startContent.fixture';

const AUTHOR = idFromName('林小满');
const article = {feedId: feedOf('外婆的秤')};
const liked = {parentId: article.feedId, parentType: 'feed'} as const;
const forward = {message: '值得一读', syncToCommentFlag: false, atUsers: [{id: AUTHOR, nickname: '林小满'}]};

let backend: Backend;
let store: TestStore;
const state = () => store.getState();

/** Signs in, adds an earlier, longer version to the article at the backend, and fetches the article. */
async function open(nickname: string) {
  ({backend, store} = await startContent(nickname));
  const {db} = backend;
  const feed = db.getOrThrow('Feed', article.feedId);
  const version = {
    ...db.getOrThrow('Article', feed.article!),
    objectId: 'longer',
    content: '<p>很长</p>',
    wordCount: 2000,
  };
  db.create('Article', version);
  db.update('Feed', article.feedId, {articles: ['longer', ...feed.articles], ctrbTags: []});
  await read();
  await store.dispatch(ContentActions.fetchFeedHisArticles(article));
}

/** Fetches the article and its author from the backend. */
async function read() {
  await store.dispatch(ContentActions.fetchFeedContent({...article, noCache: true}));
  await settle();
  await store.dispatch(fetchUserInfo({userId: AUTHOR}));
}

/** Fields that change with every reading, or that only the backend computes. */
const UNCOUNTED = ['readCount', 'replyTime', 'updatedAt', 'comprehensiveScore'] as const;

function shown() {
  const feed = UNCOUNTED.reduce((before, field) => before.delete(field), feedById(state(), article.feedId));
  const {articleCount, wordCount} = userDetailById(state(), AUTHOR);
  const {availablePoint} = activeUserDetail(state());
  return {...feed.toJS(), author: {articleCount, wordCount}, availablePoint};
}

test.each([
  ['顾北辰', 'wexaPostLike', ContentActions.like, liked],
  ['许多多', 'wexaPostUnlike', ContentActions.unlike, liked],
  ['许多多', 'wexaPostDeluxeLike', ContentActions.postDeluxeLike, {...article, gift: 'flower'}],
  ['许多多', 'wexaShareFeed', ContentActions.shareFeed, article],
  ['许多多', 'wexaRepostFeed', ContentActions.repostFeed, {...article, ...forward}],
  ['许多多', 'wexaRepostFeed', ContentActions.repostFeed, {...article, ...forward, syncToCommentFlag: true}],
  ['林小满', 'wexaUpdateFeedTags', ContentActions.updateFeedTags, {...article, tags: ['称重'], ctrbTags: []}],
  ['沈砚秋', 'wexaChangeFeedCategory', ContentActions.changeFeedCategory, {...article, category: 'reprintFeed'}],
  ['裴远山', 'wexaRecoverFeedVersion', ContentActions.recoverFeedVersion, {...article, articleId: 'longer'}],
] as const)('%s: after %s, store and backend agree; a failure changes nothing', async (who, func, create, params) => {
  await open(who);
  const run = bindActionCreator(create as (given: any) => any, store.dispatch);
  const before = shown();
  const {feed} = state();

  backend.control.answer({func, error: {code: 403, message: '不行'}, times: 1});
  expect(await outcome(run, params)).toMatchObject({ok: false, error: {code: 403}});
  const network = jest.spyOn(backend, 'request').mockRejectedValue(new TypeError('Network request failed'));
  expect(await outcome(run, params)).toMatchObject({ok: false});
  network.mockRestore();
  expect(state().feed).toBe(feed);
  expect(shown()).toEqual(before);

  expect(await outcome(run, params)).toMatchObject({ok: true});
  const after = shown();
  expect(after).not.toEqual(before);
  await read();
  expect(after).toEqual(shown());
});

test('a gift is listed under the article; one that the user can’t afford costs nothing', async () => {
  await open('许多多');
  const {availablePoint} = activeUserDetail(state());
  const send = bindActionCreator(ContentActions.postDeluxeLike, store.dispatch);
  backend.db.create('Integral', {
    type: 'payment',
    action: 'gift',
    desc: '',
    point: 1 - availablePoint,
    user: idFromName('许多多'),
  });
  expect(await outcome(send, {...article, gift: 'flower'})).toMatchObject({ok: false, error: {code: 10011}});
  expect(activeUserDetail(state()).availablePoint).toBe(availablePoint);
  expect(await outcome(send, {...article, gift: 'heart'})).toMatchObject({ok: true});
  const likes = likeInfosByFeedId(state(), article.feedId);
  expect(likes.likeList?.last()).toMatchObject({gift: 'heart', senderId: idFromName('许多多')});
  expect(likes.giftCountDetail?.heart).toBe(2);
});

test('a double tap sends one gift, and a gift whose response was lost is counted once', async () => {
  await open('许多多');
  const send = bindActionCreator(ContentActions.postDeluxeLike, store.dispatch);
  const points = () => activeUserDetail(state()).availablePoint;
  const before = points();
  const press = () => outcome(send, {...article, gift: 'flower'});
  expect(await Promise.all([press(), press()])).toMatchObject([{ok: true}, {ok: true}]);
  expect(points()).toBe(before - 5);
  const {request} = backend;
  let lost = 0;
  const network = jest.spyOn(backend, 'request').mockImplementation(async (...asked) => {
    const answer = await request.apply(backend, asked);
    if (!JSON.stringify(asked).includes('wexaPostDeluxeLike')) return answer;
    lost += 1;
    throw new TypeError('Network request failed');
  });
  expect([await press(), lost]).toMatchObject([{ok: true}, 1]);
  network.mockRestore();
  await settle();
  expect(points()).toBe(before - 10);
  expect(backend.db.count('LikeDetail', {feed: article.feedId, sender: idFromName('许多多'), gift: 'flower'})).toBe(2);
});

test('a gift whose response was lost is counted once, even if many others were sent before the retry', async () => {
  await open('许多多');
  const send = bindActionCreator(ContentActions.postDeluxeLike, store.dispatch);
  const {request} = backend;
  let isDown = false;
  const network = jest.spyOn(backend, 'request').mockImplementation(async (...asked) => {
    const answer = isDown ? undefined : await request.apply(backend, asked);
    isDown ||= JSON.stringify(asked).includes('wexaPostDeluxeLike');
    if (!answer || isDown) throw new TypeError('Network request failed');
    return answer;
  });
  expect(await outcome(send, {...article, gift: 'flower'})).toMatchObject({ok: false});
  network.mockRestore();
  const another = {feed: article.feedId, sender: AUTHOR, receiver: AUTHOR, gift: 'flower', likeDegree: 5} as const;
  for (let others = 0; others < 25; others += 1) {
    backend.db.create('LikeDetail', another);
  }
  await store.dispatch(fetchUserInfo({userId: idFromName('许多多')}));
  await read();
  const before = shown();
  expect(await outcome(send, {...article, gift: 'flower'})).toMatchObject({ok: true});
  await settle();
  expect(shown()).toEqual(before);
});

test('liking a review or comment also sends its article', async () => {
  await open('顾北辰');
  const review = backend.db.first('Review', {parent: article.feedId})!.objectId;
  const comment = backend.db.first('Comment', {parentId: article.feedId})!.objectId;
  store.dispatch(action('ADD_COMMENTS', {comments: [{id: comment, parent: article.feedId}]}));
  const likes = (parent: string) => backend.db.count('Like', {parent});
  const expectSame = () =>
    expect([reviewById(state(), review).likeCount, commentById(state(), comment).likeCount]).toEqual([
      likes(review),
      likes(comment),
    ]);
  const params = [
    {parentId: review, parentType: 'review'},
    {parentId: comment, parentType: 'comment'},
  ] as const;
  for (const one of params) await store.dispatch(ContentActions.like(one));
  expectSame();
  const about = {...article, title: '外婆的秤', feedType: 'article', feedCreator: AUTHOR, nickname: '顾北辰'};
  expect(callsOf(backend, 'wexaPostLike').map(call => call.params)).toEqual(
    params.map(one => expect.objectContaining({...one, ...about})),
  );
  for (const one of params) await store.dispatch(ContentActions.unlike(one));
  expectSame();
});

test('an author’s counts change with the category of his article', async () => {
  await open('沈砚秋');
  const counts = () => shown().author;
  const before = counts();
  const change = (category: 'noticeFeed' | 'reprintFeed' | 'originalFeed') =>
    store.dispatch(ContentActions.changeFeedCategory({...article, category}));
  const {articleCount} = before;
  const seen = [];
  for (const category of ['reprintFeed', 'noticeFeed', 'originalFeed', 'originalFeed'] as const) {
    await change(category);
    seen.push([feedById(state(), article.feedId).tags, counts().articleCount - articleCount]);
  }
  expect(seen).toEqual([
    [['转载'], -1],
    [['通知'], -1],
    [['通知'], 0],
    [['通知'], 0],
  ]);
  expect(counts()).toEqual(before);
});

test('a retry sends a forward that never arrived, but not one whose response was lost', async () => {
  await open('许多多');
  const forwards = () => backend.db.count('Status', {type: 'repostFeed', content: article.feedId, message: '只转一次'});
  const run = bindActionCreator(ContentActions.repostFeed, store.dispatch);
  const asked = {...article, ...forward, message: '只转一次'};
  failNextCall(backend, 'wexaRepostFeed', 'cut off');
  expect(await outcome(run, asked)).toMatchObject({ok: false});
  expect(await outcome(run, asked)).toMatchObject({ok: true});
  expect(forwards()).toBe(1);
  // new forwards with an equal message, without and with a comment
  for (const syncToCommentFlag of [false, true]) {
    failNextCall(backend, 'wexaRepostFeed', 'not sent');
    expect(await outcome(run, {...asked, syncToCommentFlag})).toMatchObject({ok: false});
    expect(await outcome(run, {...asked, syncToCommentFlag})).toMatchObject({ok: true});
  }
  expect([forwards(), backend.db.count('Comment', {text: '只转一次'})]).toEqual([3, 1]);
});

test('a forward fails if the response has no timeline entry', async () => {
  await open('许多多');
  const {repostCount} = feedById(state(), article.feedId);
  backend.control.answer({func: 'wexaRepostFeed', answer: {code: 0}});
  const run = bindActionCreator(ContentActions.repostFeed, store.dispatch);
  expect(await outcome(run, {...article, ...forward})).toMatchObject({ok: false});
  expect(feedById(state(), article.feedId).repostCount).toBe(repostCount);
});
