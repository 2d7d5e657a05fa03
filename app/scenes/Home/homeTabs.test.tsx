import {act, fireEvent, render, screen} from '@testing-library/react-native';
import storage from 'expo-sqlite/kv-store';
import {Text} from 'react-native';
import {Provider} from 'react-redux';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {systemBar} from '@/app/platform/systemBar';
import {getActiveTab, getRoutes, open, pop, setStatusBar} from '@/app/router';
import {SceneRouter} from '@/app/router/SceneRouter';
import type {SceneTable} from '@/app/router/sceneTable';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {action} from '@/packages/common/actions';
import {loginWithPwd, logOut} from '@/packages/user/actions/session';
import {HomeScenes} from './scenes';

jest.mock('@/app/components/overlays/DialogManager', () => ({showGuidance: jest.fn(), showDialog: jest.fn()}));

const {texts} = storage as unknown as {texts: Map<string, string>};
const TabBar = () => import('./HomeTabBar');
const LoadFailed = ({reload}: {reload: () => void}) => <Text onPress={reload}>again</Text>;
const table = {scenes: HomeScenes, TabBar, LoadFailed};
const press = async (label: string) => {
  fireEvent.press(screen.getByLabelText(label));
  await settle();
};
const names = () => getRoutes().map(({routeName}) => routeName);

let backend: Backend;
let store: ReturnType<typeof createAppStore>;
const calls = (func: string) => backend.control.calls().filter(call => call.func === func);

beforeEach(async () => {
  jest.clearAllMocks();
  texts.clear();
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
  await showTabs(table);
});

async function showTabs(scenes: SceneTable) {
  render(
    <Provider store={store as any}>
      <SceneRouter table={scenes} />
    </Provider>,
  );
  await act(async () => open('HOME_TABS', {type: 'reset'}));
  await settle();
}

const signIn = async (username: string) => {
  await act(async () => void (await store.dispatch(loginWithPwd({username, password: PASSWORD}))));
  await settle();
};

test.each([undefined, '{', '{"activeUser":"u1"}'])('tabs switch if the saved session is %s', async saved => {
  if (saved) texts.set('wexa_prod:user', saved);
  await press('消息');
  expect([getRoutes()[0].index, getActiveTab()]).toEqual([3, 3]);
  await press('发现');
  await press('发现');
  expect(getActiveTab()).toBe(0);
  expect(calls('wexaCollectStatDatas')).toHaveLength(1);
});

test('writing needs a login and, for students, a school', async () => {
  // another window has saved its signed-in user
  texts.set('wexa_prod:user', '{"activeUser":"u1"}');
  await press('写作');
  expect(names()).toEqual(['HOME_TABS', 'LOGIN_VIEW']);
  await act(async () => void pop());
  await settle();
  const guidance = () => (showGuidance as jest.Mock).mock.lastCall?.[0];

  await signIn('13800000001');
  await press('写作');
  expect(guidance()).toMatchObject({guidanceType: 'chooseArticleType'});
  // the card hides the status bar. The back button only calls `cancelEvent`, which must show the bar again
  const setHidden = jest.spyOn(systemBar, 'setHidden');
  setStatusBar({routeName: 'HOME_TABS_2', isHide: true});
  guidance().cancelEvent();
  expect(setHidden.mock.calls.map(([hidden]) => hidden)).toEqual([true, false]);

  backend.control.answer({func: 'wexaFetchUserAchvDatas', answer: {hasSchool: false}});
  await press('写作');
  expect(guidance()).toMatchObject({nextText: '完善资料'});
  // the stored `hasSchool` may be outdated, because joining a class sets the school
  const hasNone = action('ADD_USER_ACHV_DATAS', {userId: idFromName('林小满'), achvDatas: {hasSchool: false}});
  await act(async () => void store.dispatch(hasNone));
  backend.control.answer({func: 'wexaFetchUserAchvDatas', answer: {hasSchool: true}});
  await press('写作');
  expect(guidance()).toMatchObject({guidanceType: 'chooseArticleType'});
  await act(async () => void (await store.dispatch(logOut())));
  await signIn('13800000002');
  await press('写作');
  expect(guidance()).toMatchObject({guidanceType: 'chooseArticleType'});
  expect(getRoutes()[0].index).toBe(0);
});

test('one icon polls for unread items while a user is signed in', async () => {
  jest.useFakeTimers({doNotFake: ['setTimeout', 'setImmediate', 'Date', 'performance', 'queueMicrotask', 'nextTick']});
  const asked = async () => {
    const before = calls('wexaFetchUserUnreadFollowCount').length;
    await act(async () => void jest.advanceTimersByTime(2000));
    await settle();
    return calls('wexaFetchUserUnreadFollowCount').length - before;
  };
  expect(await asked()).toBe(0);
  await signIn('13800000001');
  expect(await asked()).toBe(1);
  await act(async () => void (await store.dispatch(logOut())));
  expect(await asked()).toBe(0);
  jest.useRealTimers();
});

test('a double tap opens one page, and of two tapped tabs the last one shows', async () => {
  fireEvent.press(screen.getByLabelText('消息'));
  fireEvent.press(screen.getByLabelText('我的'));
  await settle();
  expect(getRoutes()[0].index).toBe(4);
  const icon = screen.getByLabelText('写作');
  fireEvent.press(icon);
  fireEvent.press(icon);
  await settle();
  expect(getRoutes()).toHaveLength(2);
});

test('a tab bar whose code failed to load can be reloaded', async () => {
  screen.unmount();
  await showTabs({...table, TabBar: jest.fn(TabBar).mockRejectedValueOnce(new Error('no network'))});
  fireEvent.press(screen.getByText('again'));
  await settle();
  await press('消息');
  expect(getRoutes()[0].index).toBe(3);
});
