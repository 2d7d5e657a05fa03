import {getUserFeedDrafts} from '../lists/feedList/selectors';
import {testState} from '../lists/testState';
import {Article} from '../records/feed/Article';
import {Feed} from '../records/feed/Feed';
import {Review} from '../records/feed/Review';
import {Status} from '../records/feed/Status';
import {feedTransformer} from './persistTransform';
import {
  articleById,
  draftById,
  feedById,
  feedDetailById,
  feedDraftDetailInfoById,
  getFeedReviewDraft,
  reviewById,
  statusById,
} from './selectors';

const userId = 'u1';
const text = (id: string, content: string, fields = {}) => new Article({id, content, title: '题目', ...fields});

/** Saves the slice and restores it in a new store, as at the next app start. */
const restart = async (state: ReturnType<ReturnType<typeof testState>['state']>) => {
  const transform = feedTransformer({});
  const next = testState();
  const feed = await transform.restore(JSON.parse(JSON.stringify(await transform.save(state.feed))));
  next.dispatch('REHYDRATE', {user: {activeUser: userId}, feed});
  return next;
};

const begun = () => {
  const store = testState(userId);
  store.dispatch('CREATE_LOCAL_FEED', {
    userId,
    feed: new Feed({id: 'local', feedType: 'article', creatorId: userId, tags: ['散文'], draftArticleId: 'a0'}),
    article: text('a0', '第一稿'),
    operType: 'create',
  });
  store.dispatch('CREATE_LOCAL_DRAFT', {draftId: 'local', userId});
  return store;
};

const saved = () => {
  const store = begun();
  store.dispatch('POST_FEED_DRAFT_SUCCESS', {
    operType: 'create',
    feedId: 'local',
    draftArticleId: 'a0',
    userId,
    feed: new Feed({id: 'f1', feedType: 'article', creatorId: userId, tags: ['散文']}),
    article: text('a1', '第一稿'),
    status: new Status({id: 's1'}),
  });
  store.dispatch('DELETE_LOCAL_DRAFT', {draftId: 'local', userId});
  store.dispatch('CREATE_LOCAL_DRAFT', {draftId: 'f1', userId});
  return store;
};

const write = (store: ReturnType<typeof testState>, content: string) =>
  store.dispatch('UPDATE_LOCAL_FEED_DRAFT', {userId, feedId: 'f1', article: text('a1', content), operType: 'create'});

const listed = (content: string) => ({
  userId,
  drafts: [
    {
      type: 'postFeedDraft',
      status: new Status({id: 's1'}),
      feed: new Feed({id: 'f1', title: '远方'}),
      article: text('a1', content, {updatedAt: '2026-01-01T00:00:00.000Z'}),
    },
  ],
});

test.each([
  ['on which the local text is based', '第一稿', '2026-01-01T00:00:00.000Z'],
  ['that was saved although the response was lost', '离线写的', undefined],
])('a backend draft %s causes no conflict', (_what, content, savedAt) => {
  const store = saved();
  const draft = {userId, feedId: 'f1', article: text('a1', '离线写的'), operType: 'create'} as const;
  store.dispatch('UPDATE_LOCAL_FEED_DRAFT', {...draft, baseVersion: {savedAt}});
  store.dispatch('ADD_DRAFTLIST_DATAS', listed(content));
  expect(feedDraftDetailInfoById(store.state(), 'f1')).toMatchObject({content: '离线写的', syncFlag: false});
  expect(feedDraftDetailInfoById(store.state(), 'f1').hasRemoteDraft).toBeUndefined();
});

test('a draft is saved, changed offline, conflicts with another device, survives a restart and is published', async () => {
  const store = saved();
  expect(draftById(store.state(), 'f1').toObject()).toMatchObject({syncFlag: true, isLocalFeed: false, statusId: 's1'});
  expect(store.state().feed.draftById.has('local')).toBe(false);
  expect(articleById(store.state(), 'a0').id).toBeUndefined();

  write(store, '离线写的');
  store.dispatch('ADD_DRAFTLIST_DATAS', listed('另一台设备写的'));
  const row = feedDraftDetailInfoById(store.state(), 'f1');
  expect(row).toMatchObject({content: '离线写的', hasRemoteDraft: true, remoteDraft: {content: '另一台设备写的'}});
  // without `statusId` the draft could never be deleted at the backend
  expect(row.statusId).toBe('s1');

  const next = await restart(store.state());
  expect(feedDraftDetailInfoById(next.state(), 'f1')).toMatchObject({
    content: '离线写的',
    tags: ['散文'],
    syncFlag: false,
    statusId: 's1',
  });
  expect(feedDraftDetailInfoById(next.state(), 'f1').hasRemoteDraft).toBeUndefined();

  next.dispatch('POST_FEED_SUCCESS', {
    feed: new Feed({id: 'f1', feedType: 'article', articleId: 'a2'}),
    article: text('a2', '离线写的'),
    draftFeedId: 'f1',
    draftArticleId: 'a1',
    userId,
  });
  next.dispatch('DELETE_LOCAL_DRAFT', {draftId: 'f1', userId});
  expect(next.state().feed.draftById.size).toBe(0);
  expect(getUserFeedDrafts(next.state(), userId)).toEqual([]);
  expect(articleById(next.state(), feedById(next.state(), 'f1').articleId).content).toBe('离线写的');
});

