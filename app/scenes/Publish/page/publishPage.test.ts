/** @jest-environment node */

import storage from 'expo-sqlite/kv-store';
import {AppState} from 'react-native';
import {editorProps} from '@/app/cells/article/openDraft';
import type {PublishParams} from '@/app/components/Input/RichTextInput/publishEditor';
import {hideSheet, showDialog, showGuidance} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {currentScene, open, pop, popIfShowing} from '@/app/router';
import {setPersistence, setStore} from '@/app/services/currentStore';
import {formatHtml} from '@/app/services/HtmlTextUtils';
import {storePicture} from '@/app/services/pickedPictures';
import {saveTexts} from '@/app/services/textWorker';
import {removeMember} from '@/backend/groups/members';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {feedId} from '@/backend/seeds/articles';
import {groupId as groupOf} from '@/backend/seeds/groups';
import {delayResponse, settle, until} from '@/backend/testBackend.fixture';
import {action} from '@/packages/common/actions';
import {bindActionCreator} from '@/packages/common/Container';
import * as ContentActions from '@/packages/content/actions';
import {failNextCall, REQUEST_FAILURES} from '@/packages/content/actions/networkTrouble.fixture';
import {allContents, contentOf, startContent} from '@/packages/content/actions/startContent.fixture';
import {draftsIn} from '@/packages/content/model/feed/drafts';
import {storedDrafts} from '@/packages/content/model/feed/storedDrafts';
import {getUserFeedDrafts} from '@/packages/content/model/lists/feedList/selectors';
import {loginWithSessionToken, logOut} from '@/packages/user/actions/session';
import {callsOf} from '@/packages/user/actions/startUserStore.fixture';
import {editPublished} from '../../Common/editPublished';
import {PublishOperations} from './PublishOperations';
import {publishActions} from './publishActions';
import {type PublishArticleProps, PublishPage} from './publishPage';
import {getSubmitValue} from './submitValue';

jest.mock('@/app/router', () => ({
  currentScene: jest.fn(() => ({id: 'scene'})),
  open: jest.fn(),
  pop: jest.fn(),
  popIfShowing: jest.fn(),
  getRoutes: () => [{routeName: 'HOME_TABS'}, {routeName: 'ACTIVITY_PRACTICE_DETAILS'}, {routeName: 'PUBLISH_ARTICLE'}],
}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/components/overlays/DialogManager', () => ({
  showGuidance: jest.fn(),
  showDialog: jest.fn(),
  showSheet: jest.fn(),
  hideSheet: jest.fn(),
}));
jest.mock('@/app/services/analytics', () => ({sendAnalysisEvent: jest.fn()}));

jest.mock('@/app/services/upload', () => ({uploadFile: async () => ({savedPos: 'https://files.test/a.png'})}));

const ME = idFromName('林小满');
const LONG = '我坐在台阶上写作业，桂花落在本子上。'.repeat(2);

async function begin() {
  const {backend, store} = await startContent('林小满');
  // the tests count drafts, so start without any
  backend.db.removeAll('Status', {type: 'postFeedDraft'});
  setStore(store as any);
  const actions = Object.fromEntries(
    Object.entries({...ContentActions, ...publishActions}).map(([name, create]) => [
      name,
      bindActionCreator(create as any, store.dispatch),
    ]),
  );
  const existing = new Set(backend.db.find('Feed').map(({objectId}) => objectId));
  /** Opens a publish page with a fake editor, in which `type` enters text. */
  const openPage = (props: PublishArticleProps = {}) => {
    const page = new PublishPage({...actions, activeUserId: ME, ...props} as any, 'scene', () => undefined);
    const operations = PublishOperations(page);
    const publishValue = {cover: {localPath: '', url: ''}, title: '', content: '', wordCount: 0};
    const uploadPictures = jest.fn(async () => true);
    page.publishEditor = {publishValue, hideKeyboard: () => undefined, uploadPictures, insertPicture: jest.fn()};
    page.mounted = true;
    operations.begin();
    const type = (content: string, title = '桂花') => {
      Object.assign(publishValue, {title, content, wordCount: content.length});
      operations.onInputEditing(content);
    };
    const close = () => {
      page.mounted = false;
      return operations.end();
    };
    return {page, type, close, ...operations};
  };
  /** Opens the only draft in the list of drafts. */
  const openDraft = () => {
    const {isLocalFeed, feedId, articleId, title, content} = getUserFeedDrafts(store.getState(), ME)[0] as any;
    return openPage({
      isDraft: true,
      isLocalFeed,
      feedId,
      articleId,
      defaultTitle: title,
      defaultContent: content,
    });
  };
  return {
    backend,
    store,
    openPage,
    openDraft,
    signInAs: (name: string) =>
      store.dispatch(loginWithSessionToken({token: openSession(backend.db, idFromName(name))})),
    feeds: () => backend.db.find('Feed').filter(({objectId}) => !existing.has(objectId)),
    drafts: () => getUserFeedDrafts(store.getState(), ME).map(({content}) => content),
    recover: () => store.dispatch(saveTexts()),
    /** Drafts that the backend lacks, or may lack after a lost response. */
    unsaved: () =>
      [...draftsIn(store.getState().feed.draftById).values()].filter(({syncFlag, sent}) => !syncFlag || sent),
  };
}

beforeEach(() => jest.clearAllMocks());

test('homework for a class that its author has left isn’t published, and a toast says why', async () => {
  const {backend, openPage, feeds} = await begin();
  const CLASS = groupOf('初中2班', '纸鹤中学');
  const {type, handlePublish} = openPage();
  type(LONG);
  removeMember(backend.db, backend.db.getOrThrow('Group', CLASS), ME);
  const callback = jest.fn();
  const homework = {ctrbTags: [`classSite:homework_${CLASS}_1_初中2班`], privacy: true, subCategory: 'homework'};
  await handlePublish({...homework, tags: [], callback});
  expect(showToast).toHaveBeenLastCalledWith({text: '需要加入班级才可以交作业哟！'});
  expect(callback.mock.calls).toEqual([[]]);
  await handlePublish({tags: [], ctrbTags: [], privacy: true, callback});
  expect(showToast).toHaveBeenLastCalledWith({text: '私密保存成功', type: 'success'});
  expect(feeds()).toMatchObject([{homeworkOwners: [], ctrbTags: []}]);
});

test.each(REQUEST_FAILURES)('a new text whose first save is %s stays one draft', async trouble => {
  const {backend, openPage, feeds, drafts, unsaved} = await begin();
  const {page, type, doSaveDraft, close} = openPage();
  failNextCall(backend, 'wexaPostFeedDraft', trouble);
  type('一');
  await doSaveDraft();
  expect(page.state).toMatchObject({isDraft: true, isLocalFeed: true, draftStatus: 3});
  type('一二');
  await doSaveDraft();
  expect(page.state).toMatchObject({isLocalFeed: false, draftStatus: 2});
  type('一二三');
  await close();
  expect([drafts(), feeds().length, unsaved()]).toEqual([['一二三'], 1, []]);
});

test.each<[string, typeof AppState.currentState, boolean]>([
  ['the app went to the background', 'background', false],
  ['the browser began to reload the page', AppState.currentState, true],
])('text that arrives from the editor after %s is stored at once', async (_what, appState, isEnding) => {
  const {openPage, drafts} = await begin();
  const {page, type, stopTimers} = openPage();
  const {currentState} = AppState;
  AppState.currentState = appState;
  page.isEnding = isEnding;
  type('一');
  AppState.currentState = currentState;
  stopTimers();
  expect(drafts()).toEqual(['一']);
});

test('a text whose first save got no response is listed once, even if the list is fetched before the next save', async () => {
  const {backend, store, openPage, recover, drafts, feeds, unsaved} = await begin();
  const {type, doSaveDraft, close} = openPage();
  failNextCall(backend, 'wexaPostFeedDraft', 'not answered');
  type('一');
  await doSaveDraft();
  await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
  expect(drafts()).toEqual(['一']);
  await close();
  await recover();
  expect([drafts(), feeds().length, unsaved()]).toEqual([['一'], 1, []]);
});

test.each([
  ['a picture of an article', formatHtml('<img src="https://files.test/a.png">')],
  ['a picture with a class of its own', '<img class="wide" src="https://files.test/a.gif">'],
  ['a line separator', '一\u2028二'],
  ['a vertical tab', '一\v二'],
])('text typed after pasting %s is saved, too', async (_what, pasted) => {
  const {openPage, drafts, unsaved} = await begin();
  const {page, type, doSaveDraft, close} = openPage();
  for (const text of [pasted, `${pasted}三`, `${pasted}三四`]) {
    type(text);
    await doSaveDraft();
    expect(page.state.draftStatus).toBe(2);
  }
  await close();
  expect([drafts(), unsaved()]).toEqual([[`${pasted}三四`], []]);
});

test.each([
  ['not answered', '发布成功！', []],
  ['not sent', '发布失败', [LONG]],
  // nobody knows yet whether the text is published
  ['cut off', '网络错误', []],
] as const)('the toast after a publish that was %s says "%s"', async (trouble, text, left) => {
  const {backend, openPage, drafts, feeds} = await begin();
  const {type, doSaveDraft, doPublishFeed, close} = openPage();
  type(LONG);
  await doSaveDraft();
  failNextCall(backend, 'wexaPostFeed', trouble);
  await doPublishFeed();
  expect(jest.mocked(showToast).mock.lastCall![0]).toMatchObject({text});
  await close();
  expect([drafts(), feeds().length]).toEqual([left, 1]);
});

