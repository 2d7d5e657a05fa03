import {waitFor} from '@testing-library/react-native';
import {Linking} from 'react-native';
import {ShareService} from './components/share/ShareService';
import {DeepLinkRoutes} from './links';
import {open} from './router';
import {LinkRouter, redirect, registerLinks} from './services/LinkRouter';
import {createMatcher} from './services/linkPatterns';

jest.mock('@/app/router', () => ({open: jest.fn()}));
const canOpen = jest.spyOn(Linking, 'canOpenURL');
const openMiniProgram = jest.spyOn(ShareService, 'openMiniProgram').mockResolvedValue();

const SITE = 'http://localhost:8700';
const statFrom = {source: 'banner'};
const follow = (url: string, more = {}) => LinkRouter.openLinkingUrl({url, statFrom, ...more});
const opened = () => jest.mocked(open).mock.calls;

beforeEach(() => {
  jest.clearAllMocks();
  canOpen.mockResolvedValue(true);
  registerLinks(DeepLinkRoutes);
  LinkRouter.initLinking({getState: () => ({user: {}}) as never});
});

const type = 'push';
test.each<[string, string, object | undefined]>([
  [`${SITE}/`, 'FIND_INDEX_HOME', {refreshToFindHomeIndex: {type: 'recommend'}}],
  ['appwexa://feed/5a1b', 'FEED_DETAIL', {feedId: '5a1b', feedType: 'article', type, from: '3-0'}],
  ['appwexa://feed/abc/def', 'FEED_DETAIL', {feedId: 'abcdef', feedType: 'article', type, from: '3-0'}],
  [`${SITE}/user/42?from=share#top`, 'PERSONAL_PROFILE', {userId: '42', type, from: '3-0'}],
  [`${SITE}/user/7/?next=appwexa://feed/1`, 'PERSONAL_PROFILE', {userId: '7', type, from: '3-0'}],
  ['appwexa://classSite/c1', 'GROUP_DETAIL_VIEW', {groupId: 'c1', groupType: 'classSite', type, from: ''}],
  ['appwexa://school/s1', 'CAMPUS_DETAIL', {groupId: 's1', type, from: ''}],
  ['appwexa://column/g1', 'GROUP_DETAIL_VIEW', {groupId: 'g1', groupType: 'interest', type, from: '7-0'}],
  ['appwexa://plate/p1', 'PLATE_HOME_VIEW', {groupId: 'p1', type, from: ''}],
  ['appwexa://activity/a1', 'ACTIVITY_PRACTICE_DETAILS', {groupId: 'a1', groupType: 'activity', type, from: '4-0'}],
  ['appwexa://r/2-6', 'DATA_LIST', {rankData: expect.objectContaining({key: 'activeAuthors', itemCnt: 5})}],
  [`${SITE}/r/2-11abc`, 'DATA_LIST', {rankData: expect.objectContaining({key: 'popularAuthors'})}],
  ['appwexa://campus/square', 'CAMPUS_SQUARE', undefined],
  [`${SITE}/about`, 'BANNER_DETAIL', {url: `${SITE}/about`, title: '', bannerImage: undefined}],
  [`${SITE}/feed/`, 'BANNER_DETAIL', {url: `${SITE}/feed/`, title: '', bannerImage: undefined}],
])('%s opens %s', async (url, key, props) => {
  await follow(url);
  expect(opened()).toEqual([props ? [key, props] : [key]]);
});

test.each([
  ['', undefined],
  ['/audio_details?id=9', 'page/home/content/content_audio/content_audio?id=9'],
  ['/other?id=9', ''],
])('the shop’s page "%s" opens in its mini program', async (page, path) => {
  await follow(`https://shop.invalid/shop${page}`);
  await waitFor(() => expect(openMiniProgram).toHaveBeenCalledWith({userName: '', path}));
  expect(open).not.toHaveBeenCalled();
});

test.each<[string, object | undefined]>([
  ['appwexa://r/3-1', {showInWeb: true}],
  ['appwexa://nowhere', {showInWeb: true}],
  ['https://elsewhere.invalid/', undefined],
  [`${SITE}.elsewhere.invalid/user/1`, undefined],
  ['javascript:alert(1)', {showInWeb: true}],
  ['file:///etc/hosts', {showInWeb: true}],
])('%s opens nothing', async (url, more) => {
  await follow(url, more);
  expect(open).not.toHaveBeenCalled();
});

test('other sites open if the caller allows it; our own pages can also open as one that exchanges messages with the app', async () => {
  redirect('https://elsewhere.invalid/a', '春游', true);
  await follow(`${SITE}/about`, {useWebLinking: true});
  expect(opened()).toEqual([
    ['BANNER_DETAIL', {url: 'https://elsewhere.invalid/a', title: '春游', bannerImage: undefined}],
    ['WEB_LINKING', {url: `${SITE}/about`}],
  ]);
});

test('an address that the system can’t open is ignored, as are all addresses after the routes were reset', async () => {
  canOpen.mockResolvedValueOnce(false).mockRejectedValueOnce(new Error('no answer'));
  await follow(`${SITE}/user/1`);
  await follow(`${SITE}/user/1`);
  LinkRouter.resetRoutes();
  LinkRouter.resetSchemes();
  await follow(`${SITE}/user/1`);
  await follow('appwexa://user/1');
  expect(open).not.toHaveBeenCalled();
});

test('a route with `shouldLogin` leads visitors to the login', async () => {
  const callBack = jest.fn();
  registerLinks([{path: /^\/mine\/(\d+)/g, shouldLogin: true, callBack}]);
  let state: object = {user: {}};
  LinkRouter.initLinking({getState: () => state as never});
  await follow('appwexa://mine/1');
  expect(opened()).toEqual([['LOGIN_VIEW', {type}]]);
  state = {user: {activeUser: 'u1'}};
  await follow('appwexa://mine/23');
  const [{path, scheme, match}] = callBack.mock.lastCall;
  expect([path, scheme, match[1]]).toEqual(['/mine/23', 'appwexa://', '23']);
});

test('later parameters may be missing, since the first one matches as much as it can', () => {
  const find = createMatcher('/a.b/:one/:two');
  expect(find('/a.b/1/2')).toEqual({one: '12', two: undefined, path: '/a.b/1/2'});
  expect([find('/axb/1'), find('/a.b//'), find('/a.b')]).toEqual([undefined, undefined, undefined]);
});
