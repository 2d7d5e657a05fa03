/** @jest-environment node */

import storage from 'expo-sqlite/kv-store';
import {AppState} from 'react-native';
import {writingProps} from '@/app/cells/article/openDraft';
import type {PublishParams} from '@/app/components/Input/RichTextInput/publishEditor';
import {hideSheet, showDialog, showGuidance} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {currentScene, open, pop, popIfShowing} from '@/app/router';
import {setSaving, setStore} from '@/app/services/currentStore';
import {formatHtml} from '@/app/services/HtmlTextUtils';
import {keepPicture} from '@/app/services/pickedPictures';
import {saveTexts} from '@/app/services/textWorker';
import {leave} from '@/backend/groups/members';
import {idOf} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {feedId} from '@/backend/situations/articles';
import {groupId as groupOf} from '@/backend/situations/groups';
import {holdBack, settle, until} from '@/backend/testBackend';
import {action} from '@/packages/common/actions';
import {bind} from '@/packages/common/Container';
import * as ContentActions from '@/packages/content/actions';
import {disturb, TROUBLES} from '@/packages/content/actions/cutLine.fixture';
import {allContents, contentOf, startContent} from '@/packages/content/actions/testing';
import {draftsIn} from '@/packages/content/model/feed/drafts';
import {keptTexts} from '@/packages/content/model/feed/keptTexts';
import {getUserFeedDrafts} from '@/packages/content/model/lists/feedList/selectors';
import {loginWithSessionToken, logOut} from '@/packages/user/actions/session';
import {callsOf} from '@/packages/user/actions/testing';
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

const ME = idOf('林小满');
const LONG = '我坐在台阶上写作业，桂花落在本子上。'.repeat(2);

async function begin() {
  const {backend, store} = await startContent('林小满');
  // only what is written here counts
  backend.db.removeAll('Status', {type: 'postFeedDraft'});
  setStore(store as any);
  const actions = Object.fromEntries(
    Object.entries({...ContentActions, ...publishActions}).map(([name, create]) => [
      name,
      bind(create as any, store.dispatch),
    ]),
  );
  const had = new Set(backend.db.find('Feed').map(({objectId}) => objectId));
  /** A page with an editor in which somebody writes. */
  const openPage = (props: PublishArticleProps = {}) => {
    const page = new PublishPage({...actions, activeUserId: ME, ...props} as any, 'scene', () => undefined);
    const operations = PublishOperations(page);
    const publishValue = {cover: {localPath: '', url: ''}, title: '', content: '', wordCount: 0};
    const uploadPictures = jest.fn(async () => true);
    page.publishEditor = {publishValue, hideKeyboard: () => undefined, uploadPictures, takePicture: jest.fn()};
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
  /** From the list of drafts, where it is the only one. */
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
    enter: (name: string) => store.dispatch(loginWithSessionToken({token: openSession(backend.db, idOf(name))})),
    feeds: () => backend.db.find('Feed').filter(({objectId}) => !had.has(objectId)),
    drafts: () => getUserFeedDrafts(store.getState(), ME).map(({content}) => content),
    recover: () => store.dispatch(saveTexts()),
    /** What the backend lacks, or may lack. */
    left: () => [...draftsIn(store.getState().feed.draftById).values()].filter(({syncFlag, sent}) => !syncFlag || sent),
  };
}

beforeEach(() => jest.clearAllMocks());

test('homework for a class that its writer has left isn’t published, and he hears why', async () => {
  const {backend, openPage, feeds} = await begin();
  const CLASS = groupOf('初中2班', '纸鹤中学');
  const {type, handlePublish} = openPage();
  type(LONG);
  leave(backend.db, backend.db.need('Group', CLASS), ME);
  const callback = jest.fn();
  const homework = {ctrbTags: [`classSite:homework_${CLASS}_1_初中2班`], privacy: true, subCategory: 'homework'};
  await handlePublish({...homework, tags: [], callback});
  expect(showToast).toHaveBeenLastCalledWith({text: '需要加入班级才可以交作业哟！'});
  expect(callback.mock.calls).toEqual([[]]);
  await handlePublish({tags: [], ctrbTags: [], privacy: true, callback});
  expect(showToast).toHaveBeenLastCalledWith({text: '私密保存成功', type: 'success'});
  expect(feeds()).toMatchObject([{homeworkOwners: [], ctrbTags: []}]);
});

test.each(TROUBLES)('a new text whose first save is %s stays one draft', async trouble => {
  const {backend, openPage, feeds, drafts, left} = await begin();
  const {page, type, doSaveDraft, close} = openPage();
  disturb(backend, 'wexaPostFeedDraft', trouble);
  type('一');
  await doSaveDraft();
  expect(page.state).toMatchObject({isDraft: true, isLocalFeed: true, draftStatus: 3});
  type('一二');
  await doSaveDraft();
  expect(page.state).toMatchObject({isLocalFeed: false, draftStatus: 2});
  type('一二三');
  await close();
  expect([drafts(), feeds().length, left()]).toEqual([['一二三'], 1, []]);
});

test('the last word that comes when the application has gone to the background is kept at once', async () => {
  const {openPage, drafts} = await begin();
  const {type, stopTimers} = openPage();
  const {currentState} = AppState;
  AppState.currentState = 'background';
  type('一');
  AppState.currentState = currentState;
  stopTimers();
  expect(drafts()).toEqual(['一']);
});

test('a text whose first save got no answer is listed once, also when the list comes before the next save', async () => {
  const {backend, store, openPage, recover, drafts, feeds, left} = await begin();
  const {type, doSaveDraft, close} = openPage();
  disturb(backend, 'wexaPostFeedDraft', 'not answered');
  type('一');
  await doSaveDraft();
  await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
  expect(drafts()).toEqual(['一']);
  await close();
  await recover();
  expect([drafts(), feeds().length, left()]).toEqual([['一'], 1, []]);
});