test('a publish without a response isn’t reported as failed if its author has typed meanwhile', async () => {
  const {backend, openPage, feeds, drafts} = await begin();
  const {type, storeNow, doSaveDraft, doPublishFeed, close} = openPage();
  type(LONG);
  await doSaveDraft();
  failNextCall(backend, 'wexaPostFeed', 'not answered');
  const {request} = backend;
  backend.request = call => {
    if (call.path.endsWith('/wexaPostFeed')) {
      type(`${LONG}完`);
      storeNow();
    }
    return request(call);
  };
  await doPublishFeed();
  expect(showToast).toHaveBeenLastCalledWith({text: '网络错误'});
  await close();
  expect([drafts(), feeds().length]).toEqual([[`${LONG}完`], 1]);
});

test('text typed after a publish without a response is the next version of that article', async () => {
  const {backend, openPage, feeds, drafts} = await begin();
  const {page, type, doSaveDraft, doPublishFeed, close} = openPage();
  type(LONG);
  failNextCall(backend, 'wexaPostFeed', 'cut off');
  await doPublishFeed();
  await doSaveDraft();
  type(`${LONG}完`);
  await doSaveDraft();
  expect([page.state.draftStatus, drafts(), feeds().length]).toEqual([2, [`${LONG}完`], 1]);
  await close();
});

test('a page that closes after a publish without a response leaves no draft beside its article', async () => {
  const {backend, openPage, feeds, drafts} = await begin();
  const {type, doSaveDraft, doPublishFeed, close} = openPage();
  type(LONG);
  failNextCall(backend, 'wexaPostFeed', 'cut off');
  await doPublishFeed();
  await doSaveDraft();
  await close();
  expect([drafts(), feeds().length]).toEqual([[], 1]);
});

test('a first save without a response can be continued after another page has fetched the drafts', async () => {
  const {backend, store, openPage, unsaved} = await begin();
  const {page, type, doSaveDraft, close} = openPage();
  failNextCall(backend, 'wexaPostFeedDraft', 'not answered');
  type('一');
  await doSaveDraft();
  await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
  type('二');
  await doSaveDraft();
  expect(page.state.draftStatus).toBe(2);
  await close();
  expect(unsaved()).toEqual([]);
});

test('saves run one after the other, and a double tap on back closes the page once', async () => {
  const {backend, openPage, feeds, drafts} = await begin();
  const {type, doSaveDraft} = openPage();
  backend.control.answer({func: 'wexaPostFeedDraft', delay: 20});
  type('一');
  const first = doSaveDraft();
  type('一二');
  doSaveDraft();
  doSaveDraft();
  type('一二三');
  await Promise.all([first, doSaveDraft(true), doSaveDraft(true)]);
  expect([drafts(), feeds().length, (popIfShowing as jest.Mock).mock.calls.length]).toEqual([['一二三'], 1, 1]);
});

test.each([
  ['shows a toast if the device is full', true, [{text: '保存失败'}]],
  ['shows no toast while the device has room', false, []],
])('when the backend doesn’t have its text, a closing page %s', async (_what, isFull, told) => {
  const {backend, openPage} = await begin();
  const {type, doSaveDraft} = openPage();
  const write = jest.spyOn(storage, 'setItemAsync');
  if (isFull) write.mockRejectedValue(new Error('full'));
  setPersistence({saveDrafts: async () => !isFull});
  backend.control.answer({func: 'wexaPostFeedDraft', error: {code: 1, message: 'down'}});
  type('一');
  await doSaveDraft(true);
  write.mockRestore();
  setPersistence({saveDrafts: async () => true});
  expect(jest.mocked(showToast).mock.calls.flat()).toEqual(told);
  expect(popIfShowing).toHaveBeenCalledTimes(1);
});

test.each([
  ['wexaGetAllDrafts', 'not sent'],
  ['wexaFetchFeedContentSimple', 'not answered'],
] as const)('a text is published even if a request that only reads gets no response: %s', async (func, trouble) => {
  const {backend, openPage, drafts} = await begin();
  const {type, doSaveDraft, handlePublish, close} = openPage();
  type(LONG);
  await doSaveDraft();
  failNextCall(backend, func, trouble);
  await handlePublish({tags: [], ctrbTags: [], privacy: true, callback: jest.fn()});
  expect(showToast).toHaveBeenLastCalledWith({text: '私密保存成功', type: 'success'});
  expect(drafts()).toEqual([]);
  await close();
});

test('a text is saved to the backend and its page closes even if the device’s storage doesn’t respond', async () => {
  const {openPage, feeds} = await begin();
  const {type, doSaveDraft} = openPage();
  const usual = setTimeout;
  const hurry = (work: () => void, ms = 0) => usual(work, ms / 20);
  const timers = jest.spyOn(globalThis, 'setTimeout').mockImplementation(hurry as typeof setTimeout);
  setPersistence({saveDrafts: () => new Promise(() => undefined)});
  type('一');
  await Promise.race([doSaveDraft(true), new Promise(resolve => usual(resolve, 2000))]);
  timers.mockRestore();
  setPersistence({saveDrafts: async () => true});
  expect([feeds().length, (popIfShowing as jest.Mock).mock.calls.length]).toEqual([1, 1]);
});

test('closing an unchanged text doesn’t overwrite another device’s version', async () => {
  const {backend, openPage} = await begin();
  const {doSaveDraft, page} = openPage({operType: 'update', feedId: feedId('外婆的秤'), defaultContent: LONG});
  Object.assign(page.publishEditor!.publishValue, {content: LONG});
  await doSaveDraft(true);
  expect([callsOf(backend, 'wexaPostFeedDraft'), (popIfShowing as jest.Mock).mock.calls.length]).toEqual([[], 1]);
});

test.each(REQUEST_FAILURES)(
  'unsaved text that is saved at the next sign-in becomes one draft, which only its author sees; first save %s',
  async trouble => {
    const {backend, store, openPage, signInAs, feeds, drafts, recover, unsaved} = await begin();
    const {type, doSaveDraft, storeNow, stopTimers} = openPage();
    failNextCall(backend, 'wexaPostFeedDraft', trouble);
    type('一');
    await doSaveDraft();
    type('一二');
    storeNow();
    await settle();
    stopTimers();

    await store.dispatch(logOut());
    await signInAs('许多多');
    await recover();
    expect(getUserFeedDrafts(store.getState(), idFromName('许多多')).map(({content}) => content)).not.toContain('一二');
    await store.dispatch(logOut());
    await signInAs('林小满');
    await recover();
    await recover();
    expect([drafts(), feeds().length, unsaved()]).toEqual([['一二'], 1, []]);
  },
);

test('text that is still unsaved at an app start never overwrites newer text', async () => {
  const {backend, openPage, openDraft, drafts, recover, unsaved} = await begin();
  const {type, storeNow, stopTimers} = openPage();
  type('旧');
  storeNow();
  stopTimers();
  backend.control.answer({func: 'wexaGetAllDrafts', error: {code: 1, message: 'down'}, times: 1});
  await recover();
  expect(drafts()).toEqual(['旧']);
  const later = openDraft();
  later.type('旧的和新的');
  await later.doSaveDraft();
  await later.close();
  await recover();
  expect([drafts(), unsaved()]).toEqual([['旧的和新的'], []]);
});

test('an unsaved text is listed before the backend responds, in the newest version of two pages', async () => {
  const {backend, openPage, openDraft, drafts, recover, unsaved} = await begin();
  const first = openPage();
  first.type('旧');
  await first.doSaveDraft();
  const second = openDraft();
  for (const [{type, storeNow}, text] of [
    [first, '旧的'],
    [second, '旧的和新的'],
  ] as const) {
    type(text);
    storeNow();
    await settle();
  }
  const answer = delayResponse(backend, {func: 'wexaGetAllDrafts', times: 2});
  const recovering = Promise.all([recover(), recover()]);
  await settle();
  expect(drafts()).toEqual(['旧的和新的']);
  await Promise.all([recovering, answer()]);
  expect([drafts(), unsaved()]).toEqual([['旧的和新的'], []]);
  for (const {stopTimers} of [first, second]) stopTimers();
});

test('a text that was cleared during a save doesn’t come back after its draft was deleted', async () => {
  const {backend, store, openPage, drafts, recover, unsaved} = await begin();
  const {type, doSaveDraft, close} = openPage();
  const answer = delayResponse(backend, {func: 'wexaPostFeedDraft'});
  type('一');
  const saving = doSaveDraft();
  await settle();
  type('', '');
  await Promise.all([saving, close(), answer()]);
  const [{feedId, statusId, articleId}] = getUserFeedDrafts(store.getState(), ME);
  const deleted = {parentId: feedId, parentType: 'feed', statusId, articleId} as const;
  await store.dispatch(ContentActions.deleteDraft(deleted as any));
  await recover();
  expect([drafts(), unsaved()]).toEqual([[], []]);
});

