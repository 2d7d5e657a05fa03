/** @jest-environment node */

import {hasNewer, writingProps} from '@/app/cells/article/openDraft';
import {idOf} from '@/backend/ids';
import {inProcess} from '@/backend/inProcess';
import {openSession} from '@/backend/people/sessions';
import {dropDraft} from '@/backend/writing/texts';
import {action} from '@/packages/common/actions';
import {bind} from '@/packages/common/Container';
import {generateUUID} from '@/packages/common/ids';
import {outcome} from '@/packages/common/outcome';
import {disturb} from '@/packages/content/actions/cutLine.fixture';
import {deleteDraft, resolveConflictDraft} from '@/packages/content/actions/feedDrafts';
import {fetchUserDrafts} from '@/packages/content/actions/feedLists';
import {contentOf, startContent} from '@/packages/content/actions/testing';
import {fetchNewestText} from '@/packages/content/actions/textQuestions';
import {withName} from '@/packages/content/model/feed/textNames';
import {getUserFeedDrafts} from '@/packages/content/model/lists/feedList/selectors';
import {setStore} from './currentStore';
import {keepPicture} from './pickedPictures';
import {keepText, publishText, saveText, saveTexts} from './textWorker';
import {uploadFile} from './upload';

jest.mock('./upload', () => ({uploadFile: jest.fn(() => Promise.reject(new Error('down')))}));
jest.mock('@/app/platform/network', () => ({onReconnected: () => () => undefined}));

const ME = idOf('林小满');
const REQUEST = {tags: [], ctrbTags: [], privacy: false, subCategory: undefined, isGlobal: false};

async function begin() {
  const {backend, store} = await startContent('林小满');
  setStore(store as any);
  for (const {objectId} of backend.db.find('Feed', {creator: ME})) backend.db.remove('Feed', objectId);
  backend.db.removeAll('Status', {type: 'postFeedDraft'});
  const write = (textId: string, title: string, content: string, more: object = {}) =>
    store.dispatch(
      keepText({
        ...{textId, feedId: textId, platform: 'android', feedType: 'article', operType: 'create'},
        ...{title, content, abstract: '', wordCount: content.length, images: [], category: '', tags: [], ctrbTags: []},
        ...more,
      }),
    );
  /** What another device does with a text. */
  async function elsewhere(func: string, title: string, content: string, more: object = {}) {
    const answer: any = await inProcess(backend).request(`http://backend.test/1.1/functions/${func}`, {
      method: 'POST',
      headers: {'x-lc-session': openSession(backend.db, ME)},
      data: {
        ...{feedType: 'article', operType: 'create', draftOperType: 'create', postType: 'direct', category: ''},
        ...{
          title,
          content,
          abstract: '',
          cover: '',
          wordCount: 9,
          tags: [],
          ctrbTags: [],
          isDraft: false,
          isGlobal: false,
        },
        ...more,
      },
    });
    return answer.data.result.feed.objectId as string;
  }
  const plain = (id?: string) => {
    const article = backend.db.get('Article', id);
    return article && `${article.title}：${contentOf(backend, id)}`;
  };
  /** All that the backend holds. */
  const held = () => ({
    articles: backend.db.find('Feed', {creator: ME}).flatMap(({article}) => plain(article) ?? []),
    drafts: backend.db.find('Status', {type: 'postFeedDraft'}).map(({draft}) => plain(draft)),
  });
  /** Another window opened the only draft that the backend holds, went on, and has ended since. */
  function leave(name: string, title: string, content: string) {
    const [{content: feedId, draft: articleId}] = backend.db.find('Status', {type: 'postFeedDraft'});
    const {updatedAt: savedAt} = backend.db.need('Article', articleId);
    const ids = {draftId: feedId, textId: feedId, feedId, articleId, userId: ME, name};
    const here = {syncFlag: false, isLocalFeed: false, updatedAt: 1, savedAt};
    const text: any = {
      draft: {...ids, ...here, draftType: 'feed', parentOperType: 'create'},
      article: {id: articleId, title, content},
      feed: {id: feedId, category: 'originalFeed'},
    };
    store.dispatch(action('RESTORE_DRAFTS', {userId: ME, texts: [text]}));
  }
  /** Others than those that are there have been saved since. */
  async function fillFirstPage() {
    for (let number = 1; number <= 21; number += 1) {
      await elsewhere('wexaPostFeedDraft', `草稿${number}`, `<p>${number}</p>`);
    }
    // so long after the last answer that the backend is asked
    jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
  }
  const save = (textId: string) => store.dispatch(saveText(textId));
  const rows = () => getUserFeedDrafts(store.getState(), ME);
  return {text: generateUUID(), backend, store, write, elsewhere, held, leave, fillFirstPage, save, rows};
}

