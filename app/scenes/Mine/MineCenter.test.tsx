import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {open} from '@/app/router';
import {blockPresses} from '@/app/router/PressGuard';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {loginWithPwd, logOut} from '@/packages/user/actions/session';
import GeneralListScene from '../Common/GeneralListScene';
import MineCenter from './MineCenter';

const mockPageListeners = new Set<() => void>();
const mockPage = {isShowing: true};
jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(),
  setStatusBar: jest.fn(),
  useIsShowing: () =>
    jest.requireActual('react').useSyncExternalStore(
      (listener: () => void) => mockPageListeners.add(listener) && (() => mockPageListeners.delete(listener)),
      () => mockPage.isShowing,
    ),
}));
jest.mock('@/app/router/PressGuard', () => ({
  ...jest.requireActual('@/app/router/PressGuard'),
  blockPresses: jest.fn(),
}));
jest.mock('@/app/components/overlays/DialogManager', () => ({showGuidance: jest.fn()}));

const MEMBER = '13800000008';
const TEACHER = '13800000002';
const NEWCOMER = '13800000026';
const opened = open as unknown as jest.Mock;

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

const signIn = async (username: string) => {
  await act(async () => void (await store.dispatch(loginWithPwd({username, password: PASSWORD}))));
  await settle();
};

const showTab = () =>
  render(
    <Provider store={store as any}>
      <MineCenter />
    </Provider>,
  );

const goAndReturn = async () => {
  for (const isShowing of [false, true]) {
    mockPage.isShowing = isShowing;
    await act(async () => mockPageListeners.forEach(listener => void listener()));
  }
  await settle();
};

beforeEach(async () => {
  jest.clearAllMocks();
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
  showTab();
});

test('returning to the tab updates the numbers of the month, from the cache while it is valid', async () => {
  await signIn(TEACHER);
  const requestCount = () => backend.control.calls().filter(({func}) => func === 'wexaFetchUserAchvDatas').length;
  await goAndReturn();
  expect(requestCount()).toBe(1);
  store.dispatch({type: 'REQUEST_CACHE_CLEAR'});
  await goAndReturn();
  expect(requestCount()).toBe(2);
});

test('numbers that failed to load show as a dash, not as 0, and load again on return', async () => {
  const funcs = ['wexaFetchUserAchvDatas', 'wexaFetchGroupWhichCanManage'];
  for (const func of funcs) backend.control.answer({func, error: {code: 1, message: 'refused'}, times: 1});
  await signIn(TEACHER);
  expect(screen.getAllByText('–')).toHaveLength(3);
  expect(screen.queryByText('文章审核中心')).toBeNull();
  await goAndReturn();
  expect(screen.queryByText('–')).toBeNull();
  expect(screen.getByText('文章审核中心')).toBeTruthy();
});

test('no press opens a wrong entry while the card for reviewers moves the entries down', async () => {
  await signIn(TEACHER);
  expect(screen.getByText('文章审核中心')).toBeTruthy();
  expect(blockPresses).toHaveBeenCalledTimes(1);
});

test('the entries open the login page while nobody is signed in', async () => {
  const press = (text: string) => {
    opened.mockClear();
    fireEvent.press(screen.getByText(text));
    return opened.mock.calls[0][0];
  };
  expect(press('我的钱包')).toBe('LOGIN_VIEW');
  await signIn(MEMBER);
  expect(press('我的钱包')).toBe('MY_WALLET');
  await act(async () => void (await store.dispatch(logOut())));
  expect(press('我的钱包')).toBe('LOGIN_VIEW');
  expect(screen.getByText('注册/登录')).toBeTruthy();
});

test.each([{error: {code: 1, message: 'refused'}}, {answer: null as any}])(
  'the next user does not get the membership crown of the previous one, even if his own membership fails to load: %j',
  async its => {
    await signIn(MEMBER);
    expect(screen.getByLabelText('会员')).toBeTruthy();
    backend.control.answer({func: 'wexaFindUserVovodPayInfo', ...its});
    await signIn(TEACHER);
    expect(screen.getByText('沈砚秋')).toBeTruthy();
    expect(screen.queryByLabelText('会员')).toBeNull();
  },
);

test('a newly certified teacher is congratulated once', async () => {
  const cards = showGuidance as jest.Mock;
  await signIn(TEACHER);
  expect(cards).not.toHaveBeenCalled();

  backend.control.setObjects('UserDetail', [{objectId: idFromName('detail:沈砚秋'), teacherInfoFilled: false}]);
  await signIn(MEMBER);
  await signIn(TEACHER);
  expect(cards).toHaveBeenCalledTimes(1);
  await act(async () => cards.mock.calls[0][0].hideApplyCertificationSuccessGuide());
  screen.unmount();
  showTab();
  await settle();
  expect(cards).toHaveBeenCalledTimes(1);
});

test.each([
  ['我的班级', '快找到并加入你的班级'],
  ['我的专栏', '创建属于你的专栏，整理优秀作品'],
])('%s: a user with an empty list sees a hint once', async (list, guidanceText) => {
  const cards = showGuidance as jest.Mock;
  const openList = async () => {
    opened.mockClear();
    fireEvent.press(screen.getByText(list));
    const [[, props]] = opened.mock.calls;
    const refresh = {current: async () => {}};
    const listConfig = {...props.listConfig, refreshDataFuncCallback: (own: any) => (refresh.current = own)};
    const page = render(
      <Provider store={store as any}>
        <GeneralListScene {...props} listConfig={listConfig} />
      </Provider>,
    );
    await settle();
    await act(refresh.current);
    await settle();
    page.unmount();
  };
  await signIn(MEMBER);
  await openList();
  expect(cards).not.toHaveBeenCalled();

  showTab();
  await signIn(NEWCOMER);
  await openList();
  expect(cards.mock.calls).toEqual([[expect.objectContaining({guidanceText})]]);
});
