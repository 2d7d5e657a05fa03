import {waitFor} from '@testing-library/react-native';
import {AppState} from 'react-native';
import {AppGlobalConfig} from './AppGlobalConfig';
import {updateVersion} from './scenes/About/updateVersion';
import {type AppStore, setStore} from './services/currentStore';
import {changeLinkingState, getLinkingUrl, isLaunchByUrl} from './services/deepLinking';
import {LinkRouter, openLaunchUrl} from './services/LinkRouter';
import {createAppStore} from './store/createAppStore';

/** Mocks a source of system events: `emit` calls all listeners. */
function mockSource() {
  const listeners = new Set<(event: any) => void>();
  return {
    listeners,
    listen: (listener: (event: any) => void) => {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    emit: (event?: unknown) => listeners.forEach(listener => void listener(event)),
  };
}
const mockUrls = mockSource();
const mockNetwork = mockSource();
const mockNotices = mockSource();
const mockLaunchUrl = jest.fn();
const mockHome = {isShown: true};

jest.mock('@/app/platform/os', () => ({osName: 'android', isBrowser: false}));
jest.mock('@/app/platform/incomingLinks', () => ({
  getLaunchUrl: () => mockLaunchUrl(),
  onIncomingUrl: (listener: () => void) => mockUrls.listen(listener),
}));
jest.mock('@/app/platform/network', () => ({onReconnected: (listener: () => void) => mockNetwork.listen(listener)}));
jest.mock('@/app/platform/push', () => ({
  onPushNotice: (listener: () => void) => mockNotices.listen(listener),
  presentNotice: jest.fn(),
}));
jest.mock('@/app/router', () => ({...jest.requireActual('@/app/router'), isContainHomeTabs: () => mockHome.isShown}));
jest.mock('./scenes/About/updateVersion', () => ({updateVersion: jest.fn()}));

const system = jest.requireMock('@/app/platform/os');
const {presentNotice} = jest.requireMock('@/app/platform/push');
const openLinkingUrl = jest.spyOn(LinkRouter, 'openLinkingUrl').mockResolvedValue();
const appStates = mockSource();
jest
  .spyOn(AppState, 'addEventListener')
  .mockImplementation((_event, listener) => ({remove: appStates.listen(listener)}) as never);

let store: AppStore;
let config: AppGlobalConfig;
async function mount(url?: string) {
  mockLaunchUrl.mockResolvedValue(url);
  config = new AppGlobalConfig(store);
  await Promise.resolve();
}
const listening = () => [appStates, mockNotices, mockUrls, mockNetwork].map(({listeners}) => listeners.size);

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  system.osName = 'android';
  store = createAppStore();
  setStore(store);
});
afterEach(() => config.onAppExit());

test.each([
  ['android', [3, 0, 1, 3]],
  ['ios', [2, 1, 1, 3]],
])('on %s, all listeners are removed when the root unmounts', async (osName, all) => {
  system.osName = osName;
  await mount();
  expect(listening()).toEqual([2, 0, 1, 3]);
  jest.advanceTimersByTime(1000);
  expect(listening()).toEqual(all);
  config.onAppExit();
  expect(listening()).toEqual([0, 0, 0, 0]);

  await mount();
  config.onAppExit();
  jest.advanceTimersByTime(5000);
  expect(listening()).toEqual([0, 0, 0, 0]);
});

test('the store knows whether the app is in the foreground', async () => {
  await mount();
  jest.advanceTimersByTime(1000);
  appStates.emit('background');
  expect(store.getState().notification.appState).toBe('background');
});

test('notices about messages are only shown to signed-in users, others to everybody', async () => {
  system.osName = 'ios';
  await mount();
  expect(store.getState().config.thirdAppInstalled).toEqual({isInstallQQ: '0', isInstallWechat: '0'});
  jest.advanceTimersByTime(1000);
  mockNotices.emit({badge: 2, data: {type: 'MESSAGE'}});
  expect(presentNotice).not.toHaveBeenCalled();
  mockNotices.emit({badge: 2, data: {type: 'NEWS'}});
  expect(presentNotice).toHaveBeenCalledWith({badge: 2, data: {type: 'NEWS'}});
});

test('each reconnection looks for a new version, without a message', async () => {
  await mount();
  mockNetwork.emit();
  await waitFor(() => expect(jest.mocked(updateVersion).mock.calls).toEqual([[true], [true]]));
});

test('the address that started the app waits for the home tabs and opens once; later ones open at once', async () => {
  await mount('appwexa://feed/1');
  mockUrls.emit({url: 'appwexa://feed/2'});
  expect(getLinkingUrl(store.getState())).toBe('appwexa://feed/1');
  expect(openLinkingUrl).not.toHaveBeenCalled();
  openLaunchUrl();
  openLaunchUrl();
  mockUrls.emit({url: 'appwexa://feed/3'});
  expect(openLinkingUrl.mock.calls.map(([{url}]) => url)).toEqual(['appwexa://feed/1', 'appwexa://feed/3']);
});

test('if no address started the app, an address that arrives later opens at once', async () => {
  store.dispatch(changeLinkingState({isLaunchByUrl: false}));
  await mount();
  expect(isLaunchByUrl(store.getState())).toBe(false);
  openLaunchUrl();
  mockUrls.emit({url: 'appwexa://feed/2'});
  expect(openLinkingUrl).toHaveBeenCalledTimes(1);
});

test('an address that arrives before the home tabs waits for them, because they would cover its page', async () => {
  mockHome.isShown = false;
  await mount();
  mockUrls.emit({url: 'appwexa://feed/1'});
  expect(openLinkingUrl).not.toHaveBeenCalled();
  mockHome.isShown = true;
  openLaunchUrl();
  expect(openLinkingUrl.mock.calls).toMatchObject([[{url: 'appwexa://feed/1'}]]);
});
