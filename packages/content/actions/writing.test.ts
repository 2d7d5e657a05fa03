import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {feedId} from '@/backend/seeds/articles';
import {delayResponse, settle} from '@/backend/testBackend.fixture';
import {bindActionCreator} from '@/packages/common/Container';
import {generateUUID} from '@/packages/common/ids';
import {outcome} from '@/packages/common/outcome';
import {loginWithSessionToken, logOut} from '@/packages/user/actions/session';
import {callsOf} from '@/packages/user/actions/startUserStore.fixture';
import {userDetailById} from '@/packages/user/selectors/session';
import {articleById, feedById, feedDraftDetailInfoById} from '../model/feed/selectors';
import {getPrivacyFeeds, getUserFeedDrafts} from '../model/lists/feedList/selectors';
import * as actions from '.';
import {failNextCall, REQUEST_FAILURES} from './networkTrouble.fixture';
import {contentOf, startContent} from './startContent.fixture';

const ME = idFromName('林小满');

/** The parameters that the page of a new article sends. */
const page = (content: string) => ({
  feedType: 'article' as const,
  operType: 'create' as 'create' | 'update',
  category: '' as const,
  title: '风筝的说明文',
  abstract: content,
  content,
  wordCount: content.length,
  images: [] as string[],
  tags: ['说明文'],
  ctrbTags: [] as string[],
});
const posted = (content: string) => ({
  ...page(content),
  isGlobal: false,
  isDraft: true,
  postType: 'fromDraft' as const,
});

async function begin(nickname = '林小满') {
  const {backend, store} = await startContent(nickname);
  backend.db.removeAll('Status', {type: 'postFeedDraft'});
  const run = <P>(create: (params: any) => any, params: P) =>
    outcome(bindActionCreator(create, store.dispatch) as any, params as any);
  const state = () => store.getState();
  const signIn = (name: string) =>
    store.dispatch(loginWithSessionToken({token: openSession(backend.db, idFromName(name))}));
  const texts = (userId = ME) => getUserFeedDrafts(state(), userId).map(({content}) => content);
  /** The ids of the sample data's feeds: `feeds` returns only those that the test has created. */
  const sampleFeeds = new Set(backend.db.find('Feed').map(({objectId}) => objectId));
  const feeds = () => backend.db.find('Feed').filter(({objectId}) => !sampleFeeds.has(objectId));
  const contents = () => feeds().map(feed => contentOf(backend, feed.article));
  return {backend, store, run, state, signIn, texts, feeds, contents};
}

type Saved = {feedId: string; articleId: string; statusId?: string; isLocalFeed: boolean};

test('a text written offline, saved, changed elsewhere and published is one draft and one article', async () => {
  const {backend, run, state, texts, feeds, contents} = await begin();
  failNextCall(backend, 'wexaPostFeedDraft', 'not sent');
  const first = await run(actions.postFeedDraft, page('第一稿'));
  expect(first).toMatchObject({ok: false, error: {isLocalFeed: true}});
  // the page continues to send the ids that the device has chosen, even after the backend has returned others
  const ids: Saved = (first as any).error;
  const save = (content: string) => run(actions.updateFeedDraft, {...page(content), ...ids, error: undefined});
  expect(texts()).toEqual(['第一稿']);

  const saves = await Promise.all([save('第二稿'), save('第三稿'), save('第四稿')]);
  expect(saves.map(({ok}) => ok)).toEqual([true, true, true]);
  await save('第五稿');
  expect([texts(), feeds().length]).toEqual([['第五稿'], 1]);

  const [{objectId, draftId = objectId}] = feeds() as any[];
  const [text] = backend.db.find('Article', ({content}) => content.endsWith('第五稿'));
  failNextCall(backend, 'wexaPostFeedDraft', 'refused');
  expect((await save('离线写的')).ok).toBe(false);
  backend.db.update('Article', text.objectId, {content: '另一台设备写的'});
  await run(actions.fetchUserDrafts, {userId: ME, pagingMode: 'pageLoad'});
  const row = feedDraftDetailInfoById(state(), draftId);
  expect(row).toMatchObject({content: '离线写的', hasRemoteDraft: true, remoteDraft: {content: '另一台设备写的'}});
  await run(actions.resolveConflictDraft, {draftId, isChooseLocal: true});

  const published = await run(actions.postFeed, {...posted('离线写的'), ...ids, error: undefined});
  expect(published).toMatchObject({ok: true, value: {feedId: objectId, point: 5}});
  expect([texts(), contents(), backend.db.find('Status', {owner: ME, type: 'postFeedDraft'})]).toEqual([
    [],
    ['离线写的'],
    [],
  ]);
  expect(articleById(state(), feedById(state(), objectId).articleId).content).toBe('离线写的');
});

