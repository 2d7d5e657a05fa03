import {fireEvent, render, screen} from '@testing-library/react-native';
import storage from 'expo-sqlite/kv-store';
import AV from 'leancloud-storage/core';
import type {ComponentType} from 'react';
import {Provider} from 'react-redux';
import {fetchConfig} from '@/app/services/config';
import {createAppStore} from '@/app/store/createAppStore';
import {AppPersistSetup} from '@/app/store/persistSetup';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {feedId} from '@/backend/seeds/articles';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {fetchFeedContent} from '@/packages/content/actions/feedReading';
import {loginWithPwd} from '@/packages/user/actions/session';
import {fetchUserAchvDatas} from '@/packages/user/actions/social';
import {activeUserId} from '@/packages/user/selectors/session';
import FeedDetailScene from './Feed/FeedDetailScene';
import FindIndexScene from './Find/FindIndexScene';
import MineCenter from './Mine/MineCenter';

const mockScene = {key: 'FEED_DETAIL', id: 's1', isShowing: () => true, refresh: () => undefined};
jest.mock('@/app/platform/WebView', () => ({WebView: () => null}));
jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(() => true),
  setStatusBar: jest.fn(),
  useScene: () => mockScene,
  useIsShowing: () => true,
}));

const {texts} = storage as unknown as {texts: Map<string, string>};
const article = {feedId: feedId('外婆的秤')};

let backend: Backend;

/** Starts the app with the data that was saved before. */
async function start() {
  const store = createAppStore();
  const persistence = AppPersistSetup(store);
  await persistence.restored;
  const show = async (Scene: ComponentType<any>, props = {}) => {
    render(
      <Provider store={store as any}>
        <Scene {...props} />
      </Provider>,
    );
    await settle();
  };
  return {store, show, ...persistence};
}

/** Replaces every displayed text and every number by an object. Ids and types stay, because they link the data. */
const corrupted = (value: any, name = ''): unknown => {
  if (Array.isArray(value)) return value.map(item => corrupted(item, name));
  if (value && typeof value === 'object') {
    return Object.fromEntries(Object.entries(value).map(([key, part]) => [key, corrupted(part, key)]));
  }
  return typeof value === 'boolean' || /^(id|type|activeUser|savedFor)$|Ids?$/i.test(name) ? value : {wrong: value};
};

const pages: [name: string, Scene: ComponentType<any>, props: object, shown: string][] = [
  ['find page', FindIndexScene, {}, '发现'],
  ['article', FeedDetailScene, {...article, feedType: 'article'}, '收录至'],
  ['own page', MineCenter, {}, '我的钱包'],
];

const params = {...article, userId: idFromName('林小满'), articleRequired: true};
const functionNames = [
  ...['wexaFetchHomePageConfig', 'wexaFetchFindHomeRecommendData', 'wexaFetchFeedContent', 'wexaFetchFeedReviews'],
  ...['wexaFetchFeedContentSimple', 'wexaFetchFeedContributeGroups', 'wexaFetchUserAchvDatas'],
  'wexaFetchUserInfoWithDetails',
];

beforeEach(async () => {
  texts.clear();
  backend = await createTestBackend();
  jest.spyOn(console, 'warn').mockImplementation();
});
afterEach(() => jest.restoreAllMocks());

/** Signs a user in, loads some data and saves it on the device. */
async function saveData() {
  const {store, flush} = await start();
  await store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD}));
  await store.dispatch(fetchConfig());
  await store.dispatch(fetchFeedContent(article));
  await store.dispatch(fetchUserAchvDatas({userId: activeUserId(store.getState())}));
  await flush();
}

async function expectRenders(Scene: ComponentType<any>, props: object, shown: string) {
  await (await start()).show(Scene, props);
  fireEvent.press(screen.getByText(shown));
  await settle();
  expect(screen.getAllByText(shown)).not.toHaveLength(0);
}

test.each(pages)('the %s renders if stored values have wrong types', async (_name, Scene, props, shown) => {
  await saveData();
  for (const [key, text] of texts) texts.set(key, JSON.stringify(corrupted(JSON.parse(text))));
  for (const func of functionNames) backend.control.answer({func, error: {code: 1, message: 'offline'}});
  await expectRenders(Scene, props, shown);
});

test.each(pages)('the %s renders if responses contain wrong types', async (_name, Scene, props, shown) => {
  await saveData();
  for (const func of functionNames) {
    backend.control.answer({func, answer: corrupted(await AV.Cloud.run(func, params)) as object});
  }
  await expectRenders(Scene, props, shown);
});
