import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {StyleSheet, Text, View} from 'react-native';
import {systemBar} from '@/app/platform/systemBar';
import {
  currentScene,
  getRoutes,
  goBack,
  open,
  pop,
  popIfShowing,
  refresh,
  scene,
  setStatusBar,
  useScene,
} from './index';
import {initRouterIntercept} from './intercept';
import {PressGuard} from './PressGuard';
import {SceneRouter} from './SceneRouter';
import type {SceneTable} from './sceneTable';

jest.mock('@/app/platform/systemToast', () => ({showSystemToast: jest.fn()}));
jest.mock('@/app/platform/backButton', () => ({exitApp: jest.fn(), onBackButton: () => () => undefined}));
jest.mock('@/app/platform/os', () => ({osName: 'android', isBrowser: false}));
const {showSystemToast} = jest.requireMock('@/app/platform/systemToast');
const {exitApp} = jest.requireMock('@/app/platform/backButton');

let requestingScene = '';
function Page({name, onClose}: {name?: string; onClose?: () => void}) {
  const {id} = useScene();
  return (
    <View>
      <Text>{name}</Text>
      <Text
        onPress={() => {
          requestingScene = id;
          onClose?.();
        }}
      >
        ask
      </Text>
    </View>
  );
}

const table: SceneTable = {
  scenes: [
    scene('LOGIN_VIEW', async () => ({default: Page})),
    scene('ACTION_SHEET', async () => ({default: Page})),
    scene('MINE_INDEX', async () => ({default: () => <Text>MINE_INDEX</Text>})),
  ],
  TabBar: async () => ({default: TabBar}),
  LoadFailed: ({reload, isBar}) => <Text onPress={reload}>{isBar ? 'no bar' : 'no scene'}</Text>,
};

let unread: number | undefined = 0;
const TabBar = () => <Text>{`${unread!.toFixed()} unread`}</Text>;

const feeds: Record<string, object> = {f2: {id: 'f2', category: 'activityFeed', relatedActivityId: 'a1'}};
jest.mock('@/packages/content/model/feed/lookups', () => ({feedById: (_state: unknown, id: string) => feeds[id]}));

const names = () => getRoutes().map(({routeName}) => routeName);
const go = async (step: () => unknown) => {
  let result: unknown;
  await act(async () => {
    result = step();
  });
  return result;
};

beforeEach(async () => {
  jest.clearAllMocks();
  render(
    <PressGuard>
      <SceneRouter table={table} />
    </PressGuard>,
  );
  await go(() => initRouterIntercept({getState: () => ({}) as never}, ({groupId}) => groupId !== 'p2'));
  await go(() => open('HOME_TABS', {type: 'reset'}));
});

test('scenes open by key, with props that may contain functions, and can be replaced, refreshed and closed', async () => {
  const onClose = jest.fn();
  await go(() => open('LOGIN_VIEW', {name: '小满', onClose} as object));
  fireEvent.press(screen.getByText('ask'));
  expect(onClose).toHaveBeenCalled();
  await go(() => refresh({name: '谷雨'}));
  expect(screen.getByText('谷雨')).toBeTruthy();
  await go(() => open('SETTING_VIEW', {type: 'replace'}));
  expect(names()).toEqual(['HOME_TABS', 'SETTING_VIEW']);
  expect(await go(() => pop())).toBe(true);
  expect(names()).toEqual(['HOME_TABS']);
});

test('the scene below an overlay stays mounted, and stays open when the overlay closes', async () => {
  await go(() => open('LOGIN_VIEW', {name: '小满'} as object));
  await go(() => open('ACTION_SHEET', {name: '菜单'} as object));
  expect(screen.getByText('小满', {includeHiddenElements: true})).toBeTruthy();
  await go(() => pop());
  expect(names()).toEqual(['HOME_TABS', 'LOGIN_VIEW']);
  await go(() => pop());
  await go(() => open('MINE_INDEX'));
  await go(() => open('ACTION_SHEET'));
  await go(() => pop({popNum: 1}));
  expect(getRoutes()).toMatchObject([{routeName: 'HOME_TABS', index: 4}]);
});

