import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {hideGuide, showGuidance} from '@/app/components/overlays/DialogManager';
import {open, pop} from '@/app/router';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {feedId} from '@/backend/seeds/articles';
import {createTestBackend, delayResponse, settle} from '@/backend/testBackend.fixture';
import {action} from '@/packages/common/actions';
import {fetchUserFavFeeds} from '@/packages/content/actions';
import FeedDetailScene from './FeedDetailScene';

const mockBackButton: {press?: () => boolean} = {};
const mockScene = {key: 'FEED_DETAIL', id: 's1', isShowing: () => true};
jest.mock('@/app/platform/backButton', () => ({
  onBackButton: (press: () => boolean) => {
    mockBackButton.press = press;
    return () => undefined;
  },
}));
jest.mock('@/app/platform/WebView', () => ({WebView: () => null}));
jest.mock('@/app/components/overlays/DialogManager', () => ({showGuidance: jest.fn(), hideGuide: jest.fn()}));
jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(() => true),
  setStatusBar: jest.fn(),
  useScene: () => mockScene,
  useIsShowing: () => true,
}));

const ARTICLE = '外婆的秤';
const POST = '今天的云像一块没抹匀的奶油，我决定原谅星期一。';

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

async function read(title: string, props = {}) {
  render(
    <Provider store={store as any}>
      <FeedDetailScene feedId={feedId(title)} feedType="article" {...props} />
    </Provider>,
  );
  await settle();
}

beforeEach(async () => {
  jest.clearAllMocks();
  backend = await createTestBackend();
  store = createAppStore();
});

test.each([
  [ARTICLE, '林小满', 1],
  ['我没有考上，但是我想说说那个夏天', '匿名用户', 0],
])('the author of "%s" is %s; an anonymous one can not be followed', async (title, name, buttons) => {
  await read(title);
  // the author is loaded later than the text
  await settle(600);
  expect(screen.getByText(name)).toBeTruthy();
  expect(screen.queryAllByText('关注')).toHaveLength(buttons);
});

test('counts that are not loaded yet are left blank', async () => {
  await read(ARTICLE);
  for (const count of ['评论 (6)', '喜欢 (56)']) expect(screen.getByText(count)).toBeTruthy();
  for (const wrong of ['点评 (0)', /总评星数 0/, /版权归 +所有/]) expect(screen.queryByText(wrong)).toBeNull();
  await settle(600);
  for (const text of ['点评 (2)', '总评星数 10  ·  评星人数 2', /本文版权归 林小满 所有/]) {
    expect(screen.getByText(text)).toBeTruthy();
  }
});

test.each([
  [ARTICLE, 1],
  ['一只不肯出场的气球', 0],
  ['没有这篇', 0],
])('the card about rewards opens over an article, but not if the article is missing: %s', async (title, cards) => {
  await read(title);
  expect(showGuidance).toHaveBeenCalledTimes(cards);
  expect(screen.queryAllByText('抱歉，此文章已被删除')).toHaveLength(1 - cards);
});

test('the card about rewards does not open while another page covers the article', async () => {
  mockScene.isShowing = () => false;
  await read(ARTICLE);
  mockScene.isShowing = () => true;
  expect(screen.getAllByText(ARTICLE).length).toBeGreaterThan(0);
  expect(showGuidance).not.toHaveBeenCalled();
});

test.each([
  ['shows its gift once the article has loaded', true, 1],
  ['shows no gift while another page covers the article', false, 0],
])('a gift notice %s', async (_case, stays, gifts) => {
  mockScene.isShowing = () => stays;
  await read(ARTICLE, {giftType: 'flower'});
  await settle(600);
  mockScene.isShowing = () => true;
  expect(jest.mocked(open).mock.calls.filter(([key]) => key === 'FEED_RECEIVE_GIFT')).toHaveLength(gifts);
});

test('a one-line post shows its text, and a message once it is deleted', async () => {
  await read(POST, {feedType: 'sentence'});
  // wait for the full load: after the deletion below, it would restore the post
  await settle(600);
  screen.getAllByText(POST);
  expect(hideGuide).not.toHaveBeenCalled();
  await act(
    async () => void store.dispatch(action('DELETE_FEEDS', {feedIds: [feedId(POST)], userId: idFromName('唐果')})),
  );
  expect(screen.getByText('抱歉，此文章已被删除')).toBeTruthy();
  expect(hideGuide).toHaveBeenCalled();
});

test('an article known from a list offers to reload if its text could not be loaded', async () => {
  backend.db.create('FeedFav', {feed: feedId(ARTICLE), user: idFromName('林小满')});
  await act(async () => void (await store.dispatch(fetchUserFavFeeds({userId: idFromName('林小满')} as any))));
  const refused = {error: {code: 1, message: 'refused'}, times: 1};
  backend.control.answer({func: 'wexaFetchFeedContentSimple', ...refused});
  const arrive = delayResponse(backend, {func: 'wexaFetchFeedContent', ...refused});
  await read(ARTICLE);
  await settle(600);
  expect(screen.getAllByText(ARTICLE).length).toBeGreaterThan(0);
  // the full load may still bring the text
  expect(screen.queryByText('点击重新加载')).toBeNull();
  await arrive();
  fireEvent.press(screen.getByText('点击重新加载'));
  await settle();
  expect(screen.queryByText('点击重新加载')).toBeNull();
});

test("the system's back button returns to `popActionName`", async () => {
  await read(ARTICLE, {popActionName: 'HOME_TABS'});
  expect(mockBackButton.press?.()).toBe(true);
  expect(pop).toHaveBeenLastCalledWith({popActionName: 'HOME_TABS'});
});