test.each(REQUEST_FAILURES)('a text stays when any of its requests is %s, and can be sent again', async trouble => {
  const {backend, run, texts, contents} = await begin();
  failNextCall(backend, 'wexaPostFeedDraft', trouble);
  const first: any = await run(actions.postFeedDraft, page('甲'));
  expect([first.ok, texts()]).toEqual([false, ['甲']]);
  const ids = {feedId: first.error.feedId, articleId: first.error.articleId, isLocalFeed: true};
  failNextCall(backend, 'wexaPostFeedDraft', trouble);
  expect([(await run(actions.updateFeedDraft, {...page('甲乙'), ...ids})).ok, texts()]).toEqual([false, ['甲乙']]);
  expect([(await run(actions.updateFeedDraft, {...page('甲乙'), ...ids})).ok, texts()]).toEqual([true, ['甲乙']]);
  failNextCall(backend, 'wexaPostFeed', trouble);
  expect([(await run(actions.postFeed, {...posted('甲乙丙'), ...ids})).ok, texts()]).toEqual([false, ['甲乙丙']]);
  expect([(await run(actions.postFeed, {...posted('甲乙丙'), ...ids})).ok, texts()]).toEqual([true, []]);
  expect(contents().filter(Boolean)).toEqual(['甲乙丙']);

  const {value}: any = await run(actions.postFeedDraft, page('作废'));
  const row = {parentId: value.feedId, parentType: 'feed'};
  failNextCall(backend, 'wexaDeleteDraft', trouble);
  expect([(await run(actions.deleteDraft, row)).ok, texts()]).toEqual([false, ['作废']]);
  expect([(await run(actions.deleteDraft, row)).ok, texts()]).toEqual([true, []]);
});

test.each([
  ['refuses the draft', 403, true],
  ['times out while saving the draft', 124, false],
])('if the backend %s, a new text is published only if no draft can be left there', async (_, code, ok) => {
  const {backend, run, texts, contents} = await begin();
  backend.control.answer({func: 'wexaPostFeedDraft', error: {code, message: '不行'}, times: 1});
  expect(await run(actions.postFeed, {...posted('甲'), isDraft: false, postType: 'direct'})).toMatchObject({ok});
  expect([texts(), contents()]).toEqual(ok ? [[], ['甲']] : [['甲'], []]);
});

test('a text with an id from its page never becomes two articles, even if its requests overlap', async () => {
  const {backend, run, texts, contents} = await begin();
  const named = {feedId: generateUUID()};
  const all = await Promise.all([
    run(actions.postFeedDraft, {...page('一'), ...named}),
    run(actions.postFeedDraft, {...page('一二'), ...named}),
    run(actions.postFeed, {...posted('一二三'), ...named, isDraft: false, postType: 'direct'}),
  ]);
  expect(all.map(({ok}) => ok)).toEqual([true, true, true]);
  expect([texts(), contents()]).toEqual([[], ['一二三']]);
  expect(callsOf(backend, 'wexaPostFeedDraft')).toHaveLength(1);
});

test('text that is typed during a save or a publish is kept', async () => {
  const {backend, run, state, texts} = await begin();
  const {value: ids}: any = await run(actions.postFeedDraft, page('一'));
  const answerSave = delayResponse(backend, {func: 'wexaPostFeedDraft'});
  const saving = run(actions.updateFeedDraft, {...page('一二'), ...ids});
  await settle();
  failNextCall(backend, 'wexaPostFeedDraft', 'not sent');
  await Promise.all([saving, run(actions.updateFeedDraft, {...page('一二三'), ...ids}), answerSave()]);
  expect(getUserFeedDrafts(state(), ME)).toMatchObject([{content: '一二三', syncFlag: false, isLocalFeed: false}]);

  const answer = delayResponse(backend, {func: 'wexaPostFeed'});
  const publishing = run(actions.postFeed, {...posted('一二三'), ...ids});
  await settle();
  failNextCall(backend, 'wexaPostFeedDraft', 'refused');
  const last = run(actions.updateFeedDraft, {...page('一二三四'), ...ids});
  await answer();
  expect([await last, await publishing].map(({ok}) => ok)).toEqual([false, true]);
  expect(texts()).toEqual(['一二三四']);
  expect(feedDraftDetailInfoById(state(), ids.feedId)).toMatchObject({parentOperType: 'update', syncFlag: false});
  expect(articleById(state(), feedById(state(), ids.feedId).articleId).content).toBe('一二三');
});