test('a draft deleted in the list stays deleted when its page closes, unless its author types again', async () => {
  const {store, openPage, drafts} = await begin();
  const {type, doSaveDraft, stopTimers, showNewest, close} = openPage();
  const deleteIt = async () => {
    stopTimers();
    const {feedId, statusId, articleId} = getUserFeedDrafts(store.getState(), ME)[0];
    const deleted = {parentId: feedId, parentType: 'feed', statusId, articleId};
    await store.dispatch(ContentActions.deleteDraft(deleted as any));
    showNewest();
  };
  type('一');
  await doSaveDraft();
  await deleteIt();
  type('一二');
  await doSaveDraft();
  expect(drafts()).toEqual(['一二']);
  await deleteIt();
  await doSaveDraft(true);
  await close();
  expect(drafts()).toEqual([]);
});

test('a page that closes while another page of its text is open never overwrites later text', async () => {
  const {backend, openPage, openDraft, drafts, recover, unsaved} = await begin();
  const first = openPage();
  const answer = delayResponse(backend, {func: 'wexaPostFeedDraft'});
  first.type('一');
  const saving = first.doSaveDraft();
  await settle();
  const closing = first.close();
  const second = openDraft();
  await Promise.all([saving, closing, answer()]);
  await second.close();
  const third = openDraft();
  failNextCall(backend, 'wexaPostFeedDraft', 'refused');
  third.type('一二');
  await third.doSaveDraft();
  await third.close();
  await recover();
  expect([drafts(), unsaved()]).toEqual([['一二'], []]);
});

test('a page still saves after another page of its text, opened above it, has closed', async () => {
  const {openPage, recover, unsaved} = await begin();
  const first = openPage({feedId: 'f1'});
  const second = openPage({feedId: 'f1'});
  await second.close();
  first.type('一');
  await first.doSaveDraft();
  expect(first.page.state.draftStatus).toBe(2);
  first.type('一二');
  first.storeNow();
  await recover();
  expect(unsaved()).toEqual([]);
  await first.close();
});

test('the latest text is in the draft before a publish waits for the backend', async () => {
  const {backend, openPage, drafts} = await begin();
  const {type, doPublishFeed, close} = openPage();
  const answer = delayResponse(backend, {func: 'wexaPostFeedDraft'});
  type(LONG);
  const publishing = doPublishFeed();
  await settle();
  expect(drafts()).toEqual([LONG]);
  await Promise.all([publishing, answer()]);
  await close();
});

test('a draft that is opened while an app start saves its earlier text keeps new text', async () => {
  const {backend, openPage, openDraft, drafts, recover, unsaved} = await begin();
  const {type, storeNow, stopTimers} = openPage();
  type('旧');
  storeNow();
  stopTimers();
  const answer = delayResponse(backend, {func: 'wexaGetAllDrafts'});
  const recovering = recover();
  await settle();
  const page = openDraft();
  page.type('旧的和新的');
  await Promise.all([page.doSaveDraft(), recovering, answer()]);
  await page.close();
  await recover();
  expect([drafts(), unsaved()]).toEqual([['旧的和新的'], []]);
});