test.each([
  [true, '离线写的', false],
  [false, '另一台设备写的', true],
])('after a conflict, only the chosen version remains (`isChooseLocal`: %s)', (isChooseLocal, content, syncFlag) => {
  const store = saved();
  write(store, '离线写的');
  store.dispatch('ADD_DRAFTLIST_DATAS', listed('另一台设备写的'));
  store.dispatch('RESOLVE_CONFLICT_DRAFT', {draftId: 'f1', isChooseLocal});
  const row = feedDraftDetailInfoById(store.state(), 'f1');
  expect(row).toMatchObject({content, syncFlag, statusId: 's1'});
  expect(row.hasRemoteDraft).toBeUndefined();
});

test('no response overwrites an unsaved text', () => {
  const store = saved();
  write(store, '离线写的');
  store.dispatch('ADD_FEED_DETAIL', {feedId: 'f1', feedDetail: {draft: text('a1', '旧的')}});
  store.dispatch('ADD_FEED_ARTICLE_BY_ID', {article: text('a1', '旧的')});
  expect(articleById(store.state(), 'a1').content).toBe('离线写的');
});

test('a list of drafts that was requested before a text was saved does not bring the old text back', () => {
  const store = saved();
  const save = (content: string, updatedAt: string) =>
    store.dispatch('UPDATE_FEED_DRAFT_SUCCESS', {
      operType: 'create',
      feedId: 'f1',
      articleId: 'a1',
      userId,
      article: text('a1', content, {updatedAt}),
    });
  save('新的', '2026-01-02T00:00:00.000Z');
  store.dispatch('ADD_DRAFTLIST_DATAS', listed('旧的'));
  expect(feedDraftDetailInfoById(store.state(), 'f1').content).toBe('新的');
  save('更早的', '2025-12-31T00:00:00.000Z');
  store.dispatch('ADD_DRAFTLIST_DATAS', listed('另一台设备写的'));
  expect(feedDraftDetailInfoById(store.state(), 'f1').content).toBe('另一台设备写的');
});

test('the page of an article has the text that its author wrote offline, which becomes a new draft when the article is deleted', () => {
  const store = testState();
  const login = (activeUserId: string) => store.dispatch('LOGIN_AFTER_REGISTER_SUCCEED', {activeUserId});
  const draft = () => feedDetailById(store.state(), 'f1').draft?.content;
  login(userId);
  store.dispatch('ADD_FEED_DETAIL', {
    feedId: 'f1',
    feedDetail: {feed: new Feed({id: 'f1', creatorId: userId}), draft: text('a1', '云端的', {creatorId: userId})},
  });
  expect(draft()).toBe('云端的');
  store.dispatch('UPDATE_LOCAL_FEED', {userId, feedId: 'f1', article: text('a2', '离线写的'), operType: 'update'});
  expect(draft()).toBe('离线写的');
  login('u2');
  expect(draft()).toBeUndefined();

  login(userId);
  store.dispatch('DELETE_FEEDS', {feedIds: ['f1'], userId});
  expect(getUserFeedDrafts(store.state(), userId)).toMatchObject([
    {content: '离线写的', parentOperType: 'create', isLocalFeed: true},
  ]);
  store.dispatch('DELETE_LOCAL_DRAFT', {draftId: 'f1', userId});
  expect(getUserFeedDrafts(store.state(), userId)).toEqual([]);
});

test('text written while a save is running stays, and is saved with the next one', () => {
  const clock = jest.spyOn(Date, 'now').mockReturnValue(1000);
  const store = saved();
  write(store, '发出的');
  const sentAt = draftById(store.state(), 'f1').updatedAt;
  clock.mockReturnValue(2000);
  write(store, '后来又写的');
  const answer = {operType: 'create', feedId: 'f1', articleId: 'a1', userId, article: text('a1', '发出的')} as const;
  store.dispatch('UPDATE_FEED_DRAFT_SUCCESS', {...answer, sentAt});
  expect(feedDraftDetailInfoById(store.state(), 'f1')).toMatchObject({content: '后来又写的', syncFlag: false});
  store.dispatch('UPDATE_FEED_DRAFT_SUCCESS', {...answer, article: text('a1', '后来又写的'), sentAt: 2000});
  expect(feedDraftDetailInfoById(store.state(), 'f1')).toMatchObject({content: '后来又写的', syncFlag: true});
  clock.mockRestore();
});