test.each([
  ['a picture of an article', formatHtml('<img src="https://files.test/a.png">')],
  ['a picture with a class of its own', '<img class="wide" src="https://files.test/a.gif">'],
  ['a line separator', '一\u2028二'],
  ['a vertical tab', '一\v二'],
])('what is written after %s was pasted is saved, too', async (_what, pasted) => {
  const {openPage, drafts, left} = await begin();
  const {page, type, doSaveDraft, close} = openPage();
  for (const text of [pasted, `${pasted}三`, `${pasted}三四`]) {
    type(text);
    await doSaveDraft();
    expect(page.state.draftStatus).toBe(2);
  }
  await close();
  expect([drafts(), left()]).toEqual([[`${pasted}三四`], []]);
});

test('what is written on after a publish without an answer is the next version of that article', async () => {
  const {backend, openPage, feeds, drafts} = await begin();
  const {page, type, doSaveDraft, doPublishFeed, close} = openPage();
  type(LONG);
  disturb(backend, 'wexaPostFeed', 'not answered');
  await doPublishFeed();
  await doSaveDraft();
  type(`${LONG}完`);
  await doSaveDraft();
  expect([page.state.draftStatus, drafts(), feeds().length]).toEqual([2, [`${LONG}完`], 1]);
  await close();
});

test('a page that closes after a publish without an answer leaves no draft beside its article', async () => {
  const {backend, openPage, feeds, drafts} = await begin();
  const {type, doSaveDraft, doPublishFeed, close} = openPage();
  type(LONG);
  disturb(backend, 'wexaPostFeed', 'not answered');
  await doPublishFeed();
  await doSaveDraft();
  await close();
  expect([drafts(), feeds().length]).toEqual([[], 1]);
});

test('a page goes on from its first save also when a list that others asked for tells of it', async () => {
  const {backend, store, openPage, left} = await begin();
  const {page, type, doSaveDraft, close} = openPage();
  disturb(backend, 'wexaPostFeedDraft', 'not answered');
  type('一');
  await doSaveDraft();
  await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
  type('二');
  await doSaveDraft();
  expect(page.state.draftStatus).toBe(2);
  await close();
  expect(left()).toEqual([]);
});

test('saves wait for each other, and two presses of back leave once', async () => {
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
  ['says so', true, [{text: '保存失败'}]],
  ['has nothing to say while the device has room', false, []],
])('whoever leaves a text that the backend doesn’t have %s', async (_what, isFull, told) => {
  const {backend, openPage} = await begin();
  const {type, doSaveDraft} = openPage();
  const write = jest.spyOn(storage, 'setItemAsync');
  if (isFull) write.mockRejectedValue(new Error('full'));
  setSaving({keepDrafts: async () => !isFull});
  backend.control.answer({func: 'wexaPostFeedDraft', error: {code: 1, message: 'down'}});
  type('一');
  await doSaveDraft(true);
  write.mockRestore();
  setSaving({keepDrafts: async () => true});
  expect(jest.mocked(showToast).mock.calls.flat()).toEqual(told);
  expect(popIfShowing).toHaveBeenCalledTimes(1);
});

test('a text reaches the backend, and its writer leaves, while the device doesn’t answer', async () => {
  const {openPage, feeds} = await begin();
  const {type, doSaveDraft} = openPage();
  const usual = setTimeout;
  const hurry = (work: () => void, ms = 0) => usual(work, ms / 20);
  const timers = jest.spyOn(globalThis, 'setTimeout').mockImplementation(hurry as typeof setTimeout);
  setSaving({keepDrafts: () => new Promise(() => undefined)});
  type('一');
  await Promise.race([doSaveDraft(true), new Promise(resolve => usual(resolve, 2000))]);
  timers.mockRestore();
  setSaving({keepDrafts: async () => true});
  expect([feeds().length, (popIfShowing as jest.Mock).mock.calls.length]).toEqual([1, 1]);
});

test('what was only looked at is not saved over the copy of another device', async () => {
  const {backend, openPage} = await begin();
  const {doSaveDraft, page} = openPage({operType: 'update', feedId: feedId('外婆的秤'), defaultContent: LONG});
  Object.assign(page.publishEditor!.publishValue, {content: LONG});
  await doSaveDraft(true);
  expect([callsOf(backend, 'wexaPostFeedDraft'), (popIfShowing as jest.Mock).mock.calls.length]).toEqual([[], 1]);
});

test.each(TROUBLES)('what a run left behind becomes one draft of its writer alone; first save %s', async trouble => {
  const {backend, store, openPage, enter, feeds, drafts, recover, left} = await begin();
  const {type, doSaveDraft, keepNow, stopTimers} = openPage();
  disturb(backend, 'wexaPostFeedDraft', trouble);
  type('一');
  await doSaveDraft();
  type('一二');
  keepNow();
  await settle();
  stopTimers();

  await store.dispatch(logOut());
  await enter('许多多');
  await recover();
  expect(getUserFeedDrafts(store.getState(), idOf('许多多')).map(({content}) => content)).not.toContain('一二');
  await store.dispatch(logOut());
  await enter('林小满');
  await recover();
  await recover();
  expect([drafts(), feeds().length, left()]).toEqual([['一二'], 1, []]);
});

test('what an earlier run left is never saved over what was written since', async () => {
  const {backend, openPage, openDraft, drafts, recover, left} = await begin();
  const {type, keepNow, stopTimers} = openPage();
  type('旧');
  keepNow();
  stopTimers();
  backend.control.answer({func: 'wexaGetAllDrafts', error: {code: 1, message: 'down'}, times: 1});
  await recover();
  expect(drafts()).toEqual(['旧']);
  const later = openDraft();
  later.type('旧的和新的');
  await later.doSaveDraft();
  await later.close();
  await recover();
  expect([drafts(), left()]).toEqual([['旧的和新的'], []]);
});

