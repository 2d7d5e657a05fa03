/** @jest-environment node */

import storage from 'expo-sqlite/kv-store';
import {AppState} from 'react-native';
import {windows} from '@/app/platform/windows';
import {getPersistence, setPersistence, setStore} from '@/app/services/currentStore';
import {publishText, saveText, saveTexts, storeText} from '@/app/services/textWorker';
import {idFromName} from '@/backend/ids';
import {settle, until} from '@/backend/testBackend.fixture';
import {action} from '@/packages/common/actions';
import {failNextCall} from '@/packages/content/actions/networkTrouble.fixture';
import {allContents, startContent} from '@/packages/content/actions/startContent.fixture';
import {findDraft} from '@/packages/content/model/feed/drafts';
import {loginWithPwd} from '@/packages/user/actions/session';
import {UnsentTextSender} from './UnsentTextSender';

jest.mock('@/app/platform/network', () => ({onReconnected: () => () => undefined}));

const textOf = (id: string, content: string): Parameters<typeof storeText>[0] => ({
  ...{textId: id, feedId: id, platform: 'android', feedType: 'article', operType: 'create'},
  ...{title: '桂花', content, abstract: '一', wordCount: 1, images: []},
  ...{category: '', tags: [], ctrbTags: [], privacy: false, isGlobal: false},
});

test('a text whose save was refused is saved when the user returns to the app', async () => {
  const {backend, store} = await startContent('林小满');
  setStore(store as any);
  const listen = jest.spyOn(AppState, 'addEventListener');
  const model = new UnsentTextSender(store as any);
  await settle();
  store.dispatch(storeText(textOf('one', '一')));
  failNextCall(backend, 'wexaPostFeedDraft', 'refused');
  expect(await store.dispatch(saveText('one'))).toBe(false);
  const isSaved = () => allContents(backend).includes('一');
  expect(isSaved()).toBe(false);

  listen.mock.calls[0][1]('active');
  await until(isSaved);
  model.removeModel();
});

test('a save that fails when the user returns to the app isn’t repeated at once', async () => {
  const {backend, store} = await startContent('林小满');
  setStore(store as any);
  const listen = jest.spyOn(AppState, 'addEventListener').mockClear();
  const model = new UnsentTextSender(store as any);
  await settle();
  store.dispatch(storeText(textOf('one', '一')));
  backend.control.answer({func: 'wexaPostFeedDraft', error: {code: 403, message: '不行'}});
  const request = jest.spyOn(backend, 'request');
  await listen.mock.calls[0][1]('active');
  await settle();
  expect(request.mock.calls.filter(([{path}]) => path.endsWith('wexaPostFeedDraft'))).toHaveLength(1);
  model.removeModel();
});

test('a text whose picture can’t be read doesn’t block other texts, and publishing it fails', async () => {
  const {backend, store} = await startContent('林小满');
  setStore(store as any);
  jest.spyOn(storage, 'getItemAsync').mockRejectedValue(new Error('closed'));
  const unread = `<img src="picked:${'a'.repeat(32)}">`;
  for (const content of [unread, '二']) store.dispatch(storeText(textOf(content, content)));
  await store.dispatch(saveTexts());
  expect(allContents(backend)).toContain('二');
  const request = {tags: [], ctrbTags: [], privacy: true, subCategory: undefined, isGlobal: false};
  expect(await store.dispatch(publishText(unread, request))).toMatchObject({ok: false});
});

test('changes that a page stores only after the sign-out are saved at the next sign-in', async () => {
  const {backend, store} = await startContent('林小满');
  setStore(store as any);
  const text = {...textOf('one', '一'), category: 'originalFeed' as const};
  store.dispatch(storeText(text));
  await store.dispatch(saveText('one'));
  const {draftId: feedId, articleId, isLocalFeed, savedAt} = findDraft(store.getState().feed.draftById, 'one')!;
  store.dispatch(action('LOGIN_OUT', {}));
  const known = {feedId, articleId, isLocalFeed, baseVersion: {savedAt}, writer: idFromName('林小满')};
  store.dispatch(storeText({...text, ...known, content: '一二'}));
  await store.dispatch(loginWithPwd({username: '13800000001', password: 'wexa1234'}));
  await store.dispatch(saveTexts());
  expect(allContents(backend)).toContain('一二');
});

test.each([
  ['another window releases after its author has signed in here', 'released', 1],
  ['is still in a closing window when its author returns to this one', 'active', 2],
])('a text that %s is saved, too', async (_what, event, adoptions) => {
  const {backend, store} = await startContent('林小满');
  setStore(store as any);
  const hear = jest.spyOn(windows, 'onReleasedDrafts').mockClear();
  const listen = jest.spyOn(AppState, 'addEventListener').mockClear();
  const model = new UnsentTextSender(store as any);
  await settle();
  let left = adoptions;
  const adoptReleasedDrafts = async () => {
    left -= 1;
    if (!left) store.dispatch(storeText(textOf('late', '晚到的')));
  };
  setPersistence({...getPersistence(), adoptReleasedDrafts});
  if (event === 'released') hear.mock.calls[0][0]();
  else listen.mock.calls[0][1]('active');
  await until(() => allContents(backend).includes('晚到的'));
  model.removeModel();
});