test.each(['not sent', 'not answered'] as const)(
  'a new text never takes the place of one with the same title, its first save %s',
  async trouble => {
    const {text, backend, write, elsewhere, held, save} = await begin();
    const feedId = await elsewhere('wexaPostFeed', '周记', '<p>上周</p>');
    await elsewhere('wexaPostFeedDraft', '周记', '<p>上周，改过</p>', {feedId, operType: 'update'});
    await elsewhere('wexaPostFeedDraft', '周记', '');
    write(text, '周记', '');
    disturb(backend, 'wexaPostFeedDraft', trouble);
    expect(await save(text)).toBe(false);
    write(text, '周记', '<p>这周</p>');
    expect(await save(text)).toBe(true);
    expect(held()).toEqual({
      articles: ['周记：<p>上周</p>'],
      drafts: ['周记：<p>上周，改过</p>', '周记：', '周记：<p>这周</p>'],
    });
  },
);

test('last week’s article stands in nobody’s way', async () => {
  const {text, backend, store, write, elsewhere, held, save} = await begin();
  await elsewhere('wexaPostFeed', '周记', '');
  write(text, '周记', '');
  disturb(backend, 'wexaPostFeedDraft', 'not sent');
  await save(text);
  write(text, '周记', '<p>这周</p>');
  expect(await store.dispatch(publishText(text, REQUEST))).toMatchObject({ok: true});
  expect(held()).toEqual({articles: ['周记：', '周记：<p>这周</p>'], drafts: []});
});

test.each([
  ['ends when it has nothing new', '<p>一</p>', ['日记：<p>一二</p>'], false],
  ['waits for its writer’s choice when both went on', '<p>一，这里</p>', ['日记：<p>一二</p>'], true],
])('of two drafts that are one text, the one that the backend never named %s', async (_, words, drafts, isAsked) => {
  const {text, backend, store, write, held, leave, save, rows} = await begin();
  write(text, '日记', '<p>一</p>');
  disturb(backend, 'wexaPostFeedDraft', 'not answered');
  await save(text);
  write(text, '日记', words);
  leave(text, '日记', '<p>一二</p>');
  expect(rows()).toHaveLength(2);
  await store.dispatch(saveTexts());
  expect(held()).toEqual({articles: [], drafts});
  expect(rows()).toHaveLength(1);
  expect(Boolean(rows()[0].hasRemoteDraft)).toBe(isAsked);
});

test.each([
  ['that waits for a picture is asked for once more', '日记', 'picture', false],
  ['without a word stands in nobody’s way', '', '', true],
])('a second draft of a text %s', async (_, title, kind, isSaved) => {
  const {text, backend, store, write, leave, save, rows} = await begin();
  const picture = kind && (await keepPicture({mime: 'image/png', data: 'AA'} as any));
  write(text, '日记', '<p>一</p>');
  disturb(backend, 'wexaPostFeedDraft', 'not answered');
  await save(text);
  write(text, '日记', '<p>一，这里</p>');
  leave(text, title, picture && `<p>一<img src="${picture}"></p>`);
  const {request} = backend;
  let calls = 0;
  backend.request = async call => {
    calls += 1;
    if (calls > 20) throw new Error('It never ends');
    return request(call);
  };
  await store.dispatch(saveTexts());
  expect(calls).toBeLessThan(10);
  expect(rows().find(({content}) => content === '<p>一，这里</p>')).toMatchObject({syncFlag: isSaved});
});