test('what a run left is a draft before the backend answers, the newest of what two pages wrote', async () => {
  const {backend, openPage, openDraft, drafts, recover, left} = await begin();
  const first = openPage();
  first.type('旧');
  await first.doSaveDraft();
  const second = openDraft();
  for (const [{type, keepNow}, text] of [
    [first, '旧的'],
    [second, '旧的和新的'],
  ] as const) {
    type(text);
    keepNow();
    await settle();
  }
  const answer = holdBack(backend, {func: 'wexaGetAllDrafts', times: 2});
  const recovering = Promise.all([recover(), recover()]);
  await settle();
  expect(drafts()).toEqual(['旧的和新的']);
  await Promise.all([recovering, answer()]);
  expect([drafts(), left()]).toEqual([['旧的和新的'], []]);
  for (const {stopTimers} of [first, second]) stopTimers();
});

test('a text that was emptied while it was saved doesn’t come back once its draft is deleted', async () => {
  const {backend, store, openPage, drafts, recover, left} = await begin();
  const {type, doSaveDraft, close} = openPage();
  const answer = holdBack(backend, {func: 'wexaPostFeedDraft'});
  type('一');
  const saving = doSaveDraft();
  await settle();
  type('', '');
  await Promise.all([saving, close(), answer()]);
  const [{feedId, statusId, articleId}] = getUserFeedDrafts(store.getState(), ME);
  const deleted = {parentId: feedId, parentType: 'feed', statusId, articleId} as const;
  await store.dispatch(ContentActions.deleteDraft(deleted as any));
  await recover();
  expect([drafts(), left()]).toEqual([[], []]);
});

