import {act, fireEvent, render, screen} from '@testing-library/react-native';
import storage from 'expo-sqlite/kv-store';
import {type ComponentProps, createRef} from 'react';
import {Provider} from 'react-redux';
import {RefreshListView} from '@/app/components/lists/RefreshListView';
import {open} from '@/app/router';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {groupId} from '@/backend/seeds/groups';
import {createTestBackend, delayResponse, settle} from '@/backend/testBackend.fixture';
import type {MemberRow} from '@/packages/content/containers/groupPeople';
import type {GroupInfo} from '@/packages/content/model/group/selectors';
import RecommendTeacherScene from '../teachers/RecommendTeacherScene';
import {GroupRankTab, type GroupRankTabHandle} from './GroupRankTab';
import {getShowingMemberList} from './groupMemberHelpers';
import {PlateIntroView} from './PlateIntroView';

jest.mock('@/app/router', () => ({open: jest.fn(), pop: jest.fn(), setStatusBar: jest.fn()}));

const TEACHERS = groupId('教师随笔');
const HOT = 'wexaFetchHotGroupsByType';
const BANNERS = 'wexaFetchRecommendBanners';
const refused = {code: 1, message: 'refused'};

let backend: Backend;
const store = createAppStore();
setStore(store);
const show = async (element: React.ReactElement) => {
  const view = render(<Provider store={store as any}>{element}</Provider>);
  await settle();
  return view;
};
const pagesAsked = () =>
  backend.control.calls().flatMap(({func, params}) => (func === HOT ? [(params as {page?: number}).page] : []));

beforeEach(async () => {
  (storage as unknown as {texts: Map<string, string>}).texts.clear();
  backend = await createTestBackend();
});

const members = ['a', 'b', 'c', 'd', 'e'].map((id, index) => ({
  userInfo: {id},
  membInfo: {isAdmin: index > 1},
})) as unknown as MemberRow[];

test.each([
  ['classSite', undefined, 'abc'],
  ['classSite', 'a', 'bc'],
  ['classSite', 'nobody', 'ab'],
  ['plate', undefined, 'cde'],
  ['interest', 'c', 'de'],
])('the member row of a %s with the class star %s shows the members %s', (subType, siteStarMem, shown) => {
  const site = {id: 'g1', subType, siteStarMem} as GroupInfo;
  expect(
    getShowingMemberList({site, membDetailInfos: members})
      .map(({id}) => id)
      .join(''),
  ).toBe(shown);
});

describe('the top of a plate’s page', () => {
  const site = {desc: '这里的事情都没有发生过'} as GroupInfo;
  const head = async (props: Partial<ComponentProps<typeof PlateIntroView>>) => {
    const ref = createRef<{refreshDatas(): Promise<unknown>[]}>();
    const view = await show(<PlateIntroView groupId={groupId('故事工坊')} site={site} {...props} ref={ref} />);
    const refresh = () => act(async () => void (await Promise.all(ref.current!.refreshDatas())));
    return {...view, refresh};
  };
  const banner = () => screen.queryByLabelText('修月亮的人');
  const asked = (name: string) => backend.control.calls().filter(({func}) => func === name).length;

  test('requests banners only with `hasBanner`, and keeps them when a refresh fails', async () => {
    const plain = await head({});
    await plain.refresh();
    expect(asked(BANNERS)).toBe(0);
    plain.unmount();

    const first = await head({hasBanner: true});
    expect(banner()).toBeTruthy();
    backend.control.answer({func: BANNERS, error: refused, times: 1});
    await first.refresh();
    expect(asked(BANNERS)).toBe(2);
    expect(banner()).toBeTruthy();
    first.unmount();

    // after a remount, the banners come from the cached response
    await head({hasBanner: true});
    expect(asked(BANNERS)).toBe(2);
    expect(banner()).toBeTruthy();
  });

  test('shows placeholders while content loads, and removes them when the requests fail', async () => {
    const arrivals = [BANNERS, HOT].map(func => delayResponse(backend, {func, error: refused, times: 9}));
    await head({groupId: groupId('书页之间'), hasBanner: true});
    expect(screen.getAllByLabelText('加载中')).toHaveLength(2);
    for (const arrive of arrivals) await arrive();
    expect(screen.queryByLabelText('加载中')).toBeNull();
  });

  test('shows popular columns, or the teachers of a teacher plate, also after a failed refresh', async () => {
    const science = await head({groupId: groupId('科学手记')});
    fireEvent.press(screen.getByText('草木小传'));
    const column = {groupId: groupId('草木小传'), groupType: 'interest', comeFrom: 'find'};
    expect(open).toHaveBeenLastCalledWith('GROUP_DETAIL_VIEW', column);
    science.unmount();

    const teachers = await head({groupId: TEACHERS, isTeacherPlate: true});
    backend.control.answer({func: HOT, error: refused, times: 1});
    await teachers.refresh();
    expect(screen.getByText('岑夕照')).toBeTruthy();
    fireEvent.press(screen.getByText('查看更多'));
    expect(open).toHaveBeenLastCalledWith('PLATE_RECOMMEND_TEACHER', {groupId: TEACHERS});
  });
});

test('the list of a plate’s teachers requests a failed page again', async () => {
  backend.control.answer({func: HOT, error: refused, times: 1});
  await show(<RecommendTeacherScene groupId={TEACHERS} />);
  fireEvent.press(screen.getByText('点击重新加载'));
  await settle();
  const list = () => screen.UNSAFE_getByType(RefreshListView).props;
  const goOn = async () => {
    act(() => void list().loadMoreDatas());
    await settle();
  };
  expect(list().data).toHaveLength(10);
  backend.control.answer({func: HOT, error: refused, times: 1});
  await goOn();
  expect(list()).toMatchObject({hasMoreDatas: true, data: {length: 10}});
  await goOn();
  expect(list()).toMatchObject({hasMoreDatas: false, data: {length: 12}});
  expect(pagesAsked()).toEqual([0, 0, 1, 1]);
});

test('a ranking that fails to load offers a reload, and a failed refresh keeps its rows', async () => {
  const column = {id: groupId('海边来信'), subType: 'interest'} as GroupInfo;
  const tab = createRef<GroupRankTabHandle>();
  const AUTHORS = 'wexaFetchGroupPublishUserList';
  backend.control.answer({func: AUTHORS, error: refused, times: 1});
  await show(<GroupRankTab site={column} groupId={column.id!} publishNumber getRef={tab} />);
  expect(screen.getByText('网络错误')).toBeTruthy();
  fireEvent.press(screen.getByText('点击重新加载'));
  await settle();
  expect(screen.getByText('陆听潮')).toBeTruthy();

  backend.control.answer({func: AUTHORS, error: refused, times: 1});
  await act(async () => void (await tab.current!.refreshDatas()));
  expect(screen.getByText('陆听潮')).toBeTruthy();
  expect(screen.queryByText('网络错误')).toBeNull();

  expect(screen.queryByText('暂时没内容')).toBeNull();
  // the weekly rankings are empty, as at the beginning of a week
  backend.control.answer({func: 'wexaFetchRankDatas', answer: {datas: [], totalCnt: 0}});
  await act(async () => void (await tab.current!.refreshDatas()));
  expect(screen.getAllByText('暂时没内容')).toHaveLength(2);
});
