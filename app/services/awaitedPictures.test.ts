/** @jest-environment node */
import {getPendingResultAsync} from 'expo-image-picker';
import storage from 'expo-sqlite/kv-store';
import AV from 'leancloud-storage/core';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import {AppPersistSetup} from '@/app/store/persistSetup';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {getUserFeedDrafts} from '@/packages/content/model/lists/feedList/selectors';
import {loginWithPwd} from '@/packages/user/actions/session';
import {activeUserId} from '@/packages/user/selectors/session';
import {recoverAwaitedPictures, setAwaitedPicture} from './awaitedPictures';
import {registerEditorPage} from './editorPages';
import {draftOfText} from './textCalls';
import {saveText, storeText} from './textWorker';

const ADDRESS = 'https://files.test/a.jpg';
const photo = {uri: 'file:///photo.jpg', mimeType: 'image/jpeg', type: 'image', width: 1500, height: 3000};

jest.mock('expo-image-picker', () => ({getPendingResultAsync: jest.fn()}));
jest.mock('expo-image-manipulator', () => ({
  SaveFormat: {JPEG: 'jpeg', PNG: 'png'},
  ImageManipulator: {
    manipulate: () => ({
      crop: () => undefined,
      resize: () => undefined,
      renderAsync: async () => ({
        width: 1500,
        height: 3000,
        saveAsync: async () => ({uri: 'file:///square.jpeg', base64: 'AA=='}),
      }),
    }),
  },
}));
const mockCameraPhoto = jest.fn();
jest.mock('@/app/platform/mediaFiles', () => ({
  findLostCameraPhoto: (...times: number[]) => mockCameraPhoto(...times),
}));
jest.mock('./upload', () => ({uploadFile: async () => ({savedPos: ADDRESS})}));

/** Starts the app without screens. */
async function run() {
  Object.assign(AV.User, {_currentUser: null, _currentUserMatchesDisk: true});
  const store = createAppStore();
  setStore(store);
  const persistence = AppPersistSetup(store);
  await persistence.restored;
  const drafts = () => getUserFeedDrafts(store.getState(), activeUserId(store.getState())!);
  return {...store, ...persistence, drafts};
}

const text = {
  feedType: 'article',
  operType: 'create',
  title: '桂花',
  abstract: '',
  wordCount: 1,
  images: [],
  tags: [],
  ctrbTags: [],
  category: '',
} as const;

test.each([
  ['cover', 'returned by the picker', {cover: ADDRESS, content: '<p>一</p>'}],
  ['text', 'returned by the picker', {content: `<p>一</p><p><img src="${ADDRESS}"></p>`}],
  ['cover', 'found only in the folder of the camera', {cover: ADDRESS, content: '<p>一</p>'}],
] as const)(
  'a photo taken while Android had ended the app is added to the %s after the restart, if it is %s',
  async (place, how, expected) => {
    (storage as any).texts.clear();
    await createTestBackend();
    const first = await run();
    await first.dispatch(loginWithPwd({username: '13800000001', password: 'wexa1234'}));
    first.dispatch(storeText({...text, textId: 't1', content: '<p>一</p>'} as any));
    const saving = first.dispatch(saveText('t1'));
    first.dispatch(setAwaitedPicture('t1', place));
    await saving;
    await first.flush();

    // after a restart the picker returns the photo only at its second call
    const isOnlyInFolder = how === 'found only in the folder of the camera';
    const result = isOnlyInFolder ? null : ({canceled: false, assets: [photo]} as any);
    mockCameraPhoto.mockResolvedValue(isOnlyInFolder ? 'file:///left.jpeg' : undefined);
    jest.mocked(getPendingResultAsync).mockReset().mockResolvedValueOnce(null).mockResolvedValue(result);
    const second = await run();
    await second.dispatch(recoverAwaitedPictures());
    const saved = () => second.drafts().find(({title}) => title === '桂花');
    await settle();
    expect(saved()).toMatchObject(expected);
    expect(second.getState().feed.draftById.some(draft => 'awaits' in draft && draft.awaits !== undefined)).toBe(false);
  },
);

test('each of several texts gets its own photo, even if the text is empty or is open again', async () => {
  (storage as any).texts.clear();
  await createTestBackend();
  const first = await run();
  await first.dispatch(loginWithPwd({username: '13800000001', password: 'wexa1234'}));
  const begun = [
    {textId: 'written', title: '桂花', content: '<p>一</p>'},
    {textId: 'open', title: '银杏', content: '<p>二</p>'},
    {textId: 'given up', title: '', content: ''},
    {textId: 'empty', title: '', content: ''},
  ];
  const since: number[] = [];
  for (const {textId, title, content} of begun) {
    first.dispatch(storeText({...text, textId, title, content} as any));
    first.dispatch(setAwaitedPicture(textId, 'cover', !content));
    since.push(draftOfText(first.getState(), textId)!.awaits!.since);
    await settle();
  }
  await first.flush();

  jest
    .mocked(getPendingResultAsync)
    .mockReset()
    .mockResolvedValue({canceled: false, assets: [photo]} as any);
  mockCameraPhoto.mockImplementation(async time => (time === since[2] ? undefined : 'file:///left.jpeg'));
  const second = await run();
  const insertPicture = jest.fn();
  registerEditorPage('open', {onAnswer: () => undefined, onPublished: () => undefined, insertPicture});
  await second.dispatch(recoverAwaitedPictures());
  expect(mockCameraPhoto.mock.calls.slice(-3)).toEqual([2, 1, 0].map(at => [since[at], since[at + 1]]));
  expect(insertPicture.mock.calls).toEqual([[expect.stringMatching(/^picked:/), 'cover']]);
  await settle();
  const covers = second.drafts().map(({title, cover}) => [title, cover]);
  expect(covers.sort()).toEqual([
    ['', ADDRESS],
    ['桂花', ADDRESS],
    ['银杏', undefined],
  ]);
});
