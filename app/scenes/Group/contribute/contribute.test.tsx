import {act, fireEvent, render, screen} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import {FlatList} from 'react-native';
import {Provider} from 'react-redux';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {open, popIfShowing} from '@/app/router';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {feedId, publish} from '@/backend/seeds/articles';
import {groupId} from '@/backend/seeds/groups';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {runCloudFunc} from '@/packages/common/cloud/run';
import {fetchFeedContentSimple} from '@/packages/content/actions/feedReading';
import {fetchGroupDetail} from '@/packages/content/actions/groupActions';
import {loginWithSessionToken} from '@/packages/user/actions/session';
import {callsOf} from '@/packages/user/actions/startUserStore.fixture';
import {fetchUserInfo, fetchUserPermissions} from '@/packages/user/actions/users';
import GroupContributeView from './GroupContributeView';
import GroupSearchContributeView from './GroupSearchContributeView';

const mockScene = {key: 'PAGE', id: 's1', isShowing: () => true};
jest.mock('@/app/components/overlays/DialogManager', () => ({showGuidance: jest.fn()}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(),
  popIfShowing: jest.fn(() => true),
  currentScene: jest.fn(),
  setStatusBar: jest.fn(),
  useScene: () => mockScene,
}));

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

async function enter(nickname: string) {
  backend = await createTestBackend();
  store = createAppStore();
  const userId = idFromName(nickname);
  await store.dispatch(loginWithSessionToken({token: openSession(backend.db, userId)}));
  await store.dispatch(fetchUserInfo({userId}));
  await store.dispatch(fetchUserPermissions({userId}));
}

async function show<P extends object>(Scene: ComponentType<P>, props: NoInfer<P>) {
  const shown = render(
    <Provider store={store as any}>
      <Scene {...props} />
    </Provider>,
  );
  await settle();
  return shown;
}

const to = (name: string, groupType: string, campus?: string, nickname = '林小满') => {
  const id = groupId(name, campus);
  return {groupId: id, groupType, site: {id, subType: groupType}, activeUserId: idFromName(nickname)};
};

const shownToasts = () => jest.mocked(showToast).mock.calls.map(([toast]) => [toast?.text, toast?.type]);
/** The number of requests during the setup, which `asked` skips. */
let seen = 0;
const asked = () =>
  callsOf(backend, 'wexaSearchUserFeedsForContribution')
    .slice(seen)
    .map(({params}: any) => [params.searchKey, params.page, params.pagingMode]);
const shownIds = (): string[] => screen.UNSAFE_getByType(FlatList).props.data.map(({feed}: any) => feed.id);
const reachEnd = async () => {
  fireEvent(screen.UNSAFE_getByType(FlatList), 'endReached');
  await settle();
};

const COLUMN = to('海边来信', 'interest');
const PLATE = to('成长习作', 'plate');
const ACTIVITY = {...to('寄给春天的一封信', 'activity'), showAlertType: 'activitySite'};

beforeEach(async () => {
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockImplementation();
  await enter('林小满');
});