describe('a draft that another device also edits', () => {
  async function beginDraft(text = '一') {
    const begun = await begin();
    const {backend, store, openPage} = begun;
    const first = openPage();
    first.type(text);
    await first.doSaveDraft();
    await first.close();
    const draft = () => getUserFeedDrafts(store.getState(), ME)[0];
    const {feedId, articleId} = draft();
    return {
      ...begun,
      draft,
      open: (defaultContent = draft().content) =>
        openPage({isDraft: true, isLocalFeed: false, feedId, articleId, defaultContent}),
      writeThere(content: string, seconds = 1) {
        const updatedAt = new Date(Date.now() + 1000 * seconds).toISOString();
        backend.control.setObjects('Article', [{objectId: articleId, content, updatedAt}]);
      },
      saved: () => contentOf(backend, articleId),
      chooseOwn: () => store.dispatch(ContentActions.resolveConflictDraft({draftId: feedId!, isChooseLocal: true})),
    };
  }

  test('keeps both versions until its author chooses, and is then saved from the open page', async () => {
    const {open: openDraft, draft, writeThere, saved, chooseOwn, feeds} = await beginDraft();
    const {page, type, doSaveDraft, doPublishFeed, enterToDraftListPage} = openDraft();
    writeThere('一，那里写的');
    for (const text of ['一，这里', LONG]) {
      type(text);
      await doSaveDraft();
    }
    expect(page.state.draftStatus).toBe(3);
    await doPublishFeed();
    expect(jest.mocked(showDialog).mock.calls).toMatchObject([[{confirmText: '使用当前内容'}]]);
    expect([draft().content, saved()]).toEqual([LONG, '一，那里写的']);
    expect(draft()).toMatchObject({hasRemoteDraft: true});

    await enterToDraftListPage();
    chooseOwn();
    const {feedId, title, content} = draft();
    const {listConfig} = jest.mocked(open).mock.lastCall![1] as any;
    listConfig.onSwitchDraft({feedId, defaultTitle: title, defaultContent: content});
    type(`${LONG}完`);
    await doSaveDraft();
    expect(saved()).toBe(`${LONG}完`);
    await doPublishFeed();
    expect(feeds()[0].article).toBeDefined();
  });

  test('shows the newest text even if the backend responds before the editor is ready', async () => {
    const {store, open: openDraft, writeThere} = await beginDraft();
    const {page, showNewest} = openDraft();
    const onSwitchDraft = jest.fn();
    Object.assign(page.props, {onSwitchDraft});
    showNewest();
    expect([page.isTouched, onSwitchDraft.mock.calls]).toEqual([false, []]);
    writeThere('一，那里写的');
    await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
    showNewest();
    expect(onSwitchDraft).toHaveBeenCalledWith(expect.objectContaining({defaultContent: '一，那里写的'}));
  });

  test('isn’t replaced on the page while a picture is picked for it', async () => {
    const {store, open: openDraft, writeThere} = await beginDraft();
    const {page, setAwaitedPicture, showNewest, type, doSaveDraft} = openDraft();
    const onSwitchDraft = jest.fn();
    Object.assign(page.props, {onSwitchDraft});
    Object.assign(page.publishEditor!.publishValue, {title: '桂花', content: '一'});
    setAwaitedPicture('text');
    writeThere('一，那里写的');
    await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
    showNewest();
    setAwaitedPicture();
    showNewest();
    type('一<img src="https://files.test/a.png">');
    await doSaveDraft();
    expect([onSwitchDraft.mock.calls, page.state.draftStatus]).toEqual([[], 3]);
  });

  test('isn’t overwritten while the backend’s version can’t be fetched, nor when it is opened again', async () => {
    const {backend, open: openDraft, writeThere, saved} = await beginDraft();
    const page = openDraft();
    writeThere('一，那里写的');
    backend.control.answer({func: 'wexaGetAllDrafts', error: {code: 1, message: 'down'}, times: 2});
    page.type('一，这里');
    await page.doSaveDraft();
    await page.close();
    const again = openDraft();
    again.type('一，这里写的');
    await again.close();
    expect(saved()).toBe('一，那里写的');
  });

  test('isn’t published from a page that shows the old text', async () => {
    const {open: openDraft, writeThere, saved} = await beginDraft(LONG);
    const {page, doPublishFeed} = openDraft();
    Object.assign(page.publishEditor!.publishValue, {title: '桂花', content: LONG, wordCount: LONG.length});
    writeThere(`${LONG}那里写的`);
    await doPublishFeed();
    expect(saved()).toBe(`${LONG}那里写的`);
  });

  test('isn’t published from a page that last fetched it a minute ago', async () => {
    const {open: openDraft, writeThere, saved} = await beginDraft(LONG);
    const {type, doSaveDraft, doPublishFeed} = openDraft();
    type(`${LONG}这里写的`);
    await doSaveDraft();
    writeThere(`${LONG}那里写的`);
    const later = Date.now() + 60_000;
    const now = jest.spyOn(Date, 'now').mockReturnValue(later);
    await doPublishFeed();
    now.mockRestore();
    expect(saved()).toBe(`${LONG}那里写的`);
  });

  test('has no conflict any more when its author chose the other version while a save waited', async () => {
    const {backend, store, open: openDraft, draft, writeThere} = await beginDraft();
    const first = openDraft();
    writeThere('一，那里写的');
    const answer = delayResponse(backend, {func: 'wexaGetAllDrafts'});
    first.type('一，这里');
    const saving = first.doSaveDraft();
    await settle();
    await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
    store.dispatch(ContentActions.resolveConflictDraft({draftId: draft().draftId!, isChooseLocal: false}));
    await Promise.all([saving, answer()]);
    expect(draft()).toMatchObject({content: '一，那里写的', syncFlag: true});
    await first.endDraft();
    await first.close();
  });

  test('keeps the text typed on a second page when the first page’s save ends late', async () => {
    const {backend, open: openDraft, recover, drafts, signInAs, store, unsaved} = await beginDraft();
    const first = openDraft();
    const answer = delayResponse(backend, {func: 'wexaPostFeedDraft'});
    first.type('一二');
    const saving = first.doSaveDraft();
    await settle();
    const closing = first.close();
    const second = openDraft();
    second.type('一二三');
    await store.dispatch(logOut());
    await Promise.all([saving, closing, second.close(), answer()]);
    await signInAs('林小满');
    await recover();
    expect([drafts(), unsaved()]).toEqual([['一二三'], []]);
  });

  test('is saved even if fetching the drafts failed during the previous save', async () => {
    const {backend, store, open: openDraft, saved} = await beginDraft();
    const {page, type, doSaveDraft, close} = openDraft();
    const began = Date.now();
    type('一二');
    await doSaveDraft();
    const answer = delayResponse(backend, {func: 'wexaPostFeedDraft'});
    type('一二三');
    const saving = doSaveDraft();
    await settle();
    const now = jest.spyOn(Date, 'now').mockReturnValue(began + 60_000);
    backend.control.answer({func: 'wexaGetAllDrafts', error: {code: 1, message: 'down'}, times: 1});
    await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
    type('一二三四');
    await Promise.all([saving, answer()]);
    await doSaveDraft();
    now.mockRestore();
    expect([saved(), page.state.draftStatus]).toEqual(['一二三四', 2]);
    await close();
  });

  test.each([
    ['a save, while the author types on', 'wexaPostFeedDraft', true],
    ['a save, before the author types on', 'wexaPostFeedDraft', false],
    ['a request for the drafts', 'wexaGetAllDrafts', true],
  ])(
    'keeps the text that the other device saved before this device got the response to %s',
    async (_what, func, isTyping) => {
      const {backend, open: openDraft, draft, writeThere, saved} = await beginDraft();
      const {page, type, storeNow, doSaveDraft, close} = openDraft();
      const {request} = backend;
      const {now} = Date;
      backend.request = async call => {
        const answer = await request(call);
        if (!call.path.endsWith(`/${func}`)) return answer;
        backend.request = request;
        jest.spyOn(Date, 'now').mockImplementation(() => now() + 14_000);
        writeThere('一二，那里写的');
        if (isTyping) type('一二三');
        storeNow();
        return answer;
      };
      // for 3 seconds after a save the backend isn't asked for newer versions, so move the clock
      jest.spyOn(Date, 'now').mockImplementation(() => now() + 5000);
      type('一二');
      await doSaveDraft();
      type('一二三');
      await doSaveDraft();
      jest.mocked(Date.now).mockRestore();
      expect([saved(), draft().content, page.state.draftStatus]).toEqual(['一二，那里写的', '一二三', 3]);
      await close();
    },
  );

  test('has no conflict with itself when one save got no response and the next one wasn’t sent', async () => {
    const {backend, open: openDraft, saved} = await beginDraft();
    const {type, doSaveDraft, close} = openDraft();
    for (const [text, trouble] of [
      ['一二', 'not answered'],
      ['一二三', 'not sent'],
    ] as const) {
      failNextCall(backend, 'wexaPostFeedDraft', trouble);
      type(text);
      await doSaveDraft();
    }
    type('一二三四');
    await doSaveDraft();
    expect(saved()).toBe('一二三四');
    await close();
  });

  test('keeps the tags that its author has chosen there, while he continues on the open page', async () => {
    const {backend, open: openDraft, writeThere, feeds} = await beginDraft();
    const {type, doSaveDraft, close} = openDraft();
    failNextCall(backend, 'wexaPostFeedDraft', 'not answered');
    type('一二');
    await doSaveDraft();
    backend.control.setObjects('Feed', [{objectId: feeds()[0].objectId, tags: ['随笔']}]);
    writeThere('一二');
    for (const text of ['一二三', '一二三四']) {
      type(text);
      await doSaveDraft();
    }
    expect(feeds()).toMatchObject([{tags: ['随笔']}]);
    await close();
  });

  test('keeps the tags chosen there, even if its author types here before the page has fetched them', async () => {
    const {backend, store, openPage, draft, writeThere, feeds, saved} = await beginDraft();
    backend.control.setObjects('Feed', [{objectId: feeds()[0].objectId, tags: ['随笔']}]);
    writeThere('一');
    const {type, doSaveDraft, close} = openPage(editorProps(draft()));
    type('一二');
    await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
    await doSaveDraft();
    expect([saved(), feeds()[0].tags]).toEqual(['一二', ['随笔']]);
    await close();
  });

  test('keeps a second choice of tags made there, even if its author types here before the page has fetched it', async () => {
    const {backend, store, openPage, draft, writeThere, feeds} = await beginDraft();
    const {page, type, showNewest, doSaveDraft, close} = openPage(editorProps(draft()));
    Object.assign(page.publishEditor!.publishValue, {title: '桂花', content: '一'});
    const [{objectId}] = feeds();
    for (const [seconds, tag] of ['随笔', '日记'].entries()) {
      backend.control.setObjects('Feed', [{objectId, tags: [tag]}]);
      writeThere('一', seconds + 1);
      if (seconds) type('一二');
      await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
      showNewest();
    }
    await doSaveDraft();
    expect(feeds()).toMatchObject([{tags: ['日记']}]);
    await close();
  });

  test('keeps the tags that its author has restored there after a refused publish here', async () => {
    const {backend, store, openPage, draft, writeThere, feeds, recover} = await beginDraft(LONG);
    const {type, doPublishFeed, doSaveDraft, close} = openPage(editorProps(draft()));
    type(`${LONG}一`);
    failNextCall(backend, 'wexaPostFeed', 'refused');
    await doPublishFeed({tags: ['随笔']});
    await recover();
    backend.control.setObjects('Feed', [{objectId: feeds()[0].objectId, tags: []}]);
    writeThere(`${LONG}一`, 2);
    await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
    type(`${LONG}一二`);
    await doSaveDraft();
    expect(feeds()).toMatchObject([{tags: []}]);
    await close();
  });

  test('can be edited on a device without a local draft, even if the editor changes its HTML', async () => {
    const {store, open: openDraft, draft, saved} = await beginDraft('<p>一</p>');
    // a new device has no local draft
    store.dispatch(action('DELETE_LOCAL_DRAFT', {draftId: draft().draftId, userId: ME}));
    const {type, doSaveDraft, close} = openDraft('一');
    type('一二');
    await doSaveDraft();
    expect(saved()).toBe('一二');
    await close();
  });

  test.each([
    ['nobody', undefined],
    ['somebody else', '许多多'],
  ])('stays private to its author when its page closes after he signed out and %s signed in', async (_who, next) => {
    const {store, open: openDraft, signInAs} = await beginDraft();
    const {type, close} = openDraft();
    type('一，只给自己看');
    await store.dispatch(logOut());
    if (next) await signInAs(next);
    await close();
    if (!next) await signInAs('许多多');
    const {draftById, articleById} = store.getState().feed;
    expect([draftById.toJS(), articleById.some(({content}) => content === '一，只给自己看')]).toEqual([{}, false]);
  });
});

test('a draft that is closed during a picture’s upload gets the picture’s address', async () => {
  const {openPage, drafts} = await begin();
  const {page, type, doSaveDraft, close} = openPage();
  type('picked');
  jest.mocked(page.publishEditor!.uploadPictures).mockImplementationOnce(async () => {
    await settle();
    type('uploaded');
    return true;
  });
  await doSaveDraft(true);
  await close();
  expect(drafts()).toEqual(['uploaded']);
});

test('a recovered draft reaches the backend with its pictures', async () => {
  const {backend, openPage, recover} = await begin();
  const {type, storeNow, stopTimers} = openPage();
  const address = await storePicture({path: '', mime: 'image/png', width: 1, height: 1, data: 'AA=='});
  type(`<p>旧<img src="${address}"></p>`);
  storeNow();
  stopTimers();
  await recover();
  expect(allContents(backend)).toContain('<p>旧<img src="https://files.test/a.png"></p>');
});

test.each([1, 2, 3])('text typed while pictures are read from the storage is kept, read number %d', async nth => {
  let count = 0;
  const {openPage, drafts} = await begin();
  const {type, storeNow, doSaveDraft, close} = openPage();
  const address = await storePicture({path: '', mime: 'image/png', width: 1, height: 1, data: 'AA=='});
  const elsewhere = `picked:${'0'.repeat(32)}`;
  let text = `<img src="${address}"><img src="${elsewhere}">`;
  const {getItemAsync} = storage;
  const get = jest.spyOn(storage, 'getItemAsync').mockImplementation(async key => {
    if (key.includes(elsewhere)) count += 1;
    if (key.includes(elsewhere) && count === nth) {
      text += '字';
      type(text);
      storeNow();
    }
    return getItemAsync.call(storage, key);
  });
  type(text);
  await doSaveDraft();
  await settle();
  get.mockRestore();
  expect(drafts()[0]?.match(/字/g)).toEqual(text.match(/字/g));
  await close();
});

test('a failed publish calls back without a result; a successful one leaves no draft', async () => {
  const {backend, openPage, feeds, drafts, unsaved} = await begin();
  const {type, doPublishFeed, doSaveDraft} = openPage();
  const callback = jest.fn();
  type('太短');
  await doPublishFeed({callback});
  expect(callback.mock.calls).toEqual([[]]);
  type(LONG);
  failNextCall(backend, 'wexaPostFeed', 'refused');
  await doPublishFeed({callback});
  expect(callback.mock.calls).toEqual([[], []]);
  const saving = doSaveDraft();
  await Promise.all([doPublishFeed({callback, tags: ['随笔']}), doPublishFeed({callback}), saving]);
  await settle();
  expect(callback.mock.calls.slice(2)).toEqual([[], [{feedId: feeds()[0].objectId, tags: ['随笔'], ctrbTags: []}]]);
  expect([drafts(), feeds().length, unsaved()]).toEqual([[], 1, []]);
});

