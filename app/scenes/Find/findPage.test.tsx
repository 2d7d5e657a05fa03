import {act, fireEvent, render, screen} from '@testing-library/react-native';
import storage from 'expo-sqlite/kv-store';
import {Provider} from 'react-redux';
import {open} from '@/app/router';
import {initRouterIntercept} from '@/app/router/intercept';
import {SceneRouter} from '@/app/router/SceneRouter';
import {fetchConfig} from '@/app/services/config';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {PlateScenes} from '../Plate/scenes';
import {hasFindTab} from './findTabs';
import {FindScenes} from './scenes';

const TabBar = async () => ({default: () => null});
const table = {scenes: [...FindScenes, ...PlateScenes], TabBar, LoadFailed: () => null};
const go = async (...asked: Parameters<typeof open>) => {
  await act(async () => open(...asked));
  await settle();
};
const chosen = () =>
  screen.getAllByRole('tab', {selected: true}).map(tab => tab.props.accessibilityLabel ?? textOf(tab));
const textOf = (node: any): string => (typeof node === 'string' ? node : (node.children ?? []).map(textOf).join(''));

let backend: Backend;

beforeEach(async () => {
  (storage as unknown as {texts: Map<string, string>}).texts.clear();
  backend = await createTestBackend();
  const store = createAppStore();
  await store.dispatch(fetchConfig());
  render(
    <Provider store={store as any}>
      <SceneRouter table={table} />
    </Provider>,
  );
  await act(async () => {
    initRouterIntercept(store, target => hasFindTab(store.getState(), target));
    open('HOME_TABS', {type: 'reset'});
  });
  await settle();
});

test('a link opens its discovery tab, also before the page is mounted, and again after a change of tabs', async () => {
  const [, plate] = backend.db.find('Group', {subType: 'plate'});
  expect(chosen()).toEqual(['动态']);
  await go('PLATE_HOME_VIEW', {groupId: plate.objectId});
  expect(chosen()).toEqual(expect.arrayContaining(['发现', plate.name]));
  await go('CAMPUS_SQUARE');
  expect(chosen()).toContain('校园');
  await go('PLATE_HOME_VIEW', {groupId: plate.objectId});
  expect(chosen()).toContain(plate.name);
});

test('a plate without a tab opens as a page of its own', async () => {
  const plate = backend.db.first('Group', {subType: 'plate', isForReprints: true})!;
  await go('PLATE_HOME_VIEW', {groupId: plate.objectId});
  expect(screen.getByText(plate.name)).toBeTruthy();
  expect(screen.getByText(plate.desc)).toBeTruthy();
});

test('a refresh loads the configuration once', async () => {
  const asked = () => backend.control.calls().filter(({func}) => func === 'wexaFetchHomePageConfig').length;
  await go('CAMPUS_SQUARE');
  const before = asked();
  await go('FIND_INDEX', {refreshCurrentPage: true});
  expect(asked()).toBe(before + 1);
});

test('recommendations without an article are left out, and the others are shown', async () => {
  const data = [
    {type: 'plate', groupId: 'g1', title: '空版块'},
    {
      type: 'plate',
      groupId: 'g2',
      title: '版块',
      datas: [{}, {feed: {id: 'f1', title: '外婆的秤'}, contributes: null}],
    },
    {type: 'interest', groupId: 'g3', title: '专栏', datas: [null, {objectId: 'f2', title: '修月亮的人'}]},
  ];
  backend.control.answer({func: 'wexaFetchFindHomeRecommendData', answer: {data}});
  fireEvent.press(screen.getByText('发现'));
  await settle();
  for (const title of ['空版块', '外婆的秤', '修月亮的人']) expect(screen.getByText(title)).toBeTruthy();
});

test('an unusable response is not cached, and reloading sends another request', async () => {
  const asked = () => backend.control.calls().filter(({func}) => func === 'wexaFetchFindHomeRecommendData').length;
  backend.control.answer({func: 'wexaFetchFindHomeRecommendData', answer: {}});
  fireEvent.press(screen.getByText('发现'));
  await settle();
  const before = asked();
  fireEvent.press(screen.getByText('点击重新加载'));
  await settle();
  expect(asked()).toBe(before + 1);
});