test('a draft that is deleted in the list stays deleted when its page closes, unless its writer goes on', async () => {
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

test('what a page left while another one of its text was open never replaces what was written later', async () => {
  const {backend, openPage, openDraft, drafts, recover, left} = await begin();
  const first = openPage();
  const answer = holdBack(backend, {func: 'wexaPostFeedDraft'});
  first.type('一');
  const saving = first.doSaveDraft();
  await settle();
  const closing = first.close();
  const second = openDraft();
  await Promise.all([saving, closing, answer()]);
  await second.close();
  const third = openDraft();
  disturb(backend, 'wexaPostFeedDraft', 'refused');
  third.type('一二');
  await third.doSaveDraft();
  await third.close();
  await recover();
  expect([drafts(), left()]).toEqual([['一二'], []]);
});

test('a page goes on when another one of its text, opened above it, has closed', async () => {
  const {openPage, recover, left} = await begin();
  const first = openPage({feedId: 'f1'});
  const second = openPage({feedId: 'f1'});
  await second.close();
  first.type('一');
  await first.doSaveDraft();
  expect(first.page.state.draftStatus).toBe(2);
  first.type('一二');
  first.keepNow();
  await recover();
  expect(left()).toEqual([]);
  await first.close();
});

test('the last words are written before a publish waits for the backend', async () => {
  const {backend, openPage, drafts} = await begin();
  const {type, doPublishFeed, close} = openPage();
  const answer = holdBack(backend, {func: 'wexaPostFeedDraft'});
  type(LONG);
  const publishing = doPublishFeed();
  await settle();
  expect(drafts()).toEqual([LONG]);
  await Promise.all([publishing, answer()]);
  await close();
});

test('a draft that is opened while what an earlier run left of it is saved keeps what is written now', async () => {
  const {backend, openPage, openDraft, drafts, recover, left} = await begin();
  const {type, keepNow, stopTimers} = openPage();
  type('旧');
  keepNow();
  stopTimers();
  const answer = holdBack(backend, {func: 'wexaGetAllDrafts'});
  const recovering = recover();
  await settle();
  const page = openDraft();
  page.type('旧的和新的');
  await Promise.all([page.doSaveDraft(), recovering, answer()]);
  await page.close();
  await recover();
  expect([drafts(), left()]).toEqual([['旧的和新的'], []]);
});

describe('a draft on which another device writes', () => {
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
      writeThere(content: string) {
        const updatedAt = new Date(Date.now() + 1000).toISOString();
        backend.control.setObjects('Article', [{objectId: articleId, content, updatedAt}]);
      },
      saved: () => contentOf(backend, articleId),
      chooseOwn: () => store.dispatch(ContentActions.resolveConflictDraft({draftId: feedId!, isChooseLocal: true})),
    };
  }

  test('keeps both texts until its writer chooses, and then goes on from the open page', async () => {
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

  test('shows the newest text also when the backend is faster than the editor', async () => {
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

  test('leaves the page as it is while a picture is picked for it', async () => {
    const {store, open: openDraft, writeThere} = await beginDraft();
    const {page, awaitPicture, showNewest, type, doSaveDraft} = openDraft();
    const onSwitchDraft = jest.fn();
    Object.assign(page.props, {onSwitchDraft});
    Object.assign(page.publishEditor!.publishValue, {title: '桂花', content: '一'});
    awaitPicture('text');
    writeThere('一，那里写的');
    await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
    showNewest();
    awaitPicture();
    showNewest();
    type('一<img src="https://files.test/a.png">');
    await doSaveDraft();
    expect([onSwitchDraft.mock.calls, page.state.draftStatus]).toEqual([[], 3]);
  });

  test('stays there when nobody could be asked, also on the next visit', async () => {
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

  test('isn’t published by whoever has the old text open', async () => {
    const {open: openDraft, writeThere, saved} = await beginDraft(LONG);
    const {page, doPublishFeed} = openDraft();
    Object.assign(page.publishEditor!.publishValue, {title: '桂花', content: LONG, wordCount: LONG.length});
    writeThere(`${LONG}那里写的`);
    await doPublishFeed();
    expect(saved()).toBe(`${LONG}那里写的`);
  });

  test('isn’t published from a page that was asked about it long ago', async () => {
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

  test('is no longer one when its writer took the other text while a save waited', async () => {
    const {backend, store, open: openDraft, draft, writeThere} = await beginDraft();
    const first = openDraft();
    writeThere('一，那里写的');
    const answer = holdBack(backend, {func: 'wexaGetAllDrafts'});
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

  test('keeps the words of the next page when the save of the last one ends late', async () => {
    const {backend, open: openDraft, recover, drafts, enter, store, left} = await beginDraft();
    const first = openDraft();
    const answer = holdBack(backend, {func: 'wexaPostFeedDraft'});
    first.type('一二');
    const saving = first.doSaveDraft();
    await settle();
    const closing = first.close();
    const second = openDraft();
    second.type('一二三');
    await store.dispatch(logOut());
    await Promise.all([saving, closing, second.close(), answer()]);
    await enter('林小满');
    await recover();
    expect([drafts(), left()]).toEqual([['一二三'], []]);
  });

  test('is saved although a question about it got no answer while the last save was on its way', async () => {
    const {backend, store, open: openDraft, saved} = await beginDraft();
    const {page, type, doSaveDraft, close} = openDraft();
    const began = Date.now();
    type('一二');
    await doSaveDraft();
    const answer = holdBack(backend, {func: 'wexaPostFeedDraft'});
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
    ['a save, while its writer types on', 'wexaPostFeedDraft', true],
    ['a save, before its writer types on', 'wexaPostFeedDraft', false],
    ['a question', 'wexaGetAllDrafts', true],
  ])('keeps what was written there before a late answer came here: to %s', async (_what, func, isTyping) => {
    const {backend, open: openDraft, draft, writeThere, saved} = await beginDraft();
    const {page, type, keepNow, doSaveDraft, close} = openDraft();
    const {request} = backend;
    const {now} = Date;
    backend.request = async call => {
      const answer = await request(call);
      if (!call.path.endsWith(`/${func}`)) return answer;
      backend.request = request;
      jest.spyOn(Date, 'now').mockImplementation(() => now() + 14_000);
      writeThere('一二，那里写的');
      if (isTyping) type('一二三');
      keepNow();
      return answer;
    };
    // what was saved on the page before is fresh for a moment
    jest.spyOn(Date, 'now').mockImplementation(() => now() + 5000);
    type('一二');
    await doSaveDraft();
    type('一二三');
    await doSaveDraft();
    jest.mocked(Date.now).mockRestore();
    expect([saved(), draft().content, page.state.draftStatus]).toEqual(['一二，那里写的', '一二三', 3]);
    await close();
  });

  test('isn’t taken for one when an answer was lost and the next save didn’t go out', async () => {
    const {backend, open: openDraft, saved} = await beginDraft();
    const {type, doSaveDraft, close} = openDraft();
    for (const [text, trouble] of [
      ['一二', 'not answered'],
      ['一二三', 'not sent'],
    ] as const) {
      disturb(backend, 'wexaPostFeedDraft', trouble);
      type(text);
      await doSaveDraft();
    }
    type('一二三四');
    await doSaveDraft();
    expect(saved()).toBe('一二三四');
    await close();
  });

  test('goes on from the page of its article, also when the editor reads it differently', async () => {
    const {store, open: openDraft, draft, saved} = await beginDraft('<p>一</p>');
    // a new device has the text alone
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
  ])('stays its writer’s when it closes after %s has taken his place', async (_who, next) => {
    const {store, open: openDraft, enter} = await beginDraft();
    const {type, close} = openDraft();
    type('一，只给自己看');
    await store.dispatch(logOut());
    if (next) await enter(next);
    await close();
    if (!next) await enter('许多多');
    const {draftById, articleById} = store.getState().feed;
    expect([draftById.toJS(), articleById.some(({content}) => content === '一，只给自己看')]).toEqual([{}, false]);
  });
});

test('a draft that is left while its picture is on its way gets the address', async () => {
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
  const {type, keepNow, stopTimers} = openPage();
  const address = await keepPicture({path: '', mime: 'image/png', width: 1, height: 1, data: 'AA=='});
  type(`<p>旧<img src="${address}"></p>`);
  keepNow();
  stopTimers();
  await recover();
  expect(allContents(backend)).toContain('<p>旧<img src="https://files.test/a.png"></p>');
});

test.each([1, 2, 3])('what is typed while pictures are looked for stays, the %d. time', async nth => {
  let count = 0;
  const {openPage, drafts} = await begin();
  const {type, keepNow, doSaveDraft, close} = openPage();
  const address = await keepPicture({path: '', mime: 'image/png', width: 1, height: 1, data: 'AA=='});
  const elsewhere = `picked:${'0'.repeat(32)}`;
  let text = `<img src="${address}"><img src="${elsewhere}">`;
  const {getItemAsync} = storage;
  const get = jest.spyOn(storage, 'getItemAsync').mockImplementation(async key => {
    if (key.includes(elsewhere)) count += 1;
    if (key.includes(elsewhere) && count === nth) {
      text += '字';
      type(text);
      keepNow();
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

test('a publish that stops tells whoever waits; one that succeeds leaves no draft', async () => {
  const {backend, openPage, feeds, drafts, left} = await begin();
  const {type, doPublishFeed, doSaveDraft} = openPage();
  const callback = jest.fn();
  type('太短');
  await doPublishFeed({callback});
  expect(callback.mock.calls).toEqual([[]]);
  type(LONG);
  disturb(backend, 'wexaPostFeed', 'refused');
  await doPublishFeed({callback});
  expect(callback.mock.calls).toEqual([[], []]);
  const saving = doSaveDraft();
  await Promise.all([doPublishFeed({callback, tags: ['随笔']}), doPublishFeed({callback}), saving]);
  await settle();
  expect(callback.mock.calls.slice(2)).toEqual([[], [{feedId: feeds()[0].objectId, tags: ['随笔'], ctrbTags: []}]]);
  expect([drafts(), feeds().length, left()]).toEqual([[], 1, []]);
});

test('what the administrator deleted while its writer changes it stays away, and he hears why and keeps his words', async () => {
  const {store, openPage, feeds, drafts, enter} = await begin();
  const first = openPage();
  first.type(LONG);
  await first.handlePublish({tags: [], ctrbTags: []});
  await first.close();
  const [{objectId, article}] = feeds();
  const {type, handlePublish, close} = openPage({feedId: objectId, publishedId: article, operType: 'update'});
  const changed = `${LONG}还有一句。`;
  type(changed);
  await enter('裴远山');
  await store.dispatch(ContentActions.deleteFeed({feedId: objectId, active: 2}));
  await enter('林小满');
  for (const _press of [1, 2]) {
    await handlePublish({tags: [], ctrbTags: []});
    expect(showToast).toHaveBeenLastCalledWith({text: '该文章已被管理员删除'});
  }
  await close();
  expect([feeds().map(({active}) => active), drafts()]).toEqual([[2], [changed]]);
});

test('where a publish that was refused was to bring a text is kept with it', async () => {
  const {backend, store, openPage} = await begin();
  const {page, type, doPublishFeed, handleClickPublish, close} = openPage({tags: ['日记']});
  type(LONG);
  const chosen = {tags: ['随笔'], ctrbTags: ['class_1_1_初中2班'], subCategory: 'exercise'};
  for (const _try of [1, 2, 3]) {
    disturb(backend, 'wexaPostFeed', 'refused');
    await doPublishFeed({...chosen, privacy: true});
  }
  expect(page.props.heldDraft(page.textId)?.knownTags).toEqual([[], chosen.ctrbTags]);
  await handleClickPublish();
  expect(open).toHaveBeenLastCalledWith('TAG_MANAGER', expect.objectContaining({tags: ['随笔']}));
  await close();
  expect(getUserFeedDrafts(store.getState(), ME)).toMatchObject([{...chosen, privacy: true}]);
});

test('what a class didn’t take isn’t handed to it when its writer keeps the text to himself', async () => {
  const {backend, store, openPage} = await begin();
  const homework = {tags: ['随笔'], ctrbTags: ['classSite:homework_c1_0_初中2班', 'plate_p1_0_成长习作']};
  const first = openPage();
  first.type(LONG);
  disturb(backend, 'wexaPostFeed', 'refused');
  await first.doPublishFeed({...homework, subCategory: 'homework', privacy: true});
  await first.handleClickPublish();
  await first.close();
  const draft = getUserFeedDrafts(store.getState(), ME)[0];
  const {page, type, handleClickPublish, doPublishFeed} = openPage(writingProps(draft));
  type(LONG);
  await handleClickPublish();
  const offered = jest.mocked(open).mock.calls.map(([, props]: any[]) => props.ctrbTags);
  expect(offered).toEqual([['plate_p1_0_成长习作'], ['plate_p1_0_成长习作']]);
  await doPublishFeed({tags: [], ctrbTags: offered[1], privacy: true});
  const {privacy, subCategory, ctrbTags} = backend.db.need('Feed', page.state.feedId!);
  expect([privacy, subCategory, ctrbTags]).toEqual([true, undefined, ['plate_p1_0_成长习作']]);
});

test('a text begun for a class keeps that class when its hand-in there is refused', async () => {
  const {backend, store, openPage, feeds} = await begin();
  const CLASS = groupOf('初中2班', '纸鹤中学');
  const [begun, handedIn] = ['classSite', 'classSite:homework'].map(kind => `${kind}_${CLASS}_1_初中2班`);
  const homework = {ctrbTags: [handedIn], subCategory: 'homework', privacy: true};
  const offered = () => (jest.mocked(open).mock.lastCall![1] as any).ctrbTags;
  const first = openPage({ctrbTags: [begun]});
  first.type(LONG);
  for (const _press of [1, 2]) {
    disturb(backend, 'wexaPostFeed', 'refused');
    await first.doPublishFeed(homework);
    await first.handleClickPublish();
    expect(offered()).toEqual([begun]);
  }
  await first.close();

  const {type, handleClickPublish, doPublishFeed, close} = openPage(
    writingProps(getUserFeedDrafts(store.getState(), ME)[0]),
  );
  type(LONG);
  await handleClickPublish();
  expect(offered()).toEqual([begun]);
  disturb(backend, 'wexaPostFeed', 'refused');
  await doPublishFeed(homework);
  await doPublishFeed(homework);
  // handed in now, it isn't in the class for all to read as well
  await handleClickPublish();
  expect([offered(), feeds()[0].ctrbTags]).toEqual([[handedIn], [handedIn]]);
  await close();
});

test('whom a notice that was refused was for can be chosen anew', async () => {
  const {backend, store, openPage} = await begin();
  const {type, doPublishFeed, handleClickPublish, close} = openPage({category: 'noticeFeed'});
  type(LONG);
  disturb(backend, 'wexaPostFeed', 'refused');
  await doPublishFeed({ctrbTags: ['classSite_c1_1_初中2班'], isGlobal: true, privacy: false});
  await handleClickPublish();
  const [[, {ctrbTags, isGlobal}]] = jest.mocked(open).mock.calls as any[];
  expect([ctrbTags, isGlobal]).toEqual([undefined, undefined]);
  await close();
  expect(getUserFeedDrafts(store.getState(), ME)).toMatchObject([{ctrbTags: [], isGlobal: false}]);
});

test('a page isn’t drawn anew for the list that names its own text, nor while its writer leaves', async () => {
  const {backend, store, openPage} = await begin();
  const onSwitchDraft = jest.fn();
  const {page, type, interval, showNewest, handleClickBack} = openPage({onSwitchDraft} as any);
  const askDrafts = () => store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
  disturb(backend, 'wexaPostFeedDraft', 'not answered');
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

test('a page whose publish was refused doesn’t say for ever that it saves', async () => {
  const {backend, openPage} = await begin();
  const {page, type, doSaveDraft, doPublishFeed, close} = openPage();
  const answer = holdBack(backend, {func: 'wexaPostFeedDraft'});
  type(LONG);
  const saving = doSaveDraft();
  await settle();
  disturb(backend, 'wexaPostFeed', 'refused');
  await Promise.all([saving, doPublishFeed(), answer()]);
  expect(page.state.draftStatus).toBeUndefined();
  await close();
});

test.each([
  ['that runs', 'activated', true, [1, 0, 1]],
  ['that its writer took out', 'activated', false, [0, 1, 0]],
])('a text for an activity %s', async (_how, status, isNamed, [pops, articles, cards]) => {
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

test('who gives an article a contest hears when that has ended; not of one that it was in', async () => {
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

test('a draft isn’t made public for a contest that has ended: its writer takes that out, or keeps it private', async () => {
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

test('a private article that becomes public too late for its contest says so', async () => {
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
  expect(backend.db.need('Feed', id).privacy).toBe(true);
});

test('a contest of which nobody can tell whether it runs isn’t called ended', async () => {
  const {backend, store, openPage} = await begin();
  const id = feedId('被窝里的灯');
  const contest = groupOf('路上的十分钟');
  await store.dispatch(ContentActions.fetchFeedContent({feedId: id}));
  await editPublished(id);
  const {type, doPublishFeed} = openPage(jest.mocked(open).mock.lastCall![1] as any);
  type(LONG);
  disturb(backend, 'wexaFetchActivityInfo', 'refused');
  await doPublishFeed({privacy: false, ctrbTags: [`activity_${contest}_1_路上的十分钟`]});
  await settle();
  expect(jest.mocked(showToast).mock.lastCall![0]?.text).toContain('文章公开发布成功！');
  // the answer goes to the contest's page as well, which shows one's own texts there
  const asked = {userId: ME, includeMyContributeCnt: true};
  expect(callsOf(backend, 'wexaFetchActivityInfo')).toMatchObject([{params: asked}]);
});

test.each([
  [undefined, '私密保存成功'],
  [false, '发布成功！'],
])('a private save whose answer tells privacy %s', async (privacy, told) => {
  const {backend, openPage} = await begin();
  const {type, doPublishFeed} = openPage();
  type(LONG);
  const answer = {feed: {objectId: 'f1', privacy}, article: {objectId: 'a1'}};
  backend.control.answer({func: 'wexaPostFeed', answer, times: 1});
  await doPublishFeed({privacy: true});
  expect(jest.mocked(showToast).mock.lastCall![0]?.text).toBe(told);
});

test('the lock of an article goes when its writer leaves before it was answered', async () => {
  const {backend, openPage} = await begin();
  const id = feedId('外婆的秤');
  const {takeLock, giveLockBack} = openPage({operType: 'update', feedId: id});
  const answer = holdBack(backend, {func: 'wexaHandleFeedLock'});
  takeLock();
  giveLockBack();
  await settle();
  await answer();
  expect(callsOf(backend, 'wexaHandleFeedLock')).toHaveLength(2);
  expect(backend.db.find('FeedLock', {feed: id})).toEqual([]);
});

test('a publish waits for the pictures and says which is missing', async () => {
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

test('what an upload tells after its page has closed makes no new draft', async () => {
  const {openPage, drafts, left} = await begin();
  const {type, close} = openPage();
  type('一');
  await close();
  type('一<img>');
  await settle(700);
  expect([drafts(), left()]).toEqual([['一'], []]);
});

test('a private article becomes public with the text that stands on the page', async () => {
  const {backend, openPage, feeds} = await begin();
  const first = openPage();
  first.type(LONG);
  await first.doPublishFeed({privacy: true});
  const [{objectId, privacy}] = feeds();
  expect([privacy, (open as jest.Mock).mock.lastCall[0]]).toEqual([true, 'FEED_DETAIL']);
  const {type, doPublishFeed} = openPage({operType: 'update', feedId: objectId, privacy: true, defaultContent: LONG});
  type(`${LONG}完`);
  await doPublishFeed({tags: [], ctrbTags: []});
  const {article, privacy: isPrivate} = backend.db.need('Feed', objectId);
  expect([isPrivate, contentOf(backend, article)]).toEqual([false, `${LONG}完`]);
});

test.each<[string, PublishParams, PublishParams, [boolean, string]]>([
  ['everybody', {privacy: true}, {privacy: false, tags: ['随笔']}, [false, '发布成功！']],
  ['his class', {privacy: true}, {privacy: true, tags: ['随笔']}, [true, '私密保存成功']],
  // what was public stays so: it isn't called private
  ['himself', {privacy: false}, {privacy: true, tags: ['随笔']}, [false, '发布成功！']],
])(
  'a text whose publish got no answer, published again for %s, is where its writer is told',
  async (_who, first, second, [isPrivate, told]) => {
    const {backend, openPage, feeds, left} = await begin();
    const {type, doPublishFeed, close} = openPage();
    type(LONG);
    disturb(backend, 'wexaPostFeed', 'not answered');
    await doPublishFeed(first);
    await doPublishFeed(second);
    expect(feeds()).toEqual([expect.objectContaining({privacy: isPrivate, tags: second.tags})]);
    expect([jest.mocked(showToast).mock.lastCall![0]?.text, left()]).toEqual([expect.stringContaining(told), []]);
    await close();
  },
);

describe('an article that a column takes in while its writer has it open', () => {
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
    return {...begun, id, edit, tagsOf: (feed = id) => backend.db.need('Feed', feed).ctrbTags};
  }

  test.each([
    ['stays there', [PLATE], [PLATE, COLUMN]],
    ['stays there in its new plate, which is its only one', [OTHER_PLATE], [COLUMN, OTHER_PLATE]],
  ])('%s', async (_what, ctrbTags, left) => {
    const {backend, id, edit, tagsOf} = await beginArticle();
    const {type, doPublishFeed, close} = await edit();
    type(LONG);
    backend.db.update('Feed', id, {ctrbTags: [PLATE, COLUMN]});
    await doPublishFeed({...publish, ctrbTags});
    expect(tagsOf()).toEqual(left);
    // whoever comes back to the page edits the article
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
    const props = writingProps(draft, {ctrbTags: [CONTEST]});
    const {type, doPublishFeed, close} = openPage(props);
    type(`${LONG}又`);
    await doPublishFeed({...publish, ctrbTags: props.ctrbTags});
    expect(tagsOf()).toEqual([PLATE, CONTEST]);
    await close();
  });

  test('stays there, and goes where its writer wanted it last, after publishes without an answer and a start without a line', async () => {
    const {backend, store, openPage, feeds, tagsOf} = await beginArticle();
    const first = openPage();
    first.type(LONG);
    disturb(backend, 'wexaPostFeed', 'not answered');
    await first.doPublishFeed({...publish, ctrbTags: [PLATE, CONTEST]});
    const [{objectId}] = feeds();
    backend.db.update('Feed', objectId, {ctrbTags: [PLATE, CONTEST, COLUMN]});
    first.type(`${LONG}又`);
    disturb(backend, 'wexaGetAllDrafts', 'not sent');
    await first.doPublishFeed({...publish, ctrbTags: [PLATE, ANOTHER]});
    first.stopTimers();

    const texts = JSON.parse(JSON.stringify(keptTexts(store.getState().feed)));
    const [{draft}] = texts;
    store.dispatch(action('DELETE_LOCAL_DRAFT', {draftId: draft.draftId, userId: ME}));
    store.dispatch(action('RESTORE_DRAFTS', {userId: ME, texts}));
    const props = writingProps(getUserFeedDrafts(store.getState(), ME)[0]);
    const {type, doPublishFeed, close} = openPage(props);
    type(`${LONG}又`);
    await doPublishFeed({...publish, ctrbTags: props.ctrbTags});
    expect([feeds().length, tagsOf(objectId)]).toEqual([1, [PLATE, COLUMN, ANOTHER]]);
    await close();
  });
});

test('a private article whose way to the public fails twice goes on with what is typed, and only where its writer wants it now', async () => {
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
    if (trouble) disturb(backend, 'wexaUpdateFeed', trouble);
    await doPublishFeed({tags: ['随笔'], privacy: false, ctrbTags: [...ctrbTags]});
  }
  expect(jest.mocked(showToast).mock.lastCall![0]).toMatchObject({type: 'success'});
  const {article, ctrbTags} = backend.db.need('Feed', id);
  expect([backend.db.need('Article', article!).wordCount, ctrbTags]).toEqual([`${LONG}undefined`.length, []]);
  await close();
});

test('whoever edits his article again goes on with what he hasn’t published, unless he deleted it', async () => {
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
  ['his own, which is published at once', 'onConfirm', `${LONG}又`, 'FEED_DETAIL'],
  ['the corrected one, and goes on with that', 'onCancel', `${LONG}改`, undefined],
] as const)('whose article was corrected since he began a change chooses %s', async (_which, button, left, shown) => {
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
  const {objectId: _, ...article} = backend.db.need('Article', backend.db.need('Feed', id).article!);
  const corrected = backend.db.create('Article', {...article, content: `${LONG}改`});
  backend.db.update('Feed', id, {article: corrected.objectId});
  jest.mocked(open).mockClear();
  await doPublishFeed({tags: ['随笔']});
  expect([jest.mocked(showToast).mock.calls, jest.mocked(showDialog).mock.calls.length]).toEqual([[], 1]);
  jest.mocked(showDialog).mock.lastCall![0]![button]!();
  await until(() => [jest.mocked(open), onSwitchDraft].some(({mock}) => mock.calls.length > 0));
  expect(jest.mocked(open).mock.lastCall?.[0]).toBe(shown);
  expect(contentOf(backend, backend.db.need('Feed', id).article!)).toBe(left);
  const switched = onSwitchDraft.mock.calls.map(([{defaultContent}]) => defaultContent);
  expect(switched).toEqual(shown ? [] : [left]);
  await close();
  await settle();
  expect(contentOf(backend, backend.db.need('Feed', id).article!)).toBe(left);
});

test('what he keeps to himself becomes public only when he says so, when another device has published his draft', async () => {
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
  const text = () => contentOf(backend, backend.db.need('Feed', id).article!);
  expect(text()).toBe(LONG);
  asked().onConfirm!();
  await until(() => text() === `${LONG}悄悄话`);
  await close();
});

test('who chose the corrected article goes on with it although his old change could not be deleted', async () => {
  const {backend, store, openPage} = await begin();
  const id = feedId('外婆的秤');
  await store.dispatch(ContentActions.fetchFeedContent({feedId: id}));
  await editPublished(id);
  const onSwitchDraft = jest.fn();
  const first = openPage({...jest.mocked(open).mock.lastCall![1], onSwitchDraft} as any);
  first.type(`${LONG}又`);
  await first.doSaveDraft();
  const {objectId: _, ...article} = backend.db.need('Article', backend.db.need('Feed', id).article!);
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
  expect(contentOf(backend, backend.db.need('Feed', id).article!)).toBe(`${LONG}改好`);
  await second.close();
});

test('who goes on with what he began elsewhere chooses first, when his article was corrected after that', async () => {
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
  } = backend.db.need('Article', backend.db.need('Feed', id).article!);
  const corrected = backend.db.create('Article', {...article, content: `${LONG}改`});
  backend.db.update('Feed', id, {article: corrected.objectId});

  const {page, type, doSaveDraft, doPublishFeed, close} = await edit();
  expect(page.props.defaultContent).toBe(`${LONG}又`);
  await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
  type(`${LONG}又写`);
  await doSaveDraft();
  await doPublishFeed({tags: ['随笔']});
  expect(showDialog).toHaveBeenCalledTimes(1);
  expect(contentOf(backend, backend.db.need('Feed', id).article!)).toBe(`${LONG}改`);
  await close();
});

test('what waits for an article to edit goes also when an overlay has come meanwhile', async () => {
  await begin();
  jest.mocked(currentScene).mockReturnValueOnce({key: 'FEED_DETAIL', id: 'scene'});
  jest.mocked(currentScene).mockReturnValueOnce({key: 'ACTION_SHEET', id: 'overlay'});
  await editPublished(feedId('外婆的秤'));
  expect(hideSheet).toHaveBeenCalledTimes(1);
  expect(open).not.toHaveBeenCalled();
});

test('a draft that is opened again while its last words are on their way keeps all of them', async () => {
  const {backend, openPage, openDraft, feeds, drafts, left} = await begin();
  const first = openPage();
  const answer = holdBack(backend, {func: 'wexaPostFeedDraft'});
  first.type('一');
  first.doSaveDraft();
  await settle();
  first.type('一二');
  const closing = first.close();
  const second = openDraft();
  second.type(`${second.page.props.defaultContent}三`);
  await Promise.all([closing, second.doSaveDraft(), answer()]);
  await second.close();
  expect([drafts(), feeds().length, left()]).toEqual([['一二三'], 1, []]);
});

test('whoever is signed out while his text is saved finds its last words at the backend when he is back', async () => {
  const {backend, store, openPage, enter, feeds, drafts, recover, left} = await begin();
  const {type, doSaveDraft, close} = openPage();
  type('一');
  await doSaveDraft();
  const answer = holdBack(backend, {func: 'wexaPostFeedDraft'});
  type('一二');
  const saving = doSaveDraft();
  await settle();
  type('一二三');
  await store.dispatch(logOut());
  await Promise.all([close(), saving, answer()]);
  await enter('许多多');
  await recover();
  await store.dispatch(logOut());
  await enter('林小满');
  await recover();
  expect([drafts(), feeds().length, allContents(backend).includes('一二三'), left()]).toEqual([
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

test('an abstract goes on behind a sign that begins no other', () => {
  const content = `甲 & 乙${'字'.repeat(93)}A&B`;
  const page = {publishEditor: {publishValue: {title: '', content, wordCount: 101, cover: {}}}};
  expect(getSubmitValue(page as any).abstract).toBe(`甲 & 乙${'字'.repeat(93)}A&...`);
});

test('the page of whoever was signed out says that it isn’t saved', async () => {
  const {store, openPage} = await begin();
  const {page, type, doSaveDraft, close} = openPage();
  type('一');
  await store.dispatch(logOut());
  await doSaveDraft();
  expect(page.state.draftStatus).toBe(3);
  await close();
});

test('the list of drafts opens once for two presses, and only where its writer still is', async () => {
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

test('in the list of drafts the open text stays as it is, but gives way to the copy of another device', async () => {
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
  // its draft, from the list of drafts, tells no source
  ['update', 'editActivity'],
])('the places of an activity: %s', async (operType, source) => {
  const {openPage} = await begin();
  const ctrbTags = ['classSite_k1_1_初中2班'];
  const {page, type, handleClickPublish, close} = openPage({category: 'activityFeed', operType, ctrbTags});
  type(LONG);
  page.publishEditor!.publishValue.cover = {localPath: '', url: 'https://files.test/a.png'};
  await handleClickPublish();
  expect(open).toHaveBeenLastCalledWith('ACTIVITY_CONFIGURATION', expect.objectContaining({ctrbTags, source}));
  await close();
});

test('words that the editor tells a moment later count when one publishes, once for two presses', async () => {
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
])(
  'a picture that is picked before %s has a draft makes one, which goes when nothing comes of it',
  async (_, props) => {
    const {backend, store, openPage, drafts, recover} = await begin();
    const {page, awaitPicture} = openPage(props);
    const held = () => page.props.heldDraft(page.textId);
    Object.assign(page.publishEditor!.publishValue, {
      title: props.defaultTitle,
      content: props.defaultContent,
    });
    awaitPicture('cover');
    expect(held()?.awaits).toMatchObject({place: 'cover'});
    // somebody may look at his drafts, or the line come back, while the album is open
    await store.dispatch(ContentActions.fetchUserDrafts({userId: ME, pagingMode: 'pageLoad'}));
    await recover();
    expect([drafts(), callsOf(backend, 'wexaPostFeedDraft'), held() !== undefined]).toEqual([[], [], true]);
    awaitPicture();
    expect(held()).toBeUndefined();
  },
);

test('a picture that comes before the editor waits for it', () => {
  const page = new PublishPage({activeUserId: ME} as any, 'scene', () => undefined);
  const take = jest.fn();
  page.withEditor(({takePicture}) => takePicture('picked:1', 'cover'));
  page.hasEditor({takePicture: take} as any);
  page.hasEditor({takePicture: take} as any);
  expect(take.mock.calls).toEqual([['picked:1', 'cover']]);
});