/** Another device has published a draft, on which its writer goes on here. */
async function beginTaken(published: string, here: string) {
  const begun = await begin();
  const {text, write, elsewhere, save, rows} = begun;
  write(text, '桂花', '<p>一</p>');
  await save(text);
  const [{feedId = ''}] = rows();
  await elsewhere('wexaPostFeed', '桂花', published, {feedId});
  write(text, '桂花', here);
  return {...begun, feedId};
}

test('who chooses the article that another device made of his draft goes on with that one', async () => {
  const {text, store, write, held, save, rows} = await beginTaken('<p>一，发了</p>', '<p>一二</p>');
  // so long after the last answer that the backend is asked
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
  expect(await save(text)).toBe(false);
  const {remoteDraft} = rows()[0];
  store.dispatch(resolveConflictDraft({draftId: rows()[0].draftId!, isChooseLocal: false}));
  const {operType, publishedId, ...page} = writingProps(remoteDraft!);
  write(page.feedId!, '桂花', '<p>一，发了，改了</p>', {operType, basis: {publishedId}});
  expect(await store.dispatch(publishText(page.feedId!, REQUEST))).toMatchObject({ok: true});
  expect(held()).toEqual({articles: ['桂花：<p>一，发了，改了</p>'], drafts: []});
});

test('who chooses an article deletes nothing that another device has begun on it since', async () => {
  const {text, store, elsewhere, held, rows, feedId} = await beginTaken('<p>一，发了</p>', '<p>一二</p>');
  expect(await store.dispatch(publishText(text, REQUEST))).toEqual({ok: false, error: 'overtaken'});
  await elsewhere('wexaPostFeedDraft', '桂花', '<p>一，发了，又</p>', {feedId, operType: 'update'});
  await store.dispatch(resolveConflictDraft({draftId: rows()[0].draftId!, isChooseLocal: false}));
  expect(held()).toEqual({articles: ['桂花：<p>一，发了</p>'], drafts: ['桂花：<p>一，发了，又</p>']});
});

test('whoever deletes a draft learns first that another device has written on it', async () => {
  const {text, backend, write, elsewhere, save, rows} = await begin();
  write(text, '桂花', '<p>一</p>');
  await save(text);
  const [row] = rows();
  const known = [await hasNewer(row)];
  await elsewhere('wexaPostFeedDraft', '桂花', '<p>一二</p>', {feedId: row.feedId, draftOperType: 'update'});
  disturb(backend, 'wexaFetchFeedContentSimple', 'not sent');
  const unheard = await hasNewer(row);
  known.push(await hasNewer(row), await hasNewer(rows()[0]));
  expect([unheard, known, rows()[0].content]).toEqual([undefined, [false, true, false], '<p>一二</p>']);
});

test('a picture that went up since a draft was shown makes nothing newer', async () => {
  const {text, store, write, held, save, rows} = await begin();
  write(text, '桂花', '<p>一</p>');
  await save(text);
  const picture = await keepPicture({mime: 'image/png', data: 'AA'} as any);
  write(text, '桂花', `<p>一<img src="${picture}"></p>`);
  const [row] = rows();
  jest.mocked(uploadFile).mockResolvedValueOnce({savedPos: 'https://pictures.example/1.png'} as any);
  await save(text);
  await store.dispatch(saveTexts());
  expect([held().drafts, await hasNewer(row)]).toEqual([[expect.stringContaining('https://pictures')], false]);
});

