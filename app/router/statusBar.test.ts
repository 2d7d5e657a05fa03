import {systemBar} from '@/app/platform/systemBar';
import {setActiveTab} from './activeTab';
import {getRoutes} from './navigation';
import {restoreStatusBar, setPrevStatusBar, setStatusBar} from './statusBar';

jest.mock('./navigation', () => ({getRoutes: jest.fn()}));
jest.mock('@/app/platform/os', () => ({osName: 'android'}));
const mockHigh = jest.fn(() => true);
jest.mock('@/app/platform/systemBar', () => ({
  systemBar: {
    setHidden: jest.fn(),
    setTranslucent: jest.fn(),
    setBackgroundColor: jest.fn(),
    setDarkTextColor: jest.fn(),
    isHighSDKLevel: (answer: (value: boolean) => void) => answer(mockHigh()),
  },
}));
const onStack = (...names: string[]) =>
  (getRoutes as jest.Mock).mockReturnValue(
    names.map((routeName, index) => ({routeName, key: `${routeName}-${index}`})),
  );
const last = (name: keyof typeof systemBar) => (systemBar[name] as unknown as jest.Mock).mock.lastCall?.[0];

test('a scene gets its status bar back when the one above is closed, and each home tab has its own', () => {
  onStack('HOME_TABS');
  setStatusBar({isDark: true});
  setStatusBar({isDark: true});
  expect(systemBar.setHidden).toHaveBeenCalledTimes(1);
  expect(last('setDarkTextColor')).toBe(true);
  setActiveTab(4);
  setStatusBar({isDark: false});
  onStack('HOME_TABS', 'FULL_IMAGE_VIEWER');
  setStatusBar({isHide: true});
  expect(last('setHidden')).toBe(true);
  setPrevStatusBar();
  expect([last('setHidden'), last('setDarkTextColor')]).toEqual([false, false]);
  setActiveTab(0);
  setPrevStatusBar();
  expect(last('setDarkTextColor')).toBe(true);
});

test('two open articles each keep their own status bar', () => {
  onStack('HOME_TABS', 'FEED_DETAIL');
  setStatusBar({isHide: true});
  onStack('HOME_TABS', 'FEED_DETAIL', 'FEED_DETAIL');
  setStatusBar({isDark: true});
  onStack('HOME_TABS', 'FEED_DETAIL');
  restoreStatusBar();
  expect(last('setHidden')).toBe(true);
});

test('a system without dark status bar text shows light text on a colour', () => {
  mockHigh.mockReturnValue(false);
  onStack('A');
  setStatusBar({isDark: true, bgColor: '#123456'});
  expect([last('setBackgroundColor'), last('setDarkTextColor')]).toEqual(['#123456', false]);
  setStatusBar({isDark: true});
  expect(last('setBackgroundColor')).toBe('#000000');
});