test('an article that the admin deletes while its author edits it stays deleted; he is told why and keeps his text', async () => {
  const {store, openPage, feeds, drafts, signInAs} = await begin();
  const first = openPage();
  first.type(LONG);
  await first.handlePublish({tags: [], ctrbTags: []});
  await first.close();
  const [{objectId, article}] = feeds();
  const {type, handlePublish, close} = openPage({feedId: objectId, publishedId: article, operType: 'update'});
  const changed = `${LONG}还有一句。`;
  type(changed);
  await signInAs('裴远山');
  await store.dispatch(ContentActions.deleteFeed({feedId: objectId, active: 2}));
  await signInAs('林小满');
  for (const _press of [1, 2]) {
    await handlePublish({tags: [], ctrbTags: []});
    expect(showToast).toHaveBeenLastCalledWith({text: '该文章已被管理员删除'});
  }
  await close();
  expect([feeds().map(({active}) => active), drafts()]).toEqual([[2], [changed]]);
});

test('a refused publish keeps the chosen tags and groups in the draft', async () => {
  const {backend, store, openPage} = await begin();
  const {page, type, doPublishFeed, handleClickPublish, close} = openPage({tags: ['日记']});
  type(LONG);
  const chosen = {tags: ['随笔'], ctrbTags: ['class_1_1_初中2班'], subCategory: 'exercise'};
  for (const _try of [1, 2, 3]) {
    failNextCall(backend, 'wexaPostFeed', 'refused');
    await doPublishFeed({...chosen, privacy: true});
  }
  expect(page.props.storedDraft(page.textId)?.knownTags).toEqual([[], chosen.ctrbTags]);
  await handleClickPublish();
  expect(open).toHaveBeenLastCalledWith('TAG_MANAGER', expect.objectContaining({tags: ['随笔']}));
  await close();
  expect(getUserFeedDrafts(store.getState(), ME)).toMatchObject([{...chosen, privacy: true}]);
});

test('homework that was refused isn’t handed in when its author then saves it as private', async () => {
  const {backend, store, openPage} = await begin();
  const homework = {tags: ['随笔'], ctrbTags: ['classSite:homework_c1_0_初中2班', 'plate_p1_0_成长习作']};
  const first = openPage();
  first.type(LONG);
  failNextCall(backend, 'wexaPostFeed', 'refused');
  await first.doPublishFeed({...homework, subCategory: 'homework', privacy: true});
  await first.handleClickPublish();
  await first.close();
  const draft = getUserFeedDrafts(store.getState(), ME)[0];
  const {page, type, handleClickPublish, doPublishFeed} = openPage(editorProps(draft));
  type(LONG);
  await handleClickPublish();
  const offered = jest.mocked(open).mock.calls.map(([, props]: any[]) => props.ctrbTags);
  expect(offered).toEqual([['plate_p1_0_成长习作'], ['plate_p1_0_成长习作']]);
  await doPublishFeed({tags: [], ctrbTags: offered[1], privacy: true});
  const {privacy, subCategory, ctrbTags} = backend.db.getOrThrow('Feed', page.state.feedId!);
  expect([privacy, subCategory, ctrbTags]).toEqual([true, undefined, ['plate_p1_0_成长习作']]);
});

test('a text begun for a class keeps that class when its homework is refused there', async () => {
  const {backend, store, openPage, feeds, recover} = await begin();
  const CLASS = groupOf('初中2班', '纸鹤中学');
  const [begun, handedIn] = ['classSite', 'classSite:homework'].map(kind => `${kind}_${CLASS}_1_初中2班`);
  const homework = {ctrbTags: [handedIn], subCategory: 'homework', privacy: true};
  const offered = () => (jest.mocked(open).mock.lastCall![1] as any).ctrbTags;
  const first = openPage({ctrbTags: [begun]});
  first.type(LONG);
  for (const _press of [1, 2]) {
    failNextCall(backend, 'wexaPostFeed', 'refused');
    await first.doPublishFeed(homework);
    // after a reconnect, the app saves all drafts: this one still has the groups of the refused publish
    await recover();
    await first.handleClickPublish();
    expect(offered()).toEqual([begun]);
  }
  await first.close();

  const {type, handleClickPublish, doPublishFeed, close} = openPage(
    editorProps(getUserFeedDrafts(store.getState(), ME)[0]),
  );
  type(LONG);
  await handleClickPublish();
  expect(offered()).toEqual([begun]);
  failNextCall(backend, 'wexaPostFeed', 'refused');
  await doPublishFeed(homework);
  await doPublishFeed(homework);
  // the class has received the homework, so it isn't offered as a public group any more
  await handleClickPublish();
  expect([offered(), feeds()[0].ctrbTags]).toEqual([[handedIn], [handedIn]]);
  await close();
});

test('a class that is chosen between two refused hand-ins stays chosen', async () => {
  const {backend, openPage, recover} = await begin();
  const [chosen, handedIn] = ['classSite', 'classSite:homework'].map(kind => `${kind}_c1_1_初中2班`);
  const {type, doPublishFeed, handleClickPublish, close} = openPage();
  type(LONG);
  for (const tag of [handedIn, chosen, handedIn]) {
    failNextCall(backend, 'wexaPostFeed', 'refused');
    await doPublishFeed({ctrbTags: [tag], privacy: true, ...(tag === handedIn && {subCategory: 'homework'})});
  }
  await recover();
  await handleClickPublish();
  expect(open).toHaveBeenLastCalledWith('TAG_MANAGER', expect.objectContaining({ctrbTags: [chosen]}));
  await close();
});

test('the groups of a refused notice can be chosen again', async () => {
  const {backend, store, openPage, recover} = await begin();
  const {type, doPublishFeed, handleClickPublish, close} = openPage({category: 'noticeFeed'});
  type(LONG);
  failNextCall(backend, 'wexaPostFeed', 'refused');
  await doPublishFeed({ctrbTags: ['classSite_c1_1_初中2班'], isGlobal: true, privacy: false});
  await recover();
  await handleClickPublish();
  const [[, {ctrbTags, isGlobal}]] = jest.mocked(open).mock.calls as any[];
  expect([ctrbTags, isGlobal]).toEqual([undefined, undefined]);
  await close();
  expect(getUserFeedDrafts(store.getState(), ME)).toMatchObject([{ctrbTags: [], isGlobal: false}]);
});

test('an open page isn’t reloaded when the fetched drafts contain its own text, nor while it is closing', async () => {
  const {backend, store, openPage} = await begin();
  const onSwitchDraft = jest.fn();
  const {page, type, interval, showNewest, handleClickBack} = openPage({onSwitchDraft} as any);
  const askDrafts = () => store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
  failNextCall(backend, 'wexaPostFeedDraft', 'not answered');
  type('');
  interval();
  await until(() => page.state.draftStatus === 3);
  await askDrafts();
  showNewest();
  expect([page.state.isLocalFeed, onSwitchDraft.mock.calls]).toEqual([false, []]);

  type('一');
  handleClickBack();
  await askDrafts();
  showNewest();
  await until(() => jest.mocked(popIfShowing).mock.calls.length > 0);
  expect(onSwitchDraft).not.toHaveBeenCalled();
});

test('a page doesn’t show "saving" forever after a refused publish', async () => {
  const {backend, openPage} = await begin();
  const {page, type, doSaveDraft, doPublishFeed, close} = openPage();
  const answer = delayResponse(backend, {func: 'wexaPostFeedDraft'});
  type(LONG);
  const saving = doSaveDraft();
  await settle();
  failNextCall(backend, 'wexaPostFeed', 'refused');
  await Promise.all([saving, doPublishFeed(), answer()]);
  expect(page.state.draftStatus).toBeUndefined();
  await close();
});

test.each([
  ['takes part in it, and the activity’s page shows again', 'activated', true, [1, 0, 1]],
  ['opens as an article if its author has deselected the activity', 'activated', false, [0, 1, 0]],
])('a text that was begun for an activity %s', async (_how, status, isNamed, [pops, articles, cards]) => {
  const {backend, openPage, feeds} = await begin();
  const groupId = groupOf('寄给春天的一封信');
  const {type, doPublishFeed} = openPage({showAlertType: 'activitySite', groupId});
  type(LONG);
  backend.db.update('Group', groupId, {status});
  await doPublishFeed({ctrbTags: isNamed ? [`activity_${groupId}_1_寄给春天的一封信`] : []});
  await settle();
  const calls = [pop, open, showGuidance].map(tell => jest.mocked(tell as jest.Mock).mock.calls.length);
  expect(calls).toEqual([pops, articles, cards]);
  expect(showToast).toHaveBeenCalledTimes(pops > cards ? 2 : 1);
  const isPlaced = backend.db.find('Status', {content: feeds()[0].objectId, group: groupId}).length > 0;
  expect(isPlaced).toBe(cards > 0);
});