describe('an article is contributed', () => {
  const PLACED = 'wexaWrapContributeIntoGroups';
  const APPLIED = 'wexaSubmitApply';
  test.each([
    ['to a column', COLUMN, APPLIED, '投稿申请成功，请耐心等待审核'],
    ['to a plate', PLATE, APPLIED, '投稿成功,待版主审核'],
    ['to a plate without review', {...PLATE, autoContributionPlateIds: [PLATE.groupId]}, PLACED, '投稿成功'],
    ['to the user’s class', to('高中2班', 'classSite', '纸鹤中学', '阮知夏'), PLACED, '同步成功'],
    ['to an activity, from a page without `showAlertType`', to('寄给春天的一封信', 'activity'), PLACED, '投稿成功'],
    ['to the user’s own column', to('抽屉里的小诗', 'interest'), PLACED, '投稿成功'],
  ])('%s', async (_, target, func, text) => {
    if (target.groupType === 'classSite') await enter('阮知夏');
    await store.dispatch(fetchGroupDetail({groupId: target.groupId}));
    await show(GroupContributeView, target);
    const label = target.groupType === 'classSite' ? '同步' : '投稿';
    const before = screen.queryAllByText(`已${label}`).length;
    const [button] = screen.getAllByText(label);
    fireEvent.press(button);
    fireEvent.press(button);
    await settle();
    expect([PLACED, APPLIED].flatMap(name => callsOf(backend, name).map(() => name))).toEqual([func]);
    expect(shownToasts()).toEqual([[text, 'success']]);
    expect(screen.getAllByText(`已${label}`)).toHaveLength(before + 1);
  });

  test('to a class as a notice, which its teacher has to accept', async () => {
    const target = to('初中2班', 'classSite', '纸鹤中学');
    const notice = feedId('外婆的秤');
    backend.db.removeAll('Status', {content: notice});
    await store.dispatch(fetchGroupDetail({groupId: target.groupId}));
    await show(GroupContributeView, target);
    // an editor turns the article into a notice while the list is open
    backend.control.setObjects('Feed', [{objectId: notice, category: 'noticeFeed'}]);
    await act(() => store.dispatch(fetchFeedContentSimple({feedId: notice})));
    fireEvent.press(screen.getByText('同步'));
    await settle();
    expect(callsOf(backend, PLACED)).toEqual([]);
    expect(shownToasts()).toEqual([['同步申请成功，请耐心等待审核', 'success']]);
    screen.getByText('审核中');
    expect(backend.db.count('Status', {content: notice, group: target.groupId, type: 'applyContribute'})).toBe(1);
  });

  test('to an activity, whose page then explains the next steps', async () => {
    await show(GroupContributeView, ACTIVITY);
    fireEvent.press(screen.getAllByText('投稿')[0]);
    await settle();
    expect(popIfShowing).toHaveBeenCalledWith('s1');
    expect(showGuidance).toHaveBeenCalledWith(expect.objectContaining({guidanceType: 'showActivity'}));
  });
});

test.each([
  ['the backend’s own text for code 10901', {code: 10901, message: '今天投得够多了'}, '今天投得够多了'],
  ['a general text for other errors', {code: 403, message: 'forbidden'}, '投稿失败'],
  ['a network error if there is no response', {code: -1, message: 'offline'}, '网络错误'],
])('a failed contribution shows %s', async (_, error, text) => {
  for (const [target, func] of [
    [COLUMN, 'wexaSubmitApply'],
    [ACTIVITY, 'wexaWrapContributeIntoGroups'],
  ] as const) {
    backend.control.answer({func, error, times: 1});
    const page = await show(GroupContributeView, target);
    const before = screen.queryAllByText('已投稿').length;
    fireEvent.press(screen.getAllByText('投稿')[0]);
    await settle();
    expect(shownToasts().at(-1)).toEqual([text, undefined]);
    expect(screen.queryAllByText('已投稿')).toHaveLength(before);
    page.unmount();
  }
  expect(popIfShowing).not.toHaveBeenCalled();
});

test('the announcement of an activity can go to a plate, but not to a column', async () => {
  backend.control.setObjects('Feed', [{objectId: feedId('给妹妹的说明书'), category: 'activityFeed'}]);
  const page = await show(GroupContributeView, COLUMN);
  fireEvent.press(screen.getAllByText('投稿')[0]);
  await settle();
  expect(shownToasts()).toEqual([['文章类型不符合投稿要求', undefined]]);
  expect(callsOf(backend, 'wexaSubmitApply')).toEqual([]);
  page.unmount();
  await show(GroupContributeView, PLATE);
  fireEvent.press(screen.getAllByText('投稿')[0]);
  await settle();
  expect(shownToasts().at(-1)).toEqual(['投稿成功,待版主审核', 'success']);
});

