import {act, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {createAppStore} from '@/app/store/createAppStore';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {loginWithPwd} from '@/packages/user/actions/session';
import EditProfileInputScene from './EditProfileInputScene';

jest.mock('@/app/router', () => ({
  pop: jest.fn(),
  popIfShowing: jest.fn(),
  setStatusBar: jest.fn(),
  useIsShowing: () => true,
  useScene: () => ({id: 's', isShowing: () => true}),
}));
afterEach(() => jest.useRealTimers());

const field = () => screen.queryByPlaceholderText(/请填写老师简介|用一句话向世界介绍你自己/);
const ELSEWHERE = '在别处写下的一段很长的话。'.repeat(20);

/** Prepares the form for a teacher whose introduction was changed on another device. */
async function show(certifiedTeacher: boolean) {
  jest.spyOn(console, 'warn').mockImplementation();
  const backend = await createTestBackend();
  const {detail} = backend.db.getOrThrow('_User', idFromName('沈砚秋'));
  const known = backend.db.update('UserDetail', detail, {personalSign: '从前的话'}).personalSign;
  const store = createAppStore();
  await store.dispatch(loginWithPwd({username: '13800000002', password: PASSWORD}));
  backend.db.update('UserDetail', detail, {personalSign: ELSEWHERE});
  return {
    backend,
    known,
    open() {
      render(
        <Provider store={store as any}>
          <EditProfileInputScene types="personalSign" certifiedTeacher={certifiedTeacher} />
        </Provider>,
      );
      // no field before the response: the user would edit an outdated introduction
      expect(field()).toBeNull();
    },
  };
}

test.each([true, false])(
  'the form begins with the introduction that was saved on another device (certified: %s)',
  async is => {
    (await show(is)).open();
    await settle();
    expect(field()?.props.value).toBe(ELSEWHERE);
  },
);

test('without a response the form begins with the stored introduction', async () => {
  const {backend, known, open} = await show(true);
  backend.request = () => new Promise(() => undefined);
  jest.useFakeTimers();
  open();
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(field()?.props.value).toBe(known);
});