test('new words that he means for himself don’t go to all who read the article', async () => {
  const {text, store, held, rows} = await beginTaken('<p>一</p>', '<p>一，悄悄话</p>');
  const [{draftId = ''}] = rows();
  const publish = (privacy: boolean) => store.dispatch(publishText(text, {...REQUEST, privacy}));
  const tries = [await publish(true)];
  store.dispatch(resolveConflictDraft({draftId, isChooseLocal: true}));
  tries.push(await publish(true));
  expect(tries).toEqual([
    {ok: false, error: 'overtaken'},
    {ok: false, error: 'public'},
  ]);
  expect(held().articles).toEqual(['桂花：<p>一</p>']);
  expect(await publish(false)).toMatchObject({ok: true});
  expect(held()).toEqual({articles: ['桂花：<p>一，悄悄话</p>'], drafts: []});
});

test('what is written while a text that was given up is still being deleted stays', async () => {
  const {backend, store, write, elsewhere, held, save, rows} = await begin();
  const feedId = await elsewhere('wexaPostFeed', '日记', '<p>一</p>');
  await store.dispatch(fetchNewestText({feedId}));
  const basis = {publishedId: backend.db.need('Feed', feedId).article};
  write(feedId, '日记', '<p>一二</p>', {operType: 'update', basis});
  await save(feedId);
  await elsewhere('wexaPostFeed', '日记', '<p>甲</p>', {feedId, operType: 'update', isEdited: true});
  expect(await store.dispatch(publishText(feedId, REQUEST))).toEqual({ok: false, error: 'overtaken'});
  const [{draftId = '', savedAt, remoteDraft}] = rows();
  const deletion = store.dispatch(resolveConflictDraft({draftId, isChooseLocal: false}));
  const {publishedId} = remoteDraft!;
  write(feedId, '日记', '<p>甲乙</p>', {operType: 'update', basis: {publishedId, savedAt}});
  await deletion;
  expect(rows()).toMatchObject([{content: '<p>甲乙</p>'}]);
  await save(feedId);
  expect(held()).toEqual({articles: ['日记：<p>甲</p>'], drafts: ['日记：<p>甲乙</p>']});
});

describe('of an article that two devices correct', () => {
  type Begun = Awaited<ReturnType<typeof begin>>;

  /** Both have begun: the other one has saved its text, this one is asked to choose. */
  async function beginBoth() {
    const begun = await begin();
    const {backend, store, write, elsewhere, save, rows} = begun;
    const feedId = await elsewhere('wexaPostFeed', '日记', '<p>一</p>');
    await store.dispatch(fetchNewestText({feedId}));
    const basis = {publishedId: backend.db.need('Feed', feedId).article};
    const correct = (func: string, content: string) => elsewhere(func, '日记', content, {feedId, operType: 'update'});
    await correct('wexaPostFeedDraft', '<p>甲</p>');
    write(feedId, '日记', '<p>一二</p>', {operType: 'update', basis});
    expect(await save(feedId)).toBe(false);
    const publish = () => store.dispatch(publishText(feedId, REQUEST));
    const offered = () => rows().map(({content, remoteDraft}) => [content, remoteDraft?.content]);
    expect(offered()).toEqual([['<p>一二</p>', '<p>甲</p>']]);
    return {...begun, feedId, correct, publish, offered};
  }

  test.each<[string, (begun: Begun, feedId: string) => Promise<unknown>]>([
    ['publishes', ({store}, feedId) => store.dispatch(publishText(feedId, REQUEST))],
    ['opens either text again', ({store}, feedId) => store.dispatch(fetchNewestText({feedId}))],
  ])('the newest text of the other one is offered to whoever %s', async (_, look) => {
    const {feedId, correct, publish, offered, held, ...begun} = await beginBoth();
    for (const [func, text] of [
      ['wexaPostFeed', '<p>乙</p>'],
      ['wexaPostFeed', '<p>丙</p>'],
      ['wexaPostFeedDraft', '<p>丁</p>'],
      ['wexaPostFeed', '<p>戊</p>'],
    ]) {
      await correct(func, text);
      await look(begun as Begun, feedId);
      expect(offered()).toEqual([['<p>一二</p>', text]]);
    }
    // he keeps his own, but not in place of what came since
    begun.store.dispatch(resolveConflictDraft({draftId: feedId, isChooseLocal: true}));
    await correct('wexaPostFeed', '<p>己</p>');
    expect(await publish()).toEqual({ok: false, error: 'overtaken'});
    expect(offered()).toEqual([['<p>一二</p>', '<p>己</p>']]);
    begun.store.dispatch(resolveConflictDraft({draftId: feedId, isChooseLocal: true}));
    expect(await publish()).toMatchObject({ok: true});
    expect(held()).toEqual({articles: ['日记：<p>一二</p>'], drafts: []});
  });

  test('nothing is offered that the other one has deleted, and the next save goes through', async () => {
    const {backend, feedId, publish, offered, held, save} = await beginBoth();
    dropDraft(backend.db, feedId, ME);
    disturb(backend, 'wexaPostFeed', 'refused');
    expect(await publish()).toMatchObject({ok: false});
    expect([offered(), await save(feedId)]).toEqual([[['<p>一二</p>', undefined]], true]);
    expect(await publish()).toMatchObject({ok: true});
    expect(held()).toEqual({articles: ['日记：<p>一二</p>'], drafts: []});
  });
});