test.each<[() => unknown, string]>([
  [() => open('MY_WALLET'), 'MY_WALLET'],
  [() => open('MINE_INDEX'), 'MINE_INDEX'],
  [() => open('FIND_INDEX_HOME'), 'FIND_INDEX'],
])('overlays close when another page opens', async (follow, shown) => {
  await go(() => open('SHARE_VIEW'));
  await go(() => open('ACTION_SHEET'));
  await go(follow);
  expect(currentScene()?.key).toBe(shown);
});

test('a tab bar that fails to render leaves the home tabs intact and can be tried again', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockImplementation();
  unread = undefined;
  await go(() => open('MINE_INDEX'));
  expect(screen.getByText('MINE_INDEX')).toBeTruthy();
  expect(() => jest.runOnlyPendingTimers()).toThrow('toFixed');
  unread = 3;
  fireEvent.press(screen.getByText('no bar'));
  expect(screen.getByText('3 unread')).toBeTruthy();
  jest.useRealTimers();
});

test('a late response only closes the scene that sent the request', async () => {
  await go(() => open('LOGIN_VIEW', {name: '小满'} as object));
  fireEvent.press(screen.getByText('ask'));
  await go(() => open('SETTING_VIEW'));
  expect(await go(() => popIfShowing(requestingScene))).toBe(false);
  await go(() => pop());
  expect(await go(() => popIfShowing(requestingScene))).toBe(true);
});

test.each<[string, string[], object, string[]]>([
  ['by several scenes', ['MY_WALLET', 'ABOUT_US', 'INVITE_CODE'], {popNum: 2}, ['HOME_TABS', 'MY_WALLET']],
  ['by all open scenes', ['MY_WALLET', 'ABOUT_US'], {popNum: 2}, ['HOME_TABS']],
  ['by one scene if fewer are open than asked for', ['MY_WALLET', 'ABOUT_US'], {popNum: 5}, ['HOME_TABS', 'MY_WALLET']],
  ['to a scene', ['MY_WALLET', 'ABOUT_US', 'INVITE_CODE'], {popActionName: 'MY_WALLET'}, ['HOME_TABS', 'MY_WALLET']],
  ['to the home tabs by their key', ['MY_WALLET', 'ABOUT_US'], {popActionName: 'HOME_TABS'}, ['HOME_TABS']],
  [
    'past other articles and the pages for writing',
    ['MY_WALLET', 'FEED_DETAIL', 'PUBLISH_ARTICLE', 'FEED_DETAIL'],
    {currentScene: 'FEED_DETAIL'},
    ['HOME_TABS', 'MY_WALLET'],
  ],
])('`pop` goes back %s', async (_name, opened, options, left) => {
  for (const key of opened) await go(() => open(key as 'MY_WALLET'));
  await go(() => pop(options));
  expect(names()).toEqual(left);
});

test.each([
  ['find page', 'HOME_TABS', ['HOME_TABS']],
  ['onboarding page', 'COMPLETE_BASIC_INFOS', ['HOME_TABS', 'COMPLETE_BASIC_INFOS']],
] as const)(
  'on the %s, the back button leaves the app when pressed twice within two seconds',
  async (_name, key, left) => {
    if (key !== 'HOME_TABS') await go(() => open(key));
    const now = jest.spyOn(Date, 'now');
    const pressAt = (time: number) => {
      now.mockReturnValue(Number(`${left.length}000000`) + time);
      return go(goBack);
    };
    await pressAt(0);
    expect(showSystemToast).toHaveBeenCalledWith('再按一次退出');
    await pressAt(2500);
    expect(exitApp).not.toHaveBeenCalled();
    await pressAt(4000);
    expect(exitApp).toHaveBeenCalledTimes(1);
    expect(names()).toEqual(left);
    now.mockRestore();
    // only the back button needs two presses: `pop` closes the page at once
    await go(() => pop());
    expect(names()).toEqual(['HOME_TABS']);
  },
);