test('adding an article to an ended contest shows a toast, unless it was already in that contest', async () => {
  const {backend, store, openPage, feeds} = await begin();
  const [first, second] = ['厨房里的秘密', '路上的十分钟'].map(name => `activity_${groupOf(name)}_1_${name}`);
  const late = () => jest.mocked(showToast).mock.calls.filter(([toast]) => toast?.text === '投稿失败').length;
  const page = openPage();
  page.type(LONG);
  await page.doPublishFeed({ctrbTags: [first]});
  await settle();
  expect(late()).toBe(0);

  for (const name of ['厨房里的秘密', '路上的十分钟']) backend.db.update('Group', groupOf(name), {status: 'expired'});
  const [{objectId}] = feeds();
  await store.dispatch(ContentActions.fetchFeedContent({feedId: objectId}));
  for (const [ctrbTags, times] of [
    [[first], 0],
    [[first, second], 1],
  ] as const) {
    await editPublished(objectId);
    const again = openPage(jest.mocked(open).mock.lastCall![1] as any);
    again.type(`${LONG}${times}`);
    await again.doPublishFeed({ctrbTags: [...ctrbTags]});
    await settle();
    expect(late()).toBe(times);
  }
});

test('a draft isn’t published to an ended contest: its author removes the contest or saves as private', async () => {
  const {backend, openPage, feeds} = await begin();
  const contest = groupOf('路上的十分钟');
  const ctrbTags = [`activity_${contest}_1_路上的十分钟`];
  const [one, other] = [openPage(), openPage()];
  for (const {type} of [one, other]) type(LONG);
  backend.db.update('Group', contest, {status: 'expired'});
  await one.doPublishFeed({ctrbTags});
  expect(jest.mocked(showToast).mock.lastCall).toEqual([{text: '活动已结束，请取消该活动后再发布'}]);
  expect(feeds().some(({article}) => article)).toBe(false);
  await one.doPublishFeed({ctrbTags: []});
  await other.doPublishFeed({ctrbTags, privacy: true});
  await settle();
  const published = feeds().filter(({article}) => article);
  expect(published.map(({privacy}) => privacy).sort()).toEqual([false, true]);
});

test('making an article public after its contest has ended is refused with a reason', async () => {
  const {backend, store, openPage} = await begin();
  const id = feedId('被窝里的灯');
  const contest = groupOf('路上的十分钟');
  backend.db.update('Group', contest, {status: 'expired'});
  await store.dispatch(ContentActions.fetchFeedContent({feedId: id}));
  await editPublished(id);
  const {type, doPublishFeed} = openPage(jest.mocked(open).mock.lastCall![1] as any);
  type(LONG);
  await doPublishFeed({privacy: false, ctrbTags: [`activity_${contest}_1_路上的十分钟`]});
  await settle();
  expect(jest.mocked(showToast).mock.lastCall).toEqual([{text: '活动已结束，请取消该活动后再发布'}]);
  expect(backend.db.getOrThrow('Feed', id).privacy).toBe(true);
});

test('a contest whose status can’t be fetched isn’t reported as ended', async () => {
  const {backend, store, openPage} = await begin();
  const id = feedId('被窝里的灯');
  const contest = groupOf('路上的十分钟');
  await store.dispatch(ContentActions.fetchFeedContent({feedId: id}));
  await editPublished(id);
  const {type, doPublishFeed} = openPage(jest.mocked(open).mock.lastCall![1] as any);
  type(LONG);
  failNextCall(backend, 'wexaFetchActivityInfo', 'refused');
  await doPublishFeed({privacy: false, ctrbTags: [`activity_${contest}_1_路上的十分钟`]});
  await settle();
  expect(jest.mocked(showToast).mock.lastCall![0]?.text).toContain('文章公开发布成功！');
  // the request also asks for the number of the user's own texts, because the contest's page shows the stored response
  const asked = {userId: ME, includeMyContributeCnt: true};
  expect(callsOf(backend, 'wexaFetchActivityInfo')).toMatchObject([{params: asked}]);
});

test.each([
  [undefined, '私密保存成功'],
  [false, '发布成功！'],
])('a private save whose response has privacy %s shows the toast "%s"', async (privacy, told) => {
  const {backend, openPage} = await begin();
  const {type, doPublishFeed} = openPage();
  type(LONG);
  const answer = {feed: {objectId: 'f1', privacy}, article: {objectId: 'a1'}};
  backend.control.answer({func: 'wexaPostFeed', answer, times: 1});
  await doPublishFeed({privacy: true});
  expect(jest.mocked(showToast).mock.lastCall![0]?.text).toBe(told);
});

test('the lock of an article is released when its page closes before the lock was confirmed', async () => {
  const {backend, openPage} = await begin();
  const id = feedId('外婆的秤');
  const {takeLock, giveLockBack} = openPage({operType: 'update', feedId: id});
  const answer = delayResponse(backend, {func: 'wexaHandleFeedLock'});
  takeLock();
  giveLockBack();
  await settle();
  await answer();
  expect(callsOf(backend, 'wexaHandleFeedLock')).toHaveLength(2);
  expect(backend.db.find('FeedLock', {feed: id})).toEqual([]);
});

test('a publish waits for the pictures’ uploads and says which one is missing', async () => {
  const {backend, openPage, feeds} = await begin();
  const {page, type, doPublishFeed} = openPage();
  const callback = jest.fn();
  type(LONG);
  const {publishValue, uploadPictures} = page.publishEditor!;
  jest.mocked(uploadPictures).mockResolvedValueOnce(false);
  await doPublishFeed({callback});
  publishValue.cover = {localPath: 'picked:1', url: ''};
  jest.mocked(uploadPictures).mockResolvedValueOnce(false);
  await doPublishFeed({callback});
  expect(jest.mocked(showToast).mock.calls).toEqual([[{text: '请上传图片'}], [{text: '请上传封面图'}]]);
  expect([callback.mock.calls, callsOf(backend, 'wexaPostFeed')]).toEqual([[[], []], []]);
  jest.mocked(uploadPictures).mockImplementationOnce(async () => {
    publishValue.cover = {localPath: 'picked:1', url: 'https://files.test/a.png'};
    return true;
  });
  await doPublishFeed({callback});
  expect(feeds()[0].cover).toBe('https://files.test/a.png');
});

test('an upload that ends after its page has closed creates no new draft', async () => {
  const {openPage, drafts, unsaved} = await begin();
  const {type, close} = openPage();
  type('一');
  await close();
  type('一<img>');
  await settle(700);
  expect([drafts(), unsaved()]).toEqual([['一'], []]);
});

test('a private article becomes public with the text in the editor', async () => {
  const {backend, openPage, feeds} = await begin();
  const first = openPage();
  first.type(LONG);
  await first.doPublishFeed({privacy: true});
  const [{objectId, privacy}] = feeds();
  expect([privacy, (open as jest.Mock).mock.lastCall[0]]).toEqual([true, 'FEED_DETAIL']);
  const {type, doPublishFeed} = openPage({operType: 'update', feedId: objectId, privacy: true, defaultContent: LONG});
  type(`${LONG}完`);
  await doPublishFeed({tags: [], ctrbTags: []});
  const {article, privacy: isPrivate} = backend.db.getOrThrow('Feed', objectId);
  expect([isPrivate, contentOf(backend, article)]).toEqual([false, `${LONG}完`]);
});

test.each<[string, PublishParams, PublishParams, [boolean, string]]>([
  ['everybody', {privacy: true}, {privacy: false, tags: ['随笔']}, [false, '发布成功！']],
  ['his class', {privacy: true}, {privacy: true, tags: ['随笔']}, [true, '私密保存成功']],
  // the first publish made the article public, which can't be undone, so the toast doesn't say "private"
  ['himself', {privacy: false}, {privacy: true, tags: ['随笔']}, [false, '发布成功！']],
])(
  'a text whose publish got no response, published again for %s, has the visibility that the toast says',
  async (_who, first, second, [isPrivate, told]) => {
    const {backend, openPage, feeds, unsaved} = await begin();
    const {type, doPublishFeed, close} = openPage();
    type(LONG);
    failNextCall(backend, 'wexaPostFeed', 'cut off');
    await doPublishFeed(first);
    await doPublishFeed(second);
    expect(feeds()).toEqual([expect.objectContaining({privacy: isPrivate, tags: second.tags})]);
    expect([jest.mocked(showToast).mock.lastCall![0]?.text, unsaved()]).toEqual([expect.stringContaining(told), []]);
    await close();
  },
);

