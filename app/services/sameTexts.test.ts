/** @jest-environment node */

import {editorProps, hasNewerVersion} from '@/app/cells/article/openDraft';
import {idFromName} from '@/backend/ids';
import {inProcessTransport} from '@/backend/inProcess';
import {openSession} from '@/backend/people/sessions';
import {dropDraft} from '@/backend/writing/texts';
import {action} from '@/packages/common/actions';
import {bindActionCreator} from '@/packages/common/Container';
import {generateUUID} from '@/packages/common/ids';
import {outcome} from '@/packages/common/outcome';
import {fetchNewestText} from '@/packages/content/actions/backendVersions';
import {deleteDraft, resolveConflictDraft} from '@/packages/content/actions/feedDrafts';
import {fetchUserDrafts} from '@/packages/content/actions/feedLists';
import {failNextCall} from '@/packages/content/actions/networkTrouble.fixture';
import {contentOf, startContent} from '@/packages/content/actions/startContent.fixture';
import {withName} from '@/packages/content/model/feed/textNames';
import {getUserFeedDrafts} from '@/packages/content/model/lists/feedList/selectors';
import {setStore} from './currentStore';
import {storePicture} from './pickedPictures';
import {publishText, saveText, saveTexts, storeText} from './textWorker';
import {uploadFile} from './upload';

jest.mock('./upload', () => ({uploadFile: jest.fn(() => Promise.reject(new Error('down')))}));
jest.mock('@/app/platform/network', () => ({onReconnected: () => () => undefined}));

const ME = idFromName('林小满');
const REQUEST = {tags: [], ctrbTags: [], privacy: false, subCategory: undefined, isGlobal: false};