test('"pushOrPop" goes back to a scene that is already open, and gives it the new props', async () => {
  const type = 'pushOrPop';
  await go(() => open('LOGIN_VIEW', {name: '小满', type} as object));
  await go(() => open('MY_WALLET', {type}));
  await go(() => open('LOGIN_VIEW', {name: '谷雨', type} as object));
  expect(names()).toEqual(['HOME_TABS', 'LOGIN_VIEW']);
  expect(screen.getByText('谷雨')).toBeTruthy();
});

test.each<[string, () => unknown]>([
  ['several scenes', () => pop({popNum: 2})],
  ['to a scene', () => open('MY_WALLET', {type: 'pushOrPop'})],
])('a scene gets its status bar back after going back %s', async (_name, leave) => {
  const setHidden = jest.spyOn(systemBar, 'setHidden');
  for (const key of ['MY_WALLET', 'ABOUT_US', 'INVITE_CODE'] as const) {
    await go(() => open(key));
    setStatusBar({isHide: key !== 'MY_WALLET'});
  }
  await go(leave);
  expect(setHidden).toHaveBeenLastCalledWith(false);
});

test('a covered scene is darkened by a layer above it, and has no opacity of its own', async () => {
  await go(() => open('LOGIN_VIEW', {name: '小满'} as object));
  await go(() => open('MY_WALLET'));
  const styleOf = (view: {type: unknown; props: any}) =>
    typeof view.type === 'string' ? StyleSheet.flatten(view.props.style) : undefined;
  const around = [];
  for (let view = screen.getByText('小满', {includeHiddenElements: true}).parent; view; view = view.parent) {
    around.push(styleOf(view)?.opacity);
  }
  expect(around.filter(opacity => opacity !== undefined)).toEqual([]);
  expect(screen.root.findAll(view => styleOf(view)?.backgroundColor === '#000')).toHaveLength(names().length);
});

test('presses are ignored for a moment after each change, even without an animation; the back button works at once', async () => {
  jest.useFakeTimers();
  const areBlocked = () => screen.queryByTestId('cover') !== null;
  for (const change of [() => open('SHARE_VIEW'), () => open('MY_WALLET'), goBack, () => open('CAMPUS_SQUARE')]) {
    await go(change);
    expect(areBlocked()).toBe(true);
    act(() => jest.advanceTimersByTime(400));
    expect(areBlocked()).toBe(false);
  }
  const takesAll = () => screen.root.props.onStartShouldSetResponderCapture();
  expect(takesAll()).toBe(false);
  await go(() => {
    open('MY_WALLET');
    // a second tap can arrive before the phone has rendered the change
    expect(takesAll()).toBe(true);
  });
  await go(goBack);
  expect(names()).toEqual(['HOME_TABS']);
  jest.useRealTimers();
});

test('an activity’s announcement opens the activity; squares and plates open as tabs of the find page, if it has them', async () => {
  await go(() => open('FEED_DETAIL', {feedId: 'f1'}));
  await go(() => open('FEED_DETAIL', {feedId: 'f2', from: '6-3-f2'}));
  expect(names()).toEqual(['HOME_TABS', 'FEED_DETAIL', 'ACTIVITY_PRACTICE_DETAILS']);
  await go(() => open('PLATE_HOME_VIEW', {}));
  expect(names()).toHaveLength(3);
  await go(() => open('MESSAGE_INDEX'));
  await go(() => open('PLATE_HOME_VIEW', {groupId: 'p1'}));
  expect(getRoutes()).toMatchObject([{routeName: 'HOME_TABS', index: 0}]);
  await go(() => open('PLATE_HOME_VIEW', {groupId: 'p2'}));
  expect(names()).toEqual(['HOME_TABS', 'PLATE_HOME_VIEW']);
});