describe('an article that is added to a column while its author edits it', () => {
  const [PLATE, OTHER_PLATE] = ['成长习作', '科学手记'].map(name => `plate_${groupOf(name)}_1_${name}`);
  const [CONTEST, ANOTHER] = ['路上的十分钟', '厨房里的秘密'].map(name => `activity_${groupOf(name)}_1_${name}`);
  const COLUMN = `interest_${groupOf('海边来信')}_1_海边来信`;
  const publish = {tags: ['随笔'], privacy: false};

  async function beginArticle() {
    const begun = await begin();
    const {backend, store, openPage} = begun;
    const id = feedId('外婆的秤');
    backend.db.update('Feed', id, {ctrbTags: [PLATE]});
    const edit = async () => {
      await editPublished(id);
      return openPage(jest.mocked(open).mock.lastCall![1] as any);
    };
    await store.dispatch(ContentActions.fetchFeedContent({feedId: id}));
    return {...begun, id, edit, tagsOf: (feed = id) => backend.db.getOrThrow('Feed', feed).ctrbTags};
  }

  test.each([
    ['stays there', [PLATE], [PLATE, COLUMN]],
    ['stays there, also if its author moves it to another plate', [OTHER_PLATE], [COLUMN, OTHER_PLATE]],
  ])('%s', async (_what, ctrbTags, left) => {
    const {backend, id, edit, tagsOf} = await beginArticle();
    const {type, doPublishFeed, close} = await edit();
    type(LONG);
    backend.db.update('Feed', id, {ctrbTags: [PLATE, COLUMN]});
    await doPublishFeed({...publish, ctrbTags});
    expect(tagsOf()).toEqual(left);
    // a page that stays open edits the published article
    type(`${LONG}又`);
    await doPublishFeed({...publish, ctrbTags});
    expect(tagsOf()).toEqual(left);
    await close();
  });

  test('enters the contest from which its draft is opened', async () => {
    const {store, edit, tagsOf, openPage} = await beginArticle();
    const first = await edit();
    first.type(LONG);
    await first.doSaveDraft();
    await first.close();
    const draft = getUserFeedDrafts(store.getState(), ME)[0];
    const props = editorProps(draft, {ctrbTags: [CONTEST]});
    const {type, doPublishFeed, close} = openPage(props);
    type(`${LONG}又`);
    await doPublishFeed({...publish, ctrbTags: props.ctrbTags});
    expect(tagsOf()).toEqual([PLATE, CONTEST]);
    await close();
  });

  test('stays there and gets the groups chosen last, after publishes without a response and an offline start', async () => {
    const {backend, store, openPage, feeds, tagsOf} = await beginArticle();
    const first = openPage();
    first.type(LONG);
    failNextCall(backend, 'wexaPostFeed', 'cut off');
    await first.doPublishFeed({...publish, ctrbTags: [PLATE, CONTEST]});
    const [{objectId}] = feeds();
    backend.db.update('Feed', objectId, {ctrbTags: [PLATE, CONTEST, COLUMN]});
    first.type(`${LONG}又`);
    failNextCall(backend, 'wexaGetAllDrafts', 'refused');
    await first.doPublishFeed({...publish, ctrbTags: [PLATE, ANOTHER]});
    first.stopTimers();

    const texts = JSON.parse(JSON.stringify(storedDrafts(store.getState().feed)));
    const [{draft}] = texts;
    store.dispatch(action('DELETE_LOCAL_DRAFT', {draftId: draft.draftId, userId: ME}));
    store.dispatch(action('RESTORE_DRAFTS', {userId: ME, texts}));
    const props = editorProps(getUserFeedDrafts(store.getState(), ME)[0]);
    const {type, doPublishFeed, close} = openPage(props);
    type(`${LONG}又`);
    await doPublishFeed({...publish, ctrbTags: props.ctrbTags});
    expect([feeds().length, tagsOf(objectId)]).toEqual([1, [PLATE, COLUMN, ANOTHER]]);
    await close();
  });
});

test('a private article whose publish fails twice becomes public with the latest text and groups', async () => {
  const {backend, store, openPage} = await begin();
  const id = feedId('被窝里的灯');
  const contest = `activity_${groupOf('路上的十分钟')}_1_路上的十分钟`;
  await store.dispatch(ContentActions.fetchFeedContent({feedId: id}));
  await editPublished(id);
  const {type, doPublishFeed, close} = openPage(jest.mocked(open).mock.lastCall![1] as any);
  for (const [trouble, ctrbTags] of [
    ['not answered', [contest]],
    ['refused', []],
    [undefined, []],
  ] as const) {
    type(`${LONG}${trouble}`);
    if (trouble) failNextCall(backend, 'wexaUpdateFeed', trouble);
    await doPublishFeed({tags: ['随笔'], privacy: false, ctrbTags: [...ctrbTags]});
  }
  expect(jest.mocked(showToast).mock.lastCall![0]).toMatchObject({type: 'success'});
  const {article, ctrbTags} = backend.db.getOrThrow('Feed', id);
  expect([backend.db.getOrThrow('Article', article!).wordCount, ctrbTags]).toEqual([`${LONG}undefined`.length, []]);
  await close();
});

test('editing an article again opens its unpublished changes, unless they were deleted', async () => {
  const {store, openPage, feeds} = await begin();
  const first = openPage();
  first.type(LONG);
  await first.doPublishFeed();
  await first.close();
  const [{objectId}] = feeds();
  await store.dispatch(ContentActions.fetchFeedContent({feedId: objectId}));
  const edit = async () => {
    await editPublished(objectId);
    return openPage(jest.mocked(open).mock.lastCall![1] as any);
  };
  const second = await edit();
  second.type(`${LONG}又`);
  await second.doSaveDraft();
  await second.close();
  const third = await edit();
  expect(third.page.props).toMatchObject({isDraft: true, defaultContent: `${LONG}又`});
  await third.close();
  const [{statusId, articleId}] = getUserFeedDrafts(store.getState(), ME);
  const deleted = {parentId: objectId, parentType: 'feed', statusId, articleId} as const;
  await store.dispatch(ContentActions.deleteDraft(deleted as any));
  expect((await edit()).page.props).toMatchObject({isDraft: false, defaultContent: LONG});
});

test.each([
  ['his own version, which is published at once', 'onConfirm', `${LONG}又`, 'FEED_DETAIL'],
  ['the corrected version, and continues with it', 'onCancel', `${LONG}改`, undefined],
] as const)(
  'an author whose article was corrected while he edited it chooses %s',
  async (_which, button, left, shown) => {
    const {backend, store, openPage} = await begin();
    const id = feedId('外婆的秤');
    await store.dispatch(ContentActions.fetchFeedContent({feedId: id}));
    await editPublished(id);
    const onSwitchDraft = jest.fn();
    const {type, doSaveDraft, doPublishFeed, close} = openPage({
      ...jest.mocked(open).mock.lastCall![1],
      onSwitchDraft,
    } as any);
    type(`${LONG}又`);
    await doSaveDraft();
    const {objectId: _, ...article} = backend.db.getOrThrow('Article', backend.db.getOrThrow('Feed', id).article!);
    const corrected = backend.db.create('Article', {...article, content: `${LONG}改`});
    backend.db.update('Feed', id, {article: corrected.objectId});
    jest.mocked(open).mockClear();
    await doPublishFeed({tags: ['随笔']});
    expect([jest.mocked(showToast).mock.calls, jest.mocked(showDialog).mock.calls.length]).toEqual([[], 1]);
    jest.mocked(showDialog).mock.lastCall![0]![button]!();
    await until(() => [jest.mocked(open), onSwitchDraft].some(({mock}) => mock.calls.length > 0));
    expect(jest.mocked(open).mock.lastCall?.[0]).toBe(shown);
    expect(contentOf(backend, backend.db.getOrThrow('Feed', id).article!)).toBe(left);
    const switched = onSwitchDraft.mock.calls.map(([{defaultContent}]) => defaultContent);
    expect(switched).toEqual(shown ? [] : [left]);
    await close();
    await settle();
    expect(contentOf(backend, backend.db.getOrThrow('Feed', id).article!)).toBe(left);
  },
);

test('a private save asks before it changes an article that another device has published meanwhile', async () => {
  const {backend, openPage, feeds} = await begin();
  const {type, doSaveDraft, doPublishFeed, close} = openPage();
  type(LONG);
  await doSaveDraft();
  const [{objectId: id}] = feeds();
  const {draft} = backend.db.first('Status', {content: id, type: 'postFeedDraft'})!;
  backend.db.removeAll('Status', {content: id, type: 'postFeedDraft'});
  backend.db.update('Feed', id, {article: draft, articles: [draft!], privacy: false});
  type(`${LONG}悄悄话`);
  const asked = () => jest.mocked(showDialog).mock.lastCall![0]!;
  await doPublishFeed({privacy: true, tags: ['随笔']});
  asked().onConfirm!();
  await until(() => asked().headerText === '公开发布');
  const text = () => contentOf(backend, backend.db.getOrThrow('Feed', id).article!);
  expect(text()).toBe(LONG);
  asked().onConfirm!();
  await until(() => text() === `${LONG}悄悄话`);
  await close();
});

test('the author who chose the corrected article can edit it even if deleting his old draft failed', async () => {
  const {backend, store, openPage} = await begin();
  const id = feedId('外婆的秤');
  await store.dispatch(ContentActions.fetchFeedContent({feedId: id}));
  await editPublished(id);
  const onSwitchDraft = jest.fn();
  const first = openPage({...jest.mocked(open).mock.lastCall![1], onSwitchDraft} as any);
  first.type(`${LONG}又`);
  await first.doSaveDraft();
  const {objectId: _, ...article} = backend.db.getOrThrow('Article', backend.db.getOrThrow('Feed', id).article!);
  const corrected = backend.db.create('Article', {...article, content: `${LONG}改`});
  backend.db.update('Feed', id, {article: corrected.objectId});
  await first.doPublishFeed({tags: ['随笔']});
  backend.control.answer({func: 'wexaDeleteDraft', error: {code: 1, message: 'refused'}, times: 1});
  jest.mocked(showDialog).mock.lastCall![0]!.onCancel!();
  await until(() => onSwitchDraft.mock.calls.length > 0);
  await first.close();
  const second = openPage({...onSwitchDraft.mock.lastCall![0], onSwitchDraft});
  await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
  second.showNewest();
  expect(onSwitchDraft).toHaveBeenCalledTimes(1);
  second.type(`${LONG}改好`);
  await second.doSaveDraft();
  await second.doPublishFeed({tags: ['随笔']});
  expect(contentOf(backend, backend.db.getOrThrow('Feed', id).article!)).toBe(`${LONG}改好`);
  await second.close();
});

