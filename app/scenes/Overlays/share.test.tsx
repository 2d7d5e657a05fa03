import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import {showToast} from '@/app/components/overlays/Toast';
import {ShareService} from '@/app/components/share/ShareService';
import {sharePage} from '@/app/components/share/sharePage';
import {open, pop} from '@/app/router';
import {uploadFile} from '@/app/services/upload';
import {createTestBackend} from '@/backend/testBackend.fixture';
import ShareView from './ShareView';

const mockScene = {key: 'SHARE_VIEW', id: 's1', isShowing: () => true};
jest.mock('@/app/platform/os', () => ({osName: 'android', isBrowser: false}));
jest.mock('@/app/platform/captureView', () => ({captureView: async () => 'file:///tmp/picture.png'}));
jest.mock('@/app/platform/nativeModules', () => ({
  hasShareModule: true,
  onShareEvents: jest.fn(),
  ShareSDKManager: {registerApp: jest.fn(), shareParams: jest.fn()},
  ShareSDKManagerAndroid: {share: jest.fn(), onekeyShare: jest.fn()},
}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/services/upload', () => ({uploadFile: jest.fn()}));
jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(() => true),
  popIfShowing: jest.fn(() => true),
  currentScene: () => mockScene,
  useScene: () => mockScene,
}));

const system = jest.requireMock('@/app/platform/os');
const nativeModules = jest.requireMock('@/app/platform/nativeModules');
const {ShareSDKManager: ios, ShareSDKManagerAndroid: android} = nativeModules;
const [[tellResult]] = nativeModules.onShareEvents.mock.calls;
const toasts = () => jest.mocked(showToast).mock.calls.map(([toast]) => toast?.text);
const press = (name: string) => act(async () => void fireEvent.press(screen.getByText(name)));
const names = () => ['保存相册', 'QQ', 'QQ空间', '微信好友', '朋友圈', '微博'].filter(name => screen.queryByText(name));

const FUNCTION = 'wexaFetchTransformShareParams';
const PICTURE = 'http://a.test/a.png';
const CROP = '?imageMogr2/thumbnail/!200x200r/gravity/Center/crop/200x200/interlace/1';
const page = {shareUrl: '/feed/5f1c', title: '外婆的秤', text: '我家有一杆秤', picture: PICTURE};
const url = 'http://backend.test/feed/5f1c';
const shared = {title: page.title, text: page.text, url, externalUrl: url};

let time = 0;
beforeEach(() => {
  jest.clearAllMocks();
  system.osName = 'android';
  time += 1000;
  jest.spyOn(performance, 'now').mockImplementation(() => time);
});

test('Android and iOS get the shared content in their own formats', async () => {
  const {control} = await createTestBackend();
  await sharePage(page);
  const {contentType} = ShareService;
  const onAndroid = {...shared, imageUrl: PICTURE + CROP, customizeShareParams: contentType};
  expect(android.onekeyShare).toHaveBeenCalledWith(0, expect.any(String));
  expect(JSON.parse(android.onekeyShare.mock.calls[0][1])).toEqual({...onAndroid, feedType: 0});

  time += 1000;
  system.osName = 'ios';
  const card = {shareUrl: url, externalUrl: 'http://out.test/', shareViaWeapp: true, weappUrl: 'pages/feed?id=5f1c'};
  control.answer({func: FUNCTION, answer: card});
  await sharePage(page);
  const onIos = {...shared, images: PICTURE + CROP, type: 0, externalUrl: card.externalUrl, path: card.weappUrl};
  expect(open).toHaveBeenCalledWith('SHARE_VIEW', {sharePayload: {...onIos, feedType: 1}});

  time += 1000;
  await sharePage({...page, isWebPage: true});
  expect(open).toHaveBeenLastCalledWith('SHARE_VIEW', {sharePayload: onIos});
});

test('a second tap within half a second shares nothing, nor does a failed request', async () => {
  const {control} = await createTestBackend();
  await Promise.all([sharePage(page), sharePage(page)]);
  time += 499;
  await sharePage(page);
  expect(android.onekeyShare).toHaveBeenCalledTimes(1);
  time += 1;
  control.answer({func: FUNCTION, error: {code: 1, message: '忙'}, times: 1});
  await sharePage(page);
  expect(android.onekeyShare).toHaveBeenCalledTimes(1);
  await sharePage(page);
  expect(android.onekeyShare).toHaveBeenCalledTimes(2);
});

test('a link is shared to the chosen app, to Weibo inside the text', async () => {
  system.osName = 'ios';
  render(<ShareView sharePayload={{text: '好文', url: 'U'}} />);
  expect(names()).toEqual(['QQ', 'QQ空间', '微信好友', '朋友圈', '微博']);
  await press('微博');
  expect(ios.shareParams).toHaveBeenCalledWith({text: '好文U', url: 'U', shareType: 335, platformType: 1});
  expect(pop).toHaveBeenCalledTimes(1);
});

test('a picture is uploaded once, even if the user taps two apps, and again after a failure', async () => {
  let fail = (_error: Error): void => undefined;
  jest.mocked(uploadFile).mockImplementationOnce(() => new Promise((_, reject) => (fail = reject)));
  render(<ShareView sharePayload={{shareType: 'shareInviteCodeImage', shareView: () => <Text>邀请码</Text>}} />);
  expect(names()).toEqual(['保存相册', 'QQ', 'QQ空间', '微信好友', '朋友圈']);
  await press('微信好友');
  await press('朋友圈');
  expect(uploadFile).toHaveBeenCalledTimes(1);
  await act(async () => fail(new Error('offline')));
  expect(toasts()).toEqual(['分享失败，请重试']);

  jest.mocked(uploadFile).mockResolvedValueOnce({savedPos: PICTURE} as never);
  await press('微信好友');
  expect(android.share).toHaveBeenCalledWith(22, expect.any(String));
  expect(JSON.parse(android.share.mock.calls[0][1])).toEqual({imageUrl: PICTURE, customizeShareParams: {Image: 2}});
});

test('share results go to the last page that listens, and after it has closed to the one below', () => {
  const tell = (result: number, data = {}) => tellResult(result, data);
  const below = ShareService.callBack();
  const handler = jest.fn();
  const above = ShareService.callBack(handler);
  tell(0);
  expect(handler).toHaveBeenCalledWith(0, {});
  expect(toasts()).toEqual([]);
  ShareService.removerAllCallback(above);
  tell(0);
  tell(1);
  tell(1, {DATA: 'cn.QQClientNotExistException'});
  tell(2);
  ShareService.removerAllCallback(below);
  tell(0);
  expect(toasts()).toEqual(['分享成功', '分享失败', '你都没安装微信，干嘛调戏我', '分享已取消']);
});
