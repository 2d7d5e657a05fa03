import {fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, delayResponse, settle} from '@/backend/testBackend.fixture';
import {loginWithPwd} from '@/packages/user/actions/session';
import PersonalProfileContainer from './PersonalProfileContainer';

jest.mock('@/app/router', () => ({
  open: jest.fn(),
  setStatusBar: jest.fn(),
  useIsShowing: () => true,
  useScene: () => ({id: 's', isShowing: () => true}),
}));

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
  await store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD}));
});

const visit = async (nickname: string) => {
  render(
    <Provider store={store as any}>
      <PersonalProfileContainer userId={idFromName(nickname)} />
    </Provider>,
  );
  await settle();
};

test('a profile calls the introduction empty only when the user’s record has loaded', async () => {
  const userId = idFromName('顾北辰');
  const [{objectId}] = backend.control.objects('UserDetail').filter(detail => detail.userId === userId);
  backend.control.setObjects('UserDetail', [{objectId, personalSign: ''}]);
  const arrive = delayResponse(backend, {func: 'GET /classes/_User'});
  await visit('顾北辰');
  fireEvent.press(screen.getByText('更多'));
  await settle();
  screen.getByText('个人简介');
  expect(screen.queryByText('这个人什么也没留下')).toBeNull();
  await arrive();
  screen.getByText('这个人什么也没留下');
});
