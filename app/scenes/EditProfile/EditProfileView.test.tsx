import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {showToast} from '@/app/components/overlays/Toast';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {failNextCall} from '@/packages/content/actions/networkTrouble.fixture';
import {loginWithPwd} from '@/packages/user/actions/session';
import EditProfileScene from './EditProfileScene';

let mockPick: (image: object) => void;
jest.mock('@/app/components/pictures/ImageSheet', () => ({
  ImageSheet({callback}: any) {
    mockPick = callback;
    return null;
  },
}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/components/menus/actionSheet', () => ({openActionSheetWith: jest.fn()}));
jest.mock('@/app/router', () => ({setStatusBar: jest.fn(), useIsShowing: () => true, useScene: () => ({id: 's'})}));

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

beforeEach(() => jest.clearAllMocks());

const show = () =>
  render(
    <Provider store={store as any}>
      <EditProfileScene />
    </Provider>,
  );

async function choose(choice: string, row = '性别') {
  fireEvent.press(screen.getByText(row));
  const entries = jest.mocked(openActionSheetWith).mock.lastCall![0];
  await act(async () => void entries.find(([text]) => text.startsWith(choice))![1]());
  await settle();
}

async function signInAndShow() {
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
  await store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD}));
  show();
  await settle();
}

test.each([
  ['gender', '性别', '男'],
  ['identity', '身份', '家长'],
])('a new %s shows even if the response to the change was lost, with a network error', async (_, row, choice) => {
  jest.spyOn(console, 'warn').mockImplementation();
  await signInAndShow();
  failNextCall(backend, 'wexaUpdateUserBasicInfo', 'not answered');
  await choose(choice, row);
  expect(jest.mocked(showToast).mock.calls).toEqual([[{text: '网络错误'}]]);
  expect(screen.getByText(choice)).toBeTruthy();
});

test.each([
  ['the request for another gender arrives late', 'request', () => choose('女')],
  [
    'the request for another gender arrives after the user has left the page and come back',
    'request',
    async () => {
      await choose('女');
      screen.unmount();
      show();
    },
  ],
  [
    'the response to a new picture arrives late',
    'response',
    async () => {
      mockPick({mime: 'image/png', path: 'https://pictures.test/mine.png'});
      await settle();
    },
  ],
])('the gender that was chosen last stays, even if %s', async (_when, late, begin) => {
  await signInAndShow();
  const {request} = backend;
  let release = () => {};
  const released = new Promise<void>(resolve => {
    release = resolve;
  });
  backend.request = async call => {
    if (!call.path.endsWith('wexaUpdateUserBasicInfo')) return request(call);
    backend.request = request;
    if (late === 'request') await released;
    const answer = await request(call);
    await released;
    return answer;
  };
  await begin();
  await choose('男');
  release();
  await settle();
  expect(backend.db.getOrThrow('_User', idFromName('林小满')).gender).toBe(1);
  expect(screen.getByText('男')).toBeTruthy();
});