describe('a list of more than one page', () => {
  const own = {...COLUMN, activeUserId: idFromName('沈砚秋')};
  let all: string[];
  beforeEach(async () => {
    await enter('沈砚秋');
    for (let days = 1; days < 10; days++) {
      publish(backend.db, {title: `第${days}夜`, by: '沈砚秋', text: '灯还亮着。', tags: []}, undefined, days);
    }
    const whole = {
      userId: own.activeUserId,
      groupId: own.groupId,
      feedType: 'article',
      searchKey: '',
      page: 0,
    } as const;
    const {datas} = await runCloudFunc('wexaSearchUserFeedsForContribution', {...whole, pageSize: 100});
    all = datas.map(({feed}) => feed.objectId);
    seen = callsOf(backend, 'wexaSearchUserFeedsForContribution').length;
    expect(all.length).toBeGreaterThan(10);
  });

  test('offers to reload a failed page', async () => {
    const func = 'wexaSearchUserFeedsForContribution';
    backend.control.answer({func, error: {code: 1, message: '不行'}, times: 1});
    await show(GroupContributeView, own);
    fireEvent.press(screen.getByText('点击重新加载'));
    await settle();
    expect(shownIds()).toEqual(all.slice(0, 10));
    backend.control.answer({func, error: {code: 1, message: '不行'}, times: 1});
    await reachEnd();
    expect(shownIds()).toEqual(all.slice(0, 10));
    fireEvent.press(screen.getByText('点击重新加载'));
    await settle();
    expect(shownIds()).toEqual(all);
    expect(asked().map(([, page]) => page)).toEqual([0, 0, 1, 1]);
  });

  test('reloads when the search page closes', async () => {
    await show(GroupContributeView, own);
    await reachEnd();
    fireEvent.press(screen.getByText('在我的公开文章中搜索'));
    const [key, props] = jest.mocked(open).mock.lastCall as [string, any];
    expect([key, props.destination, props.feedOwner.userId]).toEqual([
      'GROUP_SEARCH_CONTRIBUTE_VIEW',
      {groupId: COLUMN.groupId},
      own.activeUserId,
    ]);
    await reachEnd();
    await act(async () => props.onLeave());
    await settle();
    expect(asked()).toEqual([
      ['', 0, 'pageLoad'],
      ['', 1, 'pullLoad'],
      ['', 0, 'pageLoad'],
    ]);
    await reachEnd();
    expect(shownIds()).toEqual(all);
  });

  test('filters the loaded articles while the user types, and requests others when he submits the search', async () => {
    const onLeave = jest.fn();
    const {title} = backend.db.getOrThrow('Feed', all.at(-1)!);
    const page = await show(GroupSearchContributeView, {...own, onLeave});
    const input = screen.getByPlaceholderText('在我的公开文章中搜索');
    fireEvent.changeText(input, title);
    await settle();
    screen.getByText('在上方输入关键词开始搜索');
    expect(asked()).toHaveLength(1);
    fireEvent(input, 'submitEditing');
    await settle();
    screen.getByText(title);
    fireEvent.changeText(input, '');
    await settle();
    expect(asked()).toEqual([
      ['', 0, 'pageLoad'],
      [title, 0, 'pullLoad'],
    ]);
    expect(shownIds()).toHaveLength(11);
    fireEvent.changeText(input, '没有这样的字');
    fireEvent(input, 'submitEditing');
    await settle();
    screen.getByText('很遗憾没有找到哦');
    page.unmount();
    expect(onLeave).toHaveBeenCalledTimes(1);
  });
});

test('the homework search covers the articles of the tab that opened it', async () => {
  const {site, groupId: id} = to('初中2班', 'classSite', '纸鹤中学');
  const tab = {searchType: 'classSite', feedType: '私密文章', dataType: 'privacyFeed'} as const;
  await show(GroupSearchContributeView, {...tab, site, groupId: id, group: site});
  screen.getByPlaceholderText('在我的私密文章中搜索');
  expect(callsOf(backend, 'wexaSearchFeedsForHomeworkSubmit')).toEqual([
    expect.objectContaining({params: expect.objectContaining({dataType: 'privacyFeed', page: 0})}),
  ]);
});