test('a draft whose text is missing in the response to its save keeps the local text', () => {
  const store = begun();
  store.dispatch('POST_FEED_DRAFT_SUCCESS', {operType: 'create', feedId: 'local', draftArticleId: 'a0', userId});
  expect(feedDraftDetailInfoById(store.state(), 'local')).toMatchObject({
    content: '第一稿',
    tags: ['散文'],
    syncFlag: false,
  });
});

test('a cover that the author removes is deleted, but an empty article deletes nothing', () => {
  const store = begun();
  const draft = {userId, feedId: 'local', operType: 'create', isLocalFeed: true} as const;
  store.dispatch('UPDATE_LOCAL_FEED_DRAFT', {...draft, article: text('a0', '第二稿', {cover: 'http://x/1.png'})});
  store.dispatch('UPDATE_LOCAL_FEED_DRAFT', {...draft, article: text('a0', '第三稿')});
  expect(feedDraftDetailInfoById(store.state(), 'local')).toMatchObject({
    cover: undefined,
    content: '第三稿',
    isLocalFeed: true,
  });
  // an editor that is closed before it has loaded sends an empty article
  store.dispatch('UPDATE_LOCAL_FEED_DRAFT', {...draft, article: new Article({id: 'a0'})});
  expect(feedDraftDetailInfoById(store.state(), 'local')).toMatchObject({content: '第三稿', title: '题目'});
});

test('a review written offline isn’t overwritten by the backend’s draft, and is published', () => {
  const store = testState(userId);
  store.dispatch('ADD_FEEDLIST_DATAS', {feeds: [new Feed({id: 'f1', reviewCount: 1})]});
  const operType = 'create';
  store.dispatch('CREATE_LOCAL_REVIEW', {
    userId,
    feedId: 'f1',
    review: new Review({id: 'r0', parent: 'f1', creatorId: userId, score: 4}),
    article: text('a0', '写得真好'),
    operType,
  });
  store.dispatch('ADD_FEED_REVIEW_DRAFT', {
    feedId: 'f1',
    userId,
    review: new Review({id: 'r0', parent: 'f1'}),
    article: text('a9', '旧的'),
  });
  expect(getFeedReviewDraft(store.state(), 'f1')).toMatchObject({content: '写得真好', reviewScore: 4});

  store.dispatch('POST_REVIEW_SUCCESS', {
    review: new Review({id: 'r1', parent: 'f1', creatorId: userId, score: 4, articleId: 'a1'}),
    feed: new Feed({id: 'f1', reviewCount: 2, score: 4.5}),
    article: text('a1', '写得真好'),
    draftReviewId: 'r0',
    draftArticleId: 'a0',
  });
  const state = store.state();
  expect(getFeedReviewDraft(state, 'f1')).toBeUndefined();
  expect(reviewById(state, 'r0').id).toBeUndefined();
  expect(feedById(state, 'f1').toJS()).toMatchObject({reviews: ['r1'], reviewCount: 2, score: 4.5});
  expect(state.feed.draftById.size).toBe(0);
});

test('a draft is restored with its feed or review, even if more than 100 other articles are stored', async () => {
  const store = testState(userId);
  const feeds = Array.from({length: 120}, (_, at) => new Feed({id: `seen${at}`, articleId: `text${at}`}));
  store.dispatch('ADD_FEEDLIST_DATAS', {feeds});
  store.dispatch('ADD_STATUSLIST_DATAS', {
    datas: [
      ...feeds.map(({articleId}) => ({article: text(articleId!, '正文')})),
      ...feeds.map(({id}) => ({review: new Review({id: `review${id}`})})),
      {status: new Status({id: 's1', type: 'postFeed'})},
    ],
  });
  store.dispatch('CREATE_LOCAL_FEED', {
    userId,
    feed: new Feed({id: 'own', tags: ['散文'], category: 'originalFeed'}),
    article: text('a0', '草稿'),
    operType: 'create',
  });
  store.dispatch('CREATE_LOCAL_REVIEW', {
    userId,
    feedId: 'seen119',
    review: new Review({id: 'r0', score: 5}),
    article: text('a9', '点评'),
    operType: 'create',
  });
  const {state} = await restart(store.state());
  expect(feedDraftDetailInfoById(state(), 'own')).toMatchObject({
    tags: ['散文'],
    category: 'originalFeed',
    content: '草稿',
  });
  expect(reviewById(state(), 'r0').score).toBe(5);
  expect(state().feed.feedById.size).toBe(102);
  expect(articleById(state(), 'text99').content).toBe('正文');
  expect(articleById(state(), 'text100').id).toBeUndefined();
  expect(statusById(state(), 's1').type).toBe('postFeed');

  const lean = (feedTransformer().save as any)(store.state().feed, true);
  expect(Object.keys(lean.articleById).sort()).toEqual(['a0', 'a9']);
  expect(Object.keys(lean.feedById).sort()).toEqual(['own', 'seen119']);
});
