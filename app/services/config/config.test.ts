import {createAppStore} from '@/app/store/createAppStore';
import {createTestBackend} from '@/backend/testBackend.fixture';
import {preloadData} from '@/packages/user/actions/preload';
import {fetchConfig, getConfig} from './index';

test('the configuration can be preloaded, and the same response again changes nothing', async () => {
  await createTestBackend();
  const store = createAppStore();
  const loaded = new Promise<void>(resolve => store.subscribe(resolve));
  store.dispatch(preloadData({preloadFuncs: ['fetchConfig']}));
  await loaded;
  const config = getConfig(store.getState());
  expect(config.mainPage.homeTabs).not.toHaveLength(0);
  expect(await store.dispatch(fetchConfig())).toBe(true);
  expect(getConfig(store.getState())).toBe(config);
});

test.each([{}, [], 'x', {mainPage: {}}])(
  'a response without tabs doesn’t remove the existing ones: %j',
  async answer => {
    const {control} = await createTestBackend();
    const store = createAppStore();
    await store.dispatch(fetchConfig());
    const config = getConfig(store.getState());
    control.answer({func: 'wexaFetchHomePageConfig', answer});
    expect(await store.dispatch(fetchConfig())).toBe(false);
    expect(getConfig(store.getState())).toBe(config);
  },
);