test('a text is never sent in the name of the next user, who doesn’t see it either', async () => {
  const {backend, store, run, state, signIn, texts, feeds} = await begin();
  const other = idFromName('许多多');
  const answerSave = delayResponse(backend, {func: 'wexaPostFeedDraft'});
  const ids = {feedId: generateUUID()};
  const saving = run(actions.postFeedDraft, {...page('日记'), ...ids});
  await settle();
  const publishing = run(actions.postFeed, {...posted('日记，完'), ...ids, privacy: true});
  await store.dispatch(logOut());
  await signIn('许多多');
  await answerSave();
  expect([await saving, await publishing].map(({ok}) => ok)).toEqual([true, false]);
  expect(feeds().map(({creator}) => creator)).toEqual([ME]);
  expect(callsOf(backend, 'wexaPostFeed')).toEqual([]);
  expect([texts(), texts(other), JSON.stringify(state().feed.articleById).includes('日记')]).toEqual([[], [], false]);

  await store.dispatch(logOut());
  await signIn('林小满');
  expect(getUserFeedDrafts(state(), ME)).toMatchObject([{content: '日记，完', privacy: true}]);
  const [{draftId, articleId}] = getUserFeedDrafts(state(), ME);
  const answer = delayResponse(backend, {func: 'wexaPostFeed'});
  const late = run(actions.postFeed, {...posted('日记，完'), feedId: draftId, articleId, privacy: true});
  await settle();
  await store.dispatch(logOut());
  await signIn('许多多');
  await answer();
  expect((await late).ok).toBe(true);
  expect(JSON.stringify(state().feed)).not.toContain('日记');
  await signIn('林小满');
  expect(texts()).toEqual([]);
});

test('a private text stays private through every save, and isn’t in its author’s counts', async () => {
  const {backend, run, state, feeds} = await begin();
  const wordCount = () => userDetailById(state(), ME).wordCount;
  const before = wordCount();
  failNextCall(backend, 'wexaPostFeed', 'not sent');
  await run(actions.postFeed, {...posted('秘密'), isDraft: false, postType: 'direct', privacy: true});
  const row = () => getUserFeedDrafts(state(), ME)[0];
  expect(row()).toMatchObject({content: '秘密', privacy: true});
  const {draftId, articleId, isLocalFeed} = row();
  await run(actions.updateFeedDraft, {...page('秘密二'), feedId: draftId, articleId, isLocalFeed});
  await run(actions.fetchUserDrafts, {userId: ME, pagingMode: 'pageLoad'});
  expect(row()).toMatchObject({content: '秘密二', privacy: true, syncFlag: true});

  const {value}: any = await run(actions.postFeed, {...posted('秘密二'), feedId: row().draftId, privacy: true});
  expect([feeds()[0].privacy, wordCount()]).toEqual([true, before]);
  expect(getPrivacyFeeds(state(), ME).map(({feed}) => feed.id)).toEqual([value.feedId]);
  const open = {feedId: value.feedId, privacy: false, tags: [], ctrbTags: []};
  failNextCall(backend, 'wexaUpdateFeed', 'refused');
  expect((await run(actions.updateFeedPrivacyStatus, open)).ok).toBe(false);
  expect(feedById(state(), value.feedId).privacy).toBe(true);
  expect((await run(actions.updateFeedPrivacyStatus, open)).ok).toBe(true);
  expect([feedById(state(), value.feedId).privacy, getPrivacyFeeds(state(), ME)]).toEqual([false, []]);
});

test('editing an article publishes a new version and changes its author’s word count by the difference', async () => {
  const {backend, run, state, texts} = await begin();
  const id = feedId('外婆的秤');
  await run(actions.fetchFeedContent, {feedId: id});
  await settle();
  const {wordCount: words, articleId, reviews} = feedById(state(), id);
  const {wordCount, articleCount} = userDetailById(state(), ME);
  const edit = (content: string) => ({...page(content), operType: 'update' as const, feedId: id});
  for (const trouble of REQUEST_FAILURES.slice(0, 2)) {
    failNextCall(backend, 'wexaPostFeed', trouble);
    const {ok} = await run(actions.updateFeed, {...posted('新的'), ...edit('新的'), postType: 'direct'});
    expect([ok, texts(), feedById(state(), id).articleId]).toEqual([false, ['新的'], articleId]);
  }
  const {value: ids}: any = await run(actions.postFeedDraft, edit('新的文字'));
  expect([ids.feedId, texts()]).toEqual([id, ['新的文字']]);
  expect(backend.db.getOrThrow('Feed', id).article).toBe(articleId);
  const {ok} = await run(actions.updateFeed, {...posted('新的文字'), ...edit('新的文字'), ...ids});
  expect([ok, texts(), feedById(state(), id).reviews]).toEqual([true, [], reviews]);
  expect(userDetailById(state(), ME).toObject()).toMatchObject({articleCount, wordCount: wordCount + 4 - words});
});