async function begin() {
  const {backend, store} = await startContent('林小满');
  setStore(store as any);
  for (const {objectId} of backend.db.find('Feed', {creator: ME})) backend.db.remove('Feed', objectId);
  backend.db.removeAll('Status', {type: 'postFeedDraft'});
  const write = (textId: string, title: string, content: string, more: object = {}) =>
    store.dispatch(
      storeText({
        ...{textId, feedId: textId, platform: 'android', feedType: 'article', operType: 'create'},
        ...{title, content, abstract: '', wordCount: content.length, images: [], category: '', tags: [], ctrbTags: []},
        ...more,
      }),
    );
  /** Calls a cloud function from another device of the same user. */
  async function elsewhere(func: string, title: string, content: string, more: object = {}) {
    const answer: any = await inProcessTransport(backend).request(`http://backend.test/1.1/functions/${func}`, {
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
  /** The titles and contents of all articles and drafts at the backend. */
  const backendTexts = () => ({
    articles: backend.db.find('Feed', {creator: ME}).flatMap(({article}) => plain(article) ?? []),
    drafts: backend.db.find('Status', {type: 'postFeedDraft'}).map(({draft}) => plain(draft)),
  });
  /** Restores the backend's only draft with changed text, as if a closed window had left it on the device. */
  function restoreFromClosedWindow(name: string, title: string, content: string) {
    const [{content: feedId, draft: articleId}] = backend.db.find('Status', {type: 'postFeedDraft'});
    const {updatedAt: savedAt} = backend.db.getOrThrow('Article', articleId);
    const ids = {draftId: feedId, textId: feedId, feedId, articleId, userId: ME, name};
    const here = {syncFlag: false, isLocalFeed: false, updatedAt: 1, savedAt};
    const text: any = {
      draft: {...ids, ...here, draftType: 'feed', parentOperType: 'create'},
      article: {id: articleId, title, content},
      feed: {id: feedId, category: 'originalFeed'},
    };
    store.dispatch(action('RESTORE_DRAFTS', {userId: ME, texts: [text]}));
  }
  /** Saves so many other drafts that the existing ones aren't on the first page. */
  async function fillFirstPage() {
    for (let number = 1; number <= 21; number += 1) {
      await elsewhere('wexaPostFeedDraft', `草稿${number}`, `<p>${number}</p>`);
    }
    // a minute later, the next save asks the backend again which version it has
    jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
  }
  const save = (textId: string) => store.dispatch(saveText(textId));
  const rows = () => getUserFeedDrafts(store.getState(), ME);
  return {
    text: generateUUID(),
    backend,
    store,
    write,
    elsewhere,
    backendTexts,
    restoreFromClosedWindow,
    fillFirstPage,
    save,
    rows,
  };
}

test.each(['not sent', 'not answered'] as const)(
  'a new text never replaces one with the same title, even if its first save was %s',
  async trouble => {
    const {text, backend, write, elsewhere, backendTexts, save} = await begin();
    const feedId = await elsewhere('wexaPostFeed', '周记', '<p>上周</p>');
    await elsewhere('wexaPostFeedDraft', '周记', '<p>上周，改过</p>', {feedId, operType: 'update'});
    await elsewhere('wexaPostFeedDraft', '周记', '');
    write(text, '周记', '');
    failNextCall(backend, 'wexaPostFeedDraft', trouble);
    expect(await save(text)).toBe(false);
    write(text, '周记', '<p>这周</p>');
    expect(await save(text)).toBe(true);
    expect(backendTexts()).toEqual({
      articles: ['周记：<p>上周</p>'],
      drafts: ['周记：<p>上周，改过</p>', '周记：', '周记：<p>这周</p>'],
    });
  },
);

test('an old article with the same title doesn’t block a new text', async () => {
  const {text, backend, store, write, elsewhere, backendTexts, save} = await begin();
  await elsewhere('wexaPostFeed', '周记', '');
  write(text, '周记', '');
  failNextCall(backend, 'wexaPostFeedDraft', 'not sent');
  await save(text);
  write(text, '周记', '<p>这周</p>');
  expect(await store.dispatch(publishText(text, REQUEST))).toMatchObject({ok: true});
  expect(backendTexts()).toEqual({articles: ['周记：', '周记：<p>这周</p>'], drafts: []});
});

test.each([
  ['is deleted if it has no new text', '<p>一</p>', ['日记：<p>一二</p>'], false],
  ['waits for its author to choose if both have new text', '<p>一，这里</p>', ['日记：<p>一二</p>'], true],
])('of two drafts of the same text, the one that has no id from the backend %s', async (_, words, drafts, isAsked) => {
  const {text, backend, store, write, backendTexts, restoreFromClosedWindow, save, rows} = await begin();
  write(text, '日记', '<p>一</p>');
  failNextCall(backend, 'wexaPostFeedDraft', 'not answered');
  await save(text);
  write(text, '日记', words);
  restoreFromClosedWindow(text, '日记', '<p>一二</p>');
  expect(rows()).toHaveLength(2);
  await store.dispatch(saveTexts());
  expect(backendTexts()).toEqual({articles: [], drafts});
  expect(rows()).toHaveLength(1);
  expect(Boolean(rows()[0].hasRemoteDraft)).toBe(isAsked);
});

test.each([
  ['doesn’t cause endless requests if it waits for a picture', '日记', 'picture', false],
  ['doesn’t keep the first one from being saved if it is empty', '', '', true],
])('a second draft of a text %s', async (_, title, kind, isSaved) => {
  const {text, backend, store, write, restoreFromClosedWindow, save, rows} = await begin();
  const picture = kind && (await storePicture({mime: 'image/png', data: 'AA'} as any));
  write(text, '日记', '<p>一</p>');
  failNextCall(backend, 'wexaPostFeedDraft', 'not answered');
  await save(text);
  write(text, '日记', '<p>一，这里</p>');
  restoreFromClosedWindow(text, title, picture && `<p>一<img src="${picture}"></p>`);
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

/** Saves a draft, publishes it from another device with the text `published`, and then changes it here to `here`. */
async function beginPublishedElsewhere(published: string, here: string) {
  const begun = await begin();
  const {text, write, elsewhere, save, rows} = begun;
  write(text, '桂花', '<p>一</p>');
  await save(text);
  const [{feedId = ''}] = rows();
  await elsewhere('wexaPostFeed', '桂花', published, {feedId});
  write(text, '桂花', here);
  return {...begun, feedId};
}

test('an author who chooses the article that another device has published continues with that article', async () => {
  const {text, store, write, backendTexts, save, rows} = await beginPublishedElsewhere(
    '<p>一，发了</p>',
    '<p>一二</p>',
  );
  // a minute later, the next save asks the backend again which version it has
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
  expect(await save(text)).toBe(false);
  const {remoteDraft} = rows()[0];
  store.dispatch(resolveConflictDraft({draftId: rows()[0].draftId!, isChooseLocal: false}));
  const {operType, publishedId, ...page} = editorProps(remoteDraft!);
  write(page.feedId!, '桂花', '<p>一，发了，改了</p>', {operType, baseVersion: {publishedId}});
  expect(await store.dispatch(publishText(page.feedId!, REQUEST))).toMatchObject({ok: true});
  expect(backendTexts()).toEqual({articles: ['桂花：<p>一，发了，改了</p>'], drafts: []});
});

test('choosing the published article doesn’t delete a newer draft of another device', async () => {
  const {text, store, elsewhere, backendTexts, rows, feedId} = await beginPublishedElsewhere(
    '<p>一，发了</p>',
    '<p>一二</p>',
  );
  expect(await store.dispatch(publishText(text, REQUEST))).toEqual({ok: false, error: 'overtaken'});
  await elsewhere('wexaPostFeedDraft', '桂花', '<p>一，发了，又</p>', {feedId, operType: 'update'});
  await store.dispatch(resolveConflictDraft({draftId: rows()[0].draftId!, isChooseLocal: false}));
  expect(backendTexts()).toEqual({articles: ['桂花：<p>一，发了</p>'], drafts: ['桂花：<p>一，发了，又</p>']});
});

test('before a draft is deleted, its author learns that another device has changed it', async () => {
  const {text, backend, write, elsewhere, save, rows} = await begin();
  write(text, '桂花', '<p>一</p>');
  await save(text);
  const [row] = rows();
  const known = [await hasNewerVersion(row)];
  await elsewhere('wexaPostFeedDraft', '桂花', '<p>一二</p>', {feedId: row.feedId, draftOperType: 'update'});
  failNextCall(backend, 'wexaFetchFeedContentSimple', 'not sent');
  const unheard = await hasNewerVersion(row);
  known.push(await hasNewerVersion(row), await hasNewerVersion(rows()[0]));
  expect([unheard, known, rows()[0].content]).toEqual([undefined, [false, true, false], '<p>一二</p>']);
});

test('the upload of a picture doesn’t count as a newer version of a draft', async () => {
  const {text, store, write, backendTexts, save, rows} = await begin();
  write(text, '桂花', '<p>一</p>');
  await save(text);
  const picture = await storePicture({mime: 'image/png', data: 'AA'} as any);
  write(text, '桂花', `<p>一<img src="${picture}"></p>`);
  const [row] = rows();
  jest.mocked(uploadFile).mockResolvedValueOnce({savedPos: 'https://pictures.example/1.png'} as any);
  await save(text);
  await store.dispatch(saveTexts());
  expect([backendTexts().drafts, await hasNewerVersion(row)]).toEqual([
    [expect.stringContaining('https://pictures')],
    false,
  ]);
});

test('text that is saved as private doesn’t change an article that everybody can read', async () => {
  const {text, store, backendTexts, rows} = await beginPublishedElsewhere('<p>一</p>', '<p>一，悄悄话</p>');
  const [{draftId = ''}] = rows();
  const publish = (privacy: boolean) => store.dispatch(publishText(text, {...REQUEST, privacy}));
  const tries = [await publish(true)];
  store.dispatch(resolveConflictDraft({draftId, isChooseLocal: true}));
  tries.push(await publish(true));
  expect(tries).toEqual([
    {ok: false, error: 'overtaken'},
    {ok: false, error: 'public'},
  ]);
  expect(backendTexts().articles).toEqual(['桂花：<p>一</p>']);
  expect(await publish(false)).toMatchObject({ok: true});
  expect(backendTexts()).toEqual({articles: ['桂花：<p>一，悄悄话</p>'], drafts: []});
});

test('text typed while the rejected version is being deleted is kept', async () => {
  const {backend, store, write, elsewhere, backendTexts, save, rows} = await begin();
  const feedId = await elsewhere('wexaPostFeed', '日记', '<p>一</p>');
  await store.dispatch(fetchNewestText({feedId}));
  const baseVersion = {publishedId: backend.db.getOrThrow('Feed', feedId).article};
  write(feedId, '日记', '<p>一二</p>', {operType: 'update', baseVersion});
  await save(feedId);
  await elsewhere('wexaPostFeed', '日记', '<p>甲</p>', {feedId, operType: 'update', isEdited: true});
  expect(await store.dispatch(publishText(feedId, REQUEST))).toEqual({ok: false, error: 'overtaken'});
  const [{draftId = '', savedAt, remoteDraft}] = rows();
  const deletion = store.dispatch(resolveConflictDraft({draftId, isChooseLocal: false}));
  const {publishedId} = remoteDraft!;
  write(feedId, '日记', '<p>甲乙</p>', {operType: 'update', baseVersion: {publishedId, savedAt}});
  await deletion;
  expect(rows()).toMatchObject([{content: '<p>甲乙</p>'}]);
  await save(feedId);
  expect(backendTexts()).toEqual({articles: ['日记：<p>甲</p>'], drafts: ['日记：<p>甲乙</p>']});
});

describe('a conflict between two versions of an article', () => {
  type Begun = Awaited<ReturnType<typeof begin>>;

  /** Changes an article on another device and then here, so that the draft on this device is in conflict. */
  async function beginConflict() {
    const begun = await begin();
    const {backend, store, write, elsewhere, save, rows} = begun;
    const feedId = await elsewhere('wexaPostFeed', '日记', '<p>一</p>');
    await store.dispatch(fetchNewestText({feedId}));
    const baseVersion = {publishedId: backend.db.getOrThrow('Feed', feedId).article};
    const correct = (func: string, content: string) => elsewhere(func, '日记', content, {feedId, operType: 'update'});
    await correct('wexaPostFeedDraft', '<p>甲</p>');
    write(feedId, '日记', '<p>一二</p>', {operType: 'update', baseVersion});
    expect(await save(feedId)).toBe(false);
    const publish = () => store.dispatch(publishText(feedId, REQUEST));
    const offered = () => rows().map(({content, remoteDraft}) => [content, remoteDraft?.content]);
    expect(offered()).toEqual([['<p>一二</p>', '<p>甲</p>']]);
    return {...begun, feedId, correct, publish, offered};
  }

  test.each<[string, (begun: Begun, feedId: string) => Promise<unknown>]>([
    ['publishes', ({store}, feedId) => store.dispatch(publishText(feedId, REQUEST))],
    ['opens the article again', ({store}, feedId) => store.dispatch(fetchNewestText({feedId}))],
  ])('offers the other device’s newest version to an author who %s', async (_, look) => {
    const {feedId, correct, publish, offered, backendTexts, ...begun} = await beginConflict();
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
    // choosing this device's text doesn't overwrite a version that was saved after the choice
    begun.store.dispatch(resolveConflictDraft({draftId: feedId, isChooseLocal: true}));
    await correct('wexaPostFeed', '<p>己</p>');
    expect(await publish()).toEqual({ok: false, error: 'overtaken'});
    expect(offered()).toEqual([['<p>一二</p>', '<p>己</p>']]);
    begun.store.dispatch(resolveConflictDraft({draftId: feedId, isChooseLocal: true}));
    expect(await publish()).toMatchObject({ok: true});
    expect(backendTexts()).toEqual({articles: ['日记：<p>一二</p>'], drafts: []});
  });

  test('ends when the other device deletes its version, and the next save succeeds', async () => {
    const {backend, feedId, publish, offered, backendTexts, save} = await beginConflict();
    dropDraft(backend.db, feedId, ME);
    failNextCall(backend, 'wexaPostFeed', 'refused');
    expect(await publish()).toMatchObject({ok: false});
    expect([offered(), await save(feedId)]).toEqual([[['<p>一二</p>', undefined]], true]);
    expect(await publish()).toMatchObject({ok: true});
    expect(backendTexts()).toEqual({articles: ['日记：<p>一二</p>'], drafts: []});
  });
});

test('a cover that is chosen after a publish without a response is sent with the next publish', async () => {
  const {text, backend, store, write, backendTexts, save, rows} = await begin();
  write(text, '桂花', '<p>一</p>');
  await save(text);
  failNextCall(backend, 'wexaPostFeed', 'cut off');
  expect(await store.dispatch(publishText(text, REQUEST))).toMatchObject({ok: false});
  write(text, '桂花', '<p>一</p>', {images: ['https://files.test/a.png']});
  await store.dispatch(saveTexts());
  expect(rows()).toMatchObject([{cover: 'https://files.test/a.png', parentOperType: 'update'}]);
  expect(await store.dispatch(publishText(text, REQUEST))).toMatchObject({ok: true});
  expect([backendTexts().articles, rows()]).toEqual([['桂花：<p>一</p>'], []]);
  expect(backend.db.first('Feed', {creator: ME})?.cover).toBe('https://files.test/a.png');
});

test('a text whose first save got no response isn’t saved again before its pictures are uploaded', async () => {
  const {text, backend, write, save, rows} = await begin();
  write(text, '桂花', '<p>一</p>', {images: [`picked:${'a'.repeat(32)}`]});
  failNextCall(backend, 'wexaPostFeedDraft', 'not answered');
  await save(text);
  await save(text);
  expect(rows()).toMatchObject([{isLocalFeed: false, syncFlag: true}]);
});

test('new tags alone are a change that must be saved', async () => {
  const {text, backend, write, save, rows} = await begin();
  write(text, '桂花', '<p>一</p>');
  await save(text);
  write(text, '桂花', '<p>一</p>', {tags: ['随笔']});
  expect(rows()).toMatchObject([{syncFlag: false}]);
  await save(text);
  expect(backend.db.first('Feed', {creator: ME})?.tags).toEqual(['随笔']);
});

test('new tags are kept when the first save’s text is found at the backend later', async () => {
  const {text, backend, store, write, save, rows} = await begin();
  write(text, '桂花', '<p>一</p>');
  failNextCall(backend, 'wexaPostFeedDraft', 'not answered');
  await save(text);
  write(text, '桂花', '<p>一</p>', {tags: ['随笔']});
  await store.dispatch(fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
  expect(rows()).toMatchObject([{isLocalFeed: false, syncFlag: false, tags: ['随笔']}]);
  await save(text);
  expect(backend.db.first('Feed', {creator: ME})?.tags).toEqual(['随笔']);
});

test.each([
  ['the first save here got no response', 'not answered', '<p>一</p>'],
  ['the first save here got no response, and the text was continued', 'not answered', '<p>一二</p>'],
  ['the last save here was refused', 'refused', '<p>一</p>'],
] as const)('tags that the author chooses on another device are kept, although %s', async (_, trouble, content) => {
  const {text, backend, write, elsewhere, save} = await begin();
  write(text, '桂花', '');
  if (trouble === 'refused') await save(text);
  write(text, '桂花', '<p>一</p>');
  failNextCall(backend, 'wexaPostFeedDraft', trouble);
  expect(await save(text)).toBe(false);
  const feedId = backend.db.first('Feed', {creator: ME})?.objectId;
  await elsewhere('wexaPostFeedDraft', '桂花', withName('<p>一</p>', text), {feedId, tags: ['随笔']});
  // a minute later, the next save asks the backend again which version it has
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
  write(text, '桂花', content);
  expect(await save(text)).toBe(true);
  expect(backend.db.get('Feed', feedId)?.tags).toEqual(['随笔']);
});

test.each([
  ['is found by its content', '<p>一</p>', ['桂花：<p>一二</p>']],
  ['becomes a second draft if it had only a title, which many texts share', '', ['桂花：', '桂花：<p>一二</p>']],
])('a saved text that has lost its hidden name %s', async (_, content, drafts) => {
  const {text, backend, write, backendTexts, save} = await begin();
  write(text, '桂花', content);
  failNextCall(backend, 'wexaPostFeedDraft', 'not answered');
  await save(text);
  // remove the hidden name (see `textNames.ts`) from the saved content, as another program may do
  const [{draft}] = backend.db.find('Status', {type: 'postFeedDraft'});
  backend.db.update('Article', draft!, {content});
  write(text, '桂花', '<p>一二</p>');
  await save(text);
  expect(backendTexts().drafts).toEqual(drafts);
});

describe('an author with more drafts than fit on a page of the list', () => {
  const others = Array.from({length: 21}, (_, at) => `草稿${at + 1}：<p>${at + 1}</p>`);

  test.each([
    ['must choose if two devices have changed a draft', '<p>一，那里</p>', false],
    ['can save a draft that no other device has changed', undefined, true],
  ])('%s', async (_, there, isSaved) => {
    const {text, write, elsewhere, backendTexts, fillFirstPage, save, rows} = await begin();
    write(text, '日记', '<p>一</p>');
    await save(text);
    const [{feedId}] = rows();
    if (there) await elsewhere('wexaPostFeedDraft', '日记', there, {feedId});
    await fillFirstPage();
    write(text, '日记', '<p>一，这里</p>');
    expect(await save(text)).toBe(isSaved);
    expect(backendTexts().drafts).toContain(`日记：${there ?? '<p>一，这里</p>'}`);
    expect(Boolean(rows().find(row => row.feedId === feedId)?.hasRemoteDraft)).toBe(!isSaved);
  });

  test('doesn’t publish an old draft over a newer article', async () => {
    const {text, store, write, elsewhere, backendTexts, fillFirstPage, save, rows} = await begin();
    write(text, '日记', '<p>一</p>');
    await save(text);
    await elsewhere('wexaPostFeed', '日记', '<p>一，发了</p>', {feedId: rows()[0].feedId});
    await fillFirstPage();
    write(text, '日记', '<p>一，这里</p>');
    expect(await store.dispatch(publishText(text, REQUEST))).toEqual({ok: false, error: 'overtaken'});
    expect(backendTexts().articles).toEqual(['日记：<p>一，发了</p>']);
  });

  test('has no duplicate of a text whose first save got no response', async () => {
    const {text, backend, write, backendTexts, fillFirstPage, save, rows} = await begin();
    write(text, '日记', '<p>一</p>');
    failNextCall(backend, 'wexaPostFeedDraft', 'not answered');
    await save(text);
    await fillFirstPage();
    write(text, '日记', '<p>一二</p>');
    expect(await save(text)).toBe(true);
    expect(backendTexts().drafts).toEqual(['日记：<p>一二</p>', ...others]);
    expect(rows()).toHaveLength(22);
  });

  test('can save changes to an article that he has deleted on another device', async () => {
    const {backend, store, write, elsewhere, backendTexts, fillFirstPage, save} = await begin();
    const feedId = await elsewhere('wexaPostFeed', '日记', '<p>一</p>');
    await store.dispatch(fetchNewestText({feedId}));
    const baseVersion = {publishedId: backend.db.getOrThrow('Feed', feedId).article};
    write(feedId, '日记', '<p>一二</p>', {operType: 'update', baseVersion});
    expect(await save(feedId)).toBe(true);
    await fillFirstPage();
    backend.db.update('Feed', feedId, {active: 0});
    write(feedId, '日记', '<p>一二三</p>', {operType: 'update'});
    expect(await save(feedId)).toBe(true);
    expect(backendTexts()).toMatchObject({drafts: expect.arrayContaining(['日记：<p>一二三</p>'])});
  });

  test('continues an article with the changes that he has saved on another device', async () => {
    const {store, elsewhere, fillFirstPage, rows} = await begin();
    const feedId = await elsewhere('wexaPostFeed', '日记', '<p>一</p>');
    await elsewhere('wexaPostFeedDraft', '日记', '<p>一二</p>', {feedId, operType: 'update'});
    await fillFirstPage();
    await store.dispatch(fetchNewestText({feedId}));
    expect(rows()).toMatchObject([{feedId, content: '<p>一二</p>', parentOperType: 'update', syncFlag: true}]);
  });
});

test.each(['wexaPostFeed', 'wexaPostFeedDraft'])(
  'two devices that continue a text deleted after %s create two texts',
  async begun => {
    const {backend, store, write, elsewhere, backendTexts, save} = await begin();
    const feedId = await elsewhere(begun, '日记', withName('<p>一</p>', 'a'));
    await store.dispatch(fetchNewestText({feedId}));
    const operType = begun === 'wexaPostFeed' ? 'update' : 'create';
    const baseVersion = {publishedId: backend.db.getOrThrow('Feed', feedId).article};
    write(feedId, '日记', '<p>一，这里</p>', {operType, isLocalFeed: false, baseVersion});
    backend.db.update('Feed', feedId, {active: 0});
    await elsewhere('wexaPostFeedDraft', '日记', withName('<p>一，那里</p>', 'a'));
    failNextCall(backend, 'wexaPostFeedDraft', 'not sent');
    expect(await save(feedId)).toBe(false);
    await save(feedId);
    expect(backendTexts().drafts.slice(-2)).toEqual(['日记：<p>一，那里</p>', '日记：<p>一，这里</p>']);
  },
);

test('changes to a deleted article become one new text, even if its first save got no response', async () => {
  const {backend, store, write, elsewhere, backendTexts, save} = await begin();
  const feedId = await elsewhere('wexaPostFeed', '日记', '<p>一</p>');
  await store.dispatch(fetchNewestText({feedId}));
  const edited = {operType: 'update', baseVersion: {publishedId: backend.db.getOrThrow('Feed', feedId).article}};
  write(feedId, '日记', '<p>一二</p>', edited);
  backend.db.update('Feed', feedId, {active: 0});
  failNextCall(backend, 'wexaPostFeedDraft', 'not answered');
  await save(feedId);
  write(feedId, '日记', '<p>一二三</p>', edited);
  expect(await save(feedId)).toBe(true);
  expect(backendTexts().drafts).toEqual(['日记：<p>一二三</p>']);
});

test('an empty text doesn’t hide the version that another window has left', async () => {
  const {text, write, save, restoreFromClosedWindow, rows} = await begin();
  write(text, '日记', '<p>一</p>');
  await save(text);
  write(text, '', ' ');
  restoreFromClosedWindow(text, '日记', '<p>一二</p>');
  expect(rows()).toMatchObject([{content: '<p>一二</p>'}]);
});

test('a deleted draft stays deleted, even if its first save got no response', async () => {
  const {text, backend, store, write, backendTexts, save, rows} = await begin();
  write(text, '日记', '<p>一</p>');
  failNextCall(backend, 'wexaPostFeedDraft', 'not answered');
  await save(text);
  const [{draftId: parentId = '', statusId, articleId}] = rows();
  const deleted = {parentId, parentType: 'feed', statusId, articleId} as const;
  expect(await outcome(bindActionCreator(deleteDraft, store.dispatch), deleted)).toMatchObject({ok: true});
  await store.dispatch(fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
  expect([backendTexts().drafts, rows()]).toEqual([[], []]);
});

test('the search for a text ends even if the backend returns the same page again and again', async () => {
  const {text, backend, write, elsewhere, backendTexts, save} = await begin();
  await elsewhere('wexaPostFeed', '桂花', '<p>二</p>');
  await elsewhere('wexaPostFeedDraft', '周记', '<p>三</p>');
  write(text, '日记', '<p>一</p>');
  failNextCall(backend, 'wexaPostFeedDraft', 'not sent');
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
  expect(backendTexts().drafts).toEqual(['周记：<p>三</p>', '日记：<p>一</p>']);
});

test('an author who publishes again at once after a lost response learns that his text is published', async () => {
  const {text, backend, store, write, save, backendTexts} = await begin();
  write(text, '河边的秋天', '<p>一</p>');
  await save(text);
  failNextCall(backend, 'wexaPostFeed', 'cut off');
  expect(await store.dispatch(publishText(text, REQUEST))).toMatchObject({ok: false});
  // the page saves the text after a failed publish, and its author presses the button again meanwhile
  const [, again] = await Promise.all([save(text), store.dispatch(publishText(text, REQUEST))]);
  expect(again).toMatchObject({ok: true});
  expect(backendTexts()).toEqual({articles: ['河边的秋天：<p>一</p>'], drafts: []});
});