test('a cover that is chosen after a publish without an answer waits for the next one', async () => {
  const {text, backend, store, write, held, save, rows} = await begin();
  write(text, '桂花', '<p>一</p>');
  await save(text);
  disturb(backend, 'wexaPostFeed', 'not answered');
  expect(await store.dispatch(publishText(text, REQUEST))).toMatchObject({ok: false});
  write(text, '桂花', '<p>一</p>', {images: ['https://files.test/a.png']});
  await store.dispatch(saveTexts());
  expect(rows()).toMatchObject([{cover: 'https://files.test/a.png', parentOperType: 'update'}]);
  expect(await store.dispatch(publishText(text, REQUEST))).toMatchObject({ok: true});
  expect([held().articles, rows()]).toEqual([['桂花：<p>一</p>'], []]);
  expect(backend.db.first('Feed', {creator: ME})?.cover).toBe('https://files.test/a.png');
});

test('a text whose first answer was lost isn’t saved before its pictures are there', async () => {
  const {text, backend, write, save, rows} = await begin();
  write(text, '桂花', '<p>一</p>', {images: [`picked:${'a'.repeat(32)}`]});
  disturb(backend, 'wexaPostFeedDraft', 'not answered');
  await save(text);
  await save(text);
  expect(rows()).toMatchObject([{isLocalFeed: false, syncFlag: true}]);
});

test('where a text is to go is a change, too', async () => {
  const {text, backend, write, save, rows} = await begin();
  write(text, '桂花', '<p>一</p>');
  await save(text);
  write(text, '桂花', '<p>一</p>', {tags: ['随笔']});
  expect(rows()).toMatchObject([{syncFlag: false}]);
  await save(text);
  expect(backend.db.first('Feed', {creator: ME})?.tags).toEqual(['随笔']);
});