test('publishing a draft restores an article whose text was deleted, and counts all its words', async () => {
  const {run, state} = await begin();
  const id = feedId('外婆的秤');
  await run(actions.fetchFeedContent, {feedId: id});
  await settle();
  const {value: ids}: any = await run(actions.postFeedDraft, {...page('又一稿'), operType: 'update', feedId: id});
  await run(actions.deleteFeed, {feedId: id, active: 2});
  const {wordCount} = userDetailById(state(), ME);
  expect((await run(actions.updateFeed, {...posted('又一稿'), ...ids})).ok).toBe(true);
  expect([feedById(state(), id).active, userDetailById(state(), ME).wordCount]).toEqual([1, wordCount + 3]);
});

test('a publish with an empty response is a success', async () => {
  const {backend, run, texts} = await begin();
  failNextCall(backend, 'wexaPostFeedDraft', 'refused');
  backend.control.answer({func: 'wexaPostFeed', answer: {}, times: 1});
  expect(await run(actions.postFeed, posted('发出去了'))).toMatchObject({ok: true, value: {feedId: undefined}});
  expect(texts()).toEqual([]);
});

test('a one-line post is published without a draft', async () => {
  const {backend, run, texts, contents} = await begin();
  const line = {...posted('今天有风'), feedType: 'sentence', title: '', isDraft: false, postType: 'direct'};
  expect((await run(actions.postFeed, line)).ok).toBe(true);
  expect([texts(), contents(), callsOf(backend, 'wexaPostFeedDraft')]).toEqual([[], ['今天有风'], []]);
});

test('unsent changes to an article that was deleted elsewhere can be published as a new article', async () => {
  const {backend, run, state, texts, contents} = await begin();
  const id = feedId('给妹妹的说明书');
  await run(actions.fetchFeedContent, {feedId: id});
  failNextCall(backend, 'wexaPostFeedDraft', 'not sent');
  await run(actions.postFeedDraft, {...page('第二版'), operType: 'update', feedId: id});
  backend.db.update('Feed', id, {active: 0});
  expect((await run(actions.fetchFeedContent, {feedId: id, noCache: true})).ok).toBe(false);
  const [{draftId, articleId, isLocalFeed, parentOperType}] = getUserFeedDrafts(state(), ME);
  expect(parentOperType).toBe('create');
  expect((await run(actions.postFeed, {...posted('第二版'), feedId: draftId, articleId, isLocalFeed})).ok).toBe(true);
  expect([texts(), contents()]).toEqual([[], ['第二版']]);
});

test.each([
  ['deleted', actions.deleteFeed, 'wexaDeleteFeed', '被窝里的灯', {active: 2}],
  ['destroyed', actions.destroyFeed, 'wexaDestroyFeed', '被窝里的灯', {creatorId: ME}],
] as const)('an article is removed only after the backend has %s it', async (_, remove, func, title, asked) => {
  const {backend, run, state} = await begin();
  const id = feedId(title);
  await run(actions.fetchFeedContent, {feedId: id});
  const {wordCount} = feedById(state(), id);
  const before = userDetailById(state(), ME);
  failNextCall(backend, func, 'refused');
  expect([(await run(remove, {feedId: id, ...asked})).ok, feedById(state(), id).active]).toEqual([false, 1]);
  expect([(await run(remove, {feedId: id, ...asked})).ok, feedById(state(), id).id]).toEqual([true, undefined]);
  const after = userDetailById(state(), ME);
  expect([before.articleCount - after.articleCount, before.wordCount - after.wordCount]).toEqual([1, wordCount]);
});

test('deleting an article with comments deletes only its text, and subtracts its words', async () => {
  const {run, state} = await begin();
  const id = feedId('外婆的秤');
  await run(actions.fetchFeedContent, {feedId: id});
  const before = userDetailById(state(), ME);
  const {ok, value}: any = await run(actions.deleteFeed, {feedId: id, active: 2, deleteTimelineFlag: true});
  expect([ok, value.isDestroy, feedById(state(), id).active]).toEqual([true, false, 2]);
  const after = userDetailById(state(), ME);
  expect([after.articleCount, after.wordCount < before.wordCount]).toEqual([before.articleCount, true]);
});