test('a draft from another device doesn’t overwrite a correction of its article: the author is asked first', async () => {
  const {backend, store, openPage} = await begin();
  const id = feedId('外婆的秤');
  const edit = async () => {
    await editPublished(id);
    return openPage(jest.mocked(open).mock.lastCall![1] as any);
  };
  await store.dispatch(ContentActions.fetchFeedContent({feedId: id}));
  const elsewhere = await edit();
  elsewhere.type(`${LONG}又`);
  await elsewhere.doSaveDraft();
  await elsewhere.close();
  store.dispatch(action('DELETE_LOCAL_DRAFT', {draftId: id, userId: ME}));
  const {
    objectId: _,
    createdAt: _before,
    ...article
  } = backend.db.getOrThrow('Article', backend.db.getOrThrow('Feed', id).article!);
  const corrected = backend.db.create('Article', {...article, content: `${LONG}改`});
  backend.db.update('Feed', id, {article: corrected.objectId});

  const {page, type, doSaveDraft, doPublishFeed, close} = await edit();
  expect(page.props.defaultContent).toBe(`${LONG}又`);
  await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
  type(`${LONG}又写`);
  await doSaveDraft();
  await doPublishFeed({tags: ['随笔']});
  expect(showDialog).toHaveBeenCalledTimes(1);
  expect(contentOf(backend, backend.db.getOrThrow('Feed', id).article!)).toBe(`${LONG}改`);
  await close();
});

test('the loading overlay closes even if another overlay has opened meanwhile', async () => {
  await begin();
  jest.mocked(currentScene).mockReturnValueOnce({key: 'FEED_DETAIL', id: 'scene'});
  jest.mocked(currentScene).mockReturnValueOnce({key: 'ACTION_SHEET', id: 'overlay'});
  await editPublished(feedId('外婆的秤'));
  expect(hideSheet).toHaveBeenCalledTimes(1);
  expect(open).not.toHaveBeenCalled();
});

test('a draft that is opened again during its last save keeps all of its text', async () => {
  const {backend, openPage, openDraft, feeds, drafts, unsaved} = await begin();
  const first = openPage();
  const answer = delayResponse(backend, {func: 'wexaPostFeedDraft'});
  first.type('一');
  first.doSaveDraft();
  await settle();
  first.type('一二');
  const closing = first.close();
  const second = openDraft();
  second.type(`${second.page.props.defaultContent}三`);
  await Promise.all([closing, second.doSaveDraft(), answer()]);
  await second.close();
  expect([drafts(), feeds().length, unsaved()]).toEqual([['一二三'], 1, []]);
});

test('text typed before a sign-out reaches the backend when its author signs in again', async () => {
  const {backend, store, openPage, signInAs, feeds, drafts, recover, unsaved} = await begin();
  const {type, doSaveDraft, close} = openPage();
  type('一');
  await doSaveDraft();
  const answer = delayResponse(backend, {func: 'wexaPostFeedDraft'});
  type('一二');
  const saving = doSaveDraft();
  await settle();
  type('一二三');
  await store.dispatch(logOut());
  await Promise.all([close(), saving, answer()]);
  await signInAs('许多多');
  await recover();
  await store.dispatch(logOut());
  await signInAs('林小满');
  await recover();
  expect([drafts(), feeds().length, allContents(backend).includes('一二三'), unsaved()]).toEqual([
    ['一二三'],
    1,
    true,
    [],
  ]);
});

test.each(['😀', '&lt;'])('an abstract never ends in the middle of %s', sign => {
  const content = `<p>${'字'.repeat(99)}${sign}后面</p>`;
  const page = {publishEditor: {publishValue: {title: '', content, wordCount: 102, cover: {}}}};
  expect(getSubmitValue(page as any).abstract).toBe(`${'字'.repeat(99)}...`);
});

test('an abstract keeps an "&" that doesn’t begin an HTML entity', () => {
  const content = `甲 & 乙${'字'.repeat(93)}A&B`;
  const page = {publishEditor: {publishValue: {title: '', content, wordCount: 101, cover: {}}}};
  expect(getSubmitValue(page as any).abstract).toBe(`甲 & 乙${'字'.repeat(93)}A&...`);
});

test('after a sign-out the page shows that saving failed', async () => {
  const {store, openPage} = await begin();
  const {page, type, doSaveDraft, close} = openPage();
  type('一');
  await store.dispatch(logOut());
  await doSaveDraft();
  expect(page.state.draftStatus).toBe(3);
  await close();
});

test('a double tap opens the list of drafts once, and never over another page', async () => {
  const {backend, openPage} = await begin();
  const {type, enterToDraftListPage, close} = openPage();
  backend.control.answer({func: 'wexaPostFeedDraft', delay: 50});
  type('一');
  await Promise.all([enterToDraftListPage(), enterToDraftListPage()]);
  expect(jest.mocked(open).mock.calls.map(([key]) => key)).toEqual(['GENERAL_LIST_VIEW']);
  type('一二');
  const waiting = enterToDraftListPage();
  jest.mocked(currentScene).mockReturnValueOnce({key: 'TAG_MANAGER', id: 'above'});
  await waiting;
  expect(open).toHaveBeenCalledTimes(1);
  await close();
});

test('choosing the open text in the list of drafts changes nothing, unless another device has changed it', async () => {
  const {store, openPage} = await begin();
  const onSwitchDraft = jest.fn();
  const {type, enterToDraftListPage, page} = openPage({onSwitchDraft} as object);
  type('一');
  await enterToDraftListPage();
  const {listConfig} = (open as jest.Mock).mock.lastCall[1];
  const [{feedId, title, content}] = getUserFeedDrafts(store.getState(), ME) as any[];
  listConfig.onSwitchDraft({feedId, defaultTitle: title, defaultContent: content});
  expect(onSwitchDraft).not.toHaveBeenCalled();
  type('一二');
  listConfig.onSwitchDraft({feedId, defaultTitle: title, defaultContent: '那里写的'});
  expect([onSwitchDraft.mock.calls.length, page.isTouched]).toEqual([1, false]);
});

test.each([
  ['create', undefined],
  // a draft that is opened from the list has no `source`, so the page derives one from `operType`
  ['update', 'editActivity'],
])('the page for an activity’s groups gets a `source` only for a published activity: %s', async (operType, source) => {
  const {openPage} = await begin();
  const ctrbTags = ['classSite_k1_1_初中2班'];
  const {page, type, handleClickPublish, close} = openPage({category: 'activityFeed', operType, ctrbTags});
  type(LONG);
  page.publishEditor!.publishValue.cover = {localPath: '', url: 'https://files.test/a.png'};
  await handleClickPublish();
  expect(open).toHaveBeenLastCalledWith('ACTIVITY_CONFIGURATION', expect.objectContaining({ctrbTags, source}));
  await close();
});

test('publishing waits for the editor’s latest text, and a double tap opens the next page once', async () => {
  const {openPage} = await begin();
  const {page, handleClickPublish, close} = openPage();
  let tell = () => {};
  Object.assign(page.publishEditor!, {
    setPublishValueCallback: ({callback}: {callback: () => void}) => {
      tell = callback;
    },
    getPublishValue: () =>
      setTimeout(() => {
        Object.assign(page.publishEditor!.publishValue, {title: '桂花', content: LONG, wordCount: LONG.length});
        tell();
      }),
  });
  await Promise.all([handleClickPublish(), handleClickPublish()]);
  expect(jest.mocked(open).mock.calls.map(([key]) => key)).toEqual(['TAG_MANAGER']);
  await close();
});

test.each<[string, PublishArticleProps]>([
  ['a new text', {}],
  ['an article', {feedId: feedId('外婆的秤'), operType: 'update', defaultTitle: '桂花', defaultContent: LONG}],
])('picking a picture before %s has a draft creates one, which is removed if nothing is picked', async (_, props) => {
  const {backend, store, openPage, drafts, recover} = await begin();
  const {page, setAwaitedPicture} = openPage(props);
  const held = () => page.props.storedDraft(page.textId);
  Object.assign(page.publishEditor!.publishValue, {
    title: props.defaultTitle,
    content: props.defaultContent,
  });
  setAwaitedPicture('cover');
  expect(held()?.awaits).toMatchObject({place: 'cover'});
  // the drafts may be fetched, or the connection restored, while the album is open
  await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
  await recover();
  expect([drafts(), callsOf(backend, 'wexaPostFeedDraft'), held() !== undefined]).toEqual([[], [], true]);
  setAwaitedPicture();
  expect(held()).toBeUndefined();
});

test('a picture that arrives before the editor is ready is inserted when the editor is ready', () => {
  const page = new PublishPage({activeUserId: ME} as any, 'scene', () => undefined);
  const take = jest.fn();
  page.withEditor(({insertPicture}) => insertPicture('picked:1', 'cover'));
  page.setEditor({insertPicture: take} as any);
  page.setEditor({insertPicture: take} as any);
  expect(take.mock.calls).toEqual([['picked:1', 'cover']]);
});