test('where a text is to go stays when the answer to its first save comes late', async () => {
  const {text, backend, store, write, save, rows} = await begin();
  write(text, '桂花', '<p>一</p>');
  disturb(backend, 'wexaPostFeedDraft', 'not answered');
  await save(text);
  write(text, '桂花', '<p>一</p>', {tags: ['随笔']});
  await store.dispatch(fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
  expect(rows()).toMatchObject([{isLocalFeed: false, syncFlag: false, tags: ['随笔']}]);
  await save(text);
  expect(backend.db.first('Feed', {creator: ME})?.tags).toEqual(['随笔']);
});

test.each([
  ['a whole text', '<p>一</p>', ['桂花：<p>一二</p>']],
  ['a title, which many texts share', '', ['桂花：', '桂花：<p>一二</p>']],
])('without a name %s is taken for the one that went out only when it says the same', async (_, content, drafts) => {
  const {text, backend, write, held, save} = await begin();
  write(text, '桂花', content);
  disturb(backend, 'wexaPostFeedDraft', 'not answered');
  await save(text);
  // another program dropped it
  const [{draft}] = backend.db.find('Status', {type: 'postFeedDraft'});
  backend.db.update('Article', draft!, {content});
  write(text, '桂花', '<p>一二</p>');
  await save(text);
  expect(held().drafts).toEqual(drafts);
});

describe('somebody with more drafts than a page holds', () => {
  const others = Array.from({length: 21}, (_, at) => `草稿${at + 1}：<p>${at + 1}</p>`);

  test.each([
    ['chooses between what two devices wrote', '<p>一，那里</p>', false],
    ['goes on with a draft that nobody else changed', undefined, true],
  ])('%s', async (_, there, isSaved) => {
    const {text, write, elsewhere, held, fillFirstPage, save, rows} = await begin();
    write(text, '日记', '<p>一</p>');
    await save(text);
    const [{feedId}] = rows();
    if (there) await elsewhere('wexaPostFeedDraft', '日记', there, {feedId});
    await fillFirstPage();
    write(text, '日记', '<p>一，这里</p>');
    expect(await save(text)).toBe(isSaved);
    expect(held().drafts).toContain(`日记：${there ?? '<p>一，这里</p>'}`);
    expect(Boolean(rows().find(row => row.feedId === feedId)?.hasRemoteDraft)).toBe(!isSaved);
  });

  test('publishes no old draft over a newer article', async () => {
    const {text, store, write, elsewhere, held, fillFirstPage, save, rows} = await begin();
    write(text, '日记', '<p>一</p>');
    await save(text);
    await elsewhere('wexaPostFeed', '日记', '<p>一，发了</p>', {feedId: rows()[0].feedId});
    await fillFirstPage();
    write(text, '日记', '<p>一，这里</p>');
    expect(await store.dispatch(publishText(text, REQUEST))).toEqual({ok: false, error: 'overtaken'});
    expect(held().articles).toEqual(['日记：<p>一，发了</p>']);
  });

  test('has a text once whose first answer was lost', async () => {
    const {text, backend, write, held, fillFirstPage, save, rows} = await begin();
    write(text, '日记', '<p>一</p>');
    disturb(backend, 'wexaPostFeedDraft', 'not answered');
    await save(text);
    await fillFirstPage();
    write(text, '日记', '<p>一二</p>');
    expect(await save(text)).toBe(true);
    expect(held().drafts).toEqual(['日记：<p>一二</p>', ...others]);
    expect(rows()).toHaveLength(22);
  });

  test('goes on with what he wrote on an article that he deleted elsewhere', async () => {
    const {backend, store, write, elsewhere, held, fillFirstPage, save} = await begin();
    const feedId = await elsewhere('wexaPostFeed', '日记', '<p>一</p>');
    await store.dispatch(fetchNewestText({feedId}));
    const basis = {publishedId: backend.db.need('Feed', feedId).article};
    write(feedId, '日记', '<p>一二</p>', {operType: 'update', basis});
    expect(await save(feedId)).toBe(true);
    await fillFirstPage();
    backend.db.update('Feed', feedId, {active: 0});
    write(feedId, '日记', '<p>一二三</p>', {operType: 'update'});
    expect(await save(feedId)).toBe(true);
    expect(held()).toMatchObject({drafts: expect.arrayContaining(['日记：<p>一二三</p>'])});
  });

  test('edits an article where he left it on another device', async () => {
    const {store, elsewhere, fillFirstPage, rows} = await begin();
    const feedId = await elsewhere('wexaPostFeed', '日记', '<p>一</p>');
    await elsewhere('wexaPostFeedDraft', '日记', '<p>一二</p>', {feedId, operType: 'update'});
    await fillFirstPage();
    await store.dispatch(fetchNewestText({feedId}));
    expect(rows()).toMatchObject([{feedId, content: '<p>一二</p>', parentOperType: 'update', syncFlag: true}]);
  });
});

test.each(['wexaPostFeed', 'wexaPostFeedDraft'])(
  'two devices that go on with what was deleted write two texts, begun by %s',
  async begun => {
    const {backend, store, write, elsewhere, held, save} = await begin();
    const feedId = await elsewhere(begun, '日记', withName('<p>一</p>', 'a'));
    await store.dispatch(fetchNewestText({feedId}));
    const operType = begun === 'wexaPostFeed' ? 'update' : 'create';
    const basis = {publishedId: backend.db.need('Feed', feedId).article};
    write(feedId, '日记', '<p>一，这里</p>', {operType, isLocalFeed: false, basis});
    backend.db.update('Feed', feedId, {active: 0});
    await elsewhere('wexaPostFeedDraft', '日记', withName('<p>一，那里</p>', 'a'));
    disturb(backend, 'wexaPostFeedDraft', 'not sent');
    expect(await save(feedId)).toBe(false);
    await save(feedId);
    expect(held().drafts.slice(-2)).toEqual(['日记：<p>一，那里</p>', '日记：<p>一，这里</p>']);
  },
);

test('what is written on a deleted article is one text, also when the answer to its first save was lost', async () => {
  const {backend, store, write, elsewhere, held, save} = await begin();
  const feedId = await elsewhere('wexaPostFeed', '日记', '<p>一</p>');
  await store.dispatch(fetchNewestText({feedId}));
  const edited = {operType: 'update', basis: {publishedId: backend.db.need('Feed', feedId).article}};
  write(feedId, '日记', '<p>一二</p>', edited);
  backend.db.update('Feed', feedId, {active: 0});
  disturb(backend, 'wexaPostFeedDraft', 'not answered');
  await save(feedId);
  write(feedId, '日记', '<p>一二三</p>', edited);
  expect(await save(feedId)).toBe(true);
  expect(held().drafts).toEqual(['日记：<p>一二三</p>']);
});

test('what another window left isn’t hidden by a text without a word', async () => {
  const {text, write, save, leave, rows} = await begin();
  write(text, '日记', '<p>一</p>');
  await save(text);
  write(text, '', ' ');
  leave(text, '日记', '<p>一二</p>');
  expect(rows()).toMatchObject([{content: '<p>一二</p>'}]);
});

test('a draft that its writer has deleted stays away, also when the answer to its first save was lost', async () => {
  const {text, backend, store, write, held, save, rows} = await begin();
  write(text, '日记', '<p>一</p>');
  disturb(backend, 'wexaPostFeedDraft', 'not answered');
  await save(text);
  const [{draftId: parentId = '', statusId, articleId}] = rows();
  const deleted = {parentId, parentType: 'feed', statusId, articleId} as const;
  expect(await outcome(bind(deleteDraft, store.dispatch), deleted)).toMatchObject({ok: true});
  await store.dispatch(fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
  expect([held().drafts, rows()]).toEqual([[], []]);
});

test('a text isn’t looked for without an end when a backend answers the same page again and again', async () => {
  const {text, backend, write, elsewhere, held, save} = await begin();
  await elsewhere('wexaPostFeed', '桂花', '<p>二</p>');
  await elsewhere('wexaPostFeedDraft', '周记', '<p>三</p>');
  write(text, '日记', '<p>一</p>');
  disturb(backend, 'wexaPostFeedDraft', 'not sent');
  await save(text);
  const {request} = backend;
  let calls = 0;
  backend.request = async call => {
    calls += 1;
    if (calls > 50) throw new Error('It never ends');
    const answer = await request({...call, body: String(call.body).replace(/"page":\d+/, '"page":0')});
    return {...answer, body: String(answer.body).replace(/"totalCnt":\d+/, '"totalCnt":99')};
  };
  expect(await save(text)).toBe(true);
  expect(held().drafts).toEqual(['周记：<p>三</p>', '日记：<p>一</p>']);
});
