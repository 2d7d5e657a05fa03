import {damagedCopies} from '@/packages/common/damaged.fixture';
import {testState} from '../lists/testState';
import {Article} from '../records/feed/Article';
import {Feed} from '../records/feed/Feed';
import {Status} from '../records/feed/Status';
import {feedTransformer} from './persistTransform';
import {articleById, draftById, feedById, statusById} from './selectors';

test.each([
  ['', 'u1'],
  [', also after another user has signed in', 'u2'],
])('an unsaved text is restored even if other saved data are damaged%s', async (_when, last) => {
  const written = testState('u1');
  written.dispatch('CREATE_LOCAL_FEED', {
    userId: 'u1',
    feed: new Feed({id: 'f1', feedType: 'article', creatorId: 'u1', draftArticleId: 'a1'}),
    article: new Article({id: 'a1', title: '题目', content: '写了一晚上的字'}),
    operType: 'create',
  });
  written.dispatch('LOGIN_AFTER_REGISTER_SUCCEED', {activeUserId: last});
  const {save, restore} = feedTransformer();
  const saved = JSON.parse(JSON.stringify(await save(written.state().feed)));
  const isThere = (wrong: any) =>
    [wrong, wrong?.unsent?.u1].some(
      texts => texts?.articleById?.a1?.content === '写了一晚上的字' && texts.draftById?.f1?.articleId === 'a1',
    );

  const wrongs = [...damagedCopies(saved)].filter(isThere);
  expect(wrongs.length).toBeGreaterThan(100);
  for (const wrong of wrongs) {
    const {dispatch, state} = testState();
    dispatch('REHYDRATE', {user: {activeUser: last}, feed: await restore(wrong)});
    for (const activeUserId of ['u2', 'u1']) dispatch('LOGIN_AFTER_REGISTER_SUCCEED', {activeUserId});
    const {articleId, draftId, syncFlag} = draftById(state(), 'f1');
    expect([draftId, syncFlag, articleById(state(), articleId).content]).toEqual(['f1', false, '写了一晚上的字']);
    expect(typeof (feedById(state(), 'f1').title ?? '')).toBe('string');
  }
});

test('restored data are merged into the store, and empty no field there', async () => {
  const {save, restore} = feedTransformer();
  const before = testState();
  const row = (id: string, fields: object) => ({status: new Status({id, ...fields}), feed: new Feed({id})});
  before.dispatch('ADD_STATUSLIST_DATAS', {
    datas: [row('one', {content: 'f1', type: 'postFeed'}), row('two', {group: 'g'})],
  });
  const saved = JSON.parse(JSON.stringify(await save(before.state().feed)));
  saved.statusById.one.type = {wrong: true};

  const {dispatch, state} = testState();
  dispatch('ADD_STATUSLIST_DATAS', {datas: [row('one', {type: 'postReview', group: 'here'})]});
  dispatch('REHYDRATE', {feed: await restore(saved)});
  expect(statusById(state(), 'one').toObject()).toMatchObject({type: 'postReview', content: 'f1', group: 'here'});
  expect([...state().feed.statusById.keys(), ...state().feed.feedById.keys()]).toEqual(['one', 'two', 'one', 'two']);
});
