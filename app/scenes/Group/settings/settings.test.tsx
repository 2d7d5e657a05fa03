import {act, fireEvent, render, screen} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {Provider} from 'react-redux';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {currentScene, getRoutes, open, pop, popIfShowing} from '@/app/router';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {groupId} from '@/backend/seeds/groups';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {fetchGroupDetail} from '@/packages/content/actions/groupActions';
import {failNextCall} from '@/packages/content/actions/networkTrouble.fixture';
import {loginWithPwd} from '@/packages/user/actions/session';
import ClassSiteEditNameView from './ClassSiteEditNameView';
import GroupIntroEdit from './GroupIntroEdit';
import GroupMemberScene from './GroupMemberScene';
import GroupSearchMemberScene from './GroupSearchMemberScene';
import GroupSettingScene from './GroupSettingScene';
import GroupTagEdit from './GroupTagEdit';

jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(),
  popIfShowing: jest.fn(() => true),
  getRoutes: jest.fn(() => []),
  currentScene: jest.fn(() => ({id: 's'})),
  setStatusBar: jest.fn(),
  useScene: () => ({id: 's', isShowing: () => true}),
}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/components/overlays/DialogManager', () => ({showDialog: jest.fn()}));

const COLUMN = groupId('批改本的边角');
const CLASS = groupId('初中2班', '纸鹤中学');
const press = async (text: string) => {
  fireEvent.press(screen.getByText(text));
  await settle();
};

let backend: Backend;
let store: any;

/** Loads the group `id`, if given, and renders the view. The signed-in teacher owns `COLUMN` and `CLASS`. */
async function show(view: ReactElement, id = '') {
  if (id) await act(() => store.dispatch(fetchGroupDetail({groupId: id, adminOnly: id === COLUMN})));
  render(<Provider store={store}>{view}</Provider>);
  await settle();
}

beforeEach(async () => {
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
  await store.dispatch(loginWithPwd({username: '13800000002', password: PASSWORD}));
});

test.each([
  ['初中', '1608', {name: '初1608', classNo: '1608', grade: '初中'}],
  ['初中', '16a', '班级号只能为数字'],
  ['初中', '1', '班级号不能少于2位'],
  ['高中', '160812', '班级号不能超过5位'],
  [undefined, '一二三四五六七八九十', {name: '一二三四五六七八九十', classNo: '一二三四五六七八九十', grade: '其他'}],
  ['其他', 'Book Club ', {name: 'Book Club', classNo: 'Book Club', grade: '其他'}],
  ['其他', '一二三四五六七八九十一', '班级名称不能超过10位'],
  ['其他', ' ', '班级不能为空'],
])('a class with the stage %s and the typed name %s saves or shows %j', async (grade, typed, result) => {
  const updateGroup = jest.fn(async () => undefined);
  const groupObj = {id: 'c', grade, classNo: ''} as any;
  await show(<ClassSiteEditNameView groupObj={groupObj} updateGroup={updateGroup as any} />);
  fireEvent.changeText(screen.getByPlaceholderText(/^请输入(你的班号|班级名称)/), typed);
  await press('提交');
  if (typeof result === 'string') expect(showToast).toHaveBeenLastCalledWith({text: result});
  else expect(updateGroup).toHaveBeenCalledWith(expect.objectContaining({groupId: 'c', groupInfo: result}));
  expect(updateGroup).toHaveBeenCalledTimes(typeof result === 'string' ? 0 : 1);
});

test('a column gets at most seven tags, typed or tapped, and no empty ones', async () => {
  const updateGroup = jest.fn(async () => undefined);
  const recommendTags = [{name: '诗'}, {name: '小说'}];
  await show(<GroupTagEdit site={{id: 'c'} as any} recommendTags={recommendTags} updateGroup={updateGroup as any} />);
  const field = screen.getByPlaceholderText('选择或输入标签 以空格隔开');
  fireEvent.changeText(field, '一 二 三 四 五 六 七 八');
  expect(field.props.value).toBe('一 二 三 四 五 六 七');
  // iOS puts U+2006 between the syllables of an unfinished pinyin composition
  fireEvent.changeText(field, '一 xiao\u2006shuo');
  expect(field.props.value).toBe('一 xiao\u2006shuo');
  fireEvent.changeText(field, '一 二 三 四 五 六 七');
  await press('诗');
  expect(field.props.value).toBe('一 二 三 四 五 六 七');
  fireEvent.changeText(field, '一  小说 ');
  await press('诗');
  await press('小说');
  expect(field.props.value).toBe('一 诗');
  fireEvent.changeText(field, '一 诗 ');
  await press('提交');
  expect(updateGroup).toHaveBeenCalledWith(expect.objectContaining({groupInfo: {tags: ['一', '诗']}}));
});

test.each([
  ['recognized', '开启', [true, true], false],
  ['unrecognized', '关闭', [true, false], false],
  ['unallow', '关闭', [false, false], true],
])('a column with the status %s shows contributions as %s', async (status, said, canChange, hasTip) => {
  backend.control.setObjects('Group', [{objectId: COLUMN, status}]);
  await show(<GroupSettingScene groupId={COLUMN} />, COLUMN);
  expect(screen.getByText(said)).toBeTruthy();
  const opened = [];
  for (const row of ['是否允许投稿', '投稿审核时间']) {
    jest.mocked(open).mockClear();
    await press(row);
    opened.push(jest.mocked(open).mock.calls.length > 0);
  }
  expect(opened).toEqual(canChange);
  expect(screen.queryByText('WEXA课代表') !== null).toBe(hasTip);
});

test('a former editor sees the column’s settings but can’t change them', async () => {
  await store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD}));
  await show(<GroupSettingScene groupId={COLUMN} isGroupAdmin />, COLUMN);
  for (const row of ['专栏封面', '专栏名', '专栏简介']) await press(row);
  expect(open).not.toHaveBeenCalled();
});

test('the description form starts with the newest text from the backend', async () => {
  await show(<GroupSettingScene groupId={COLUMN} siteType="interest" />, COLUMN);
  backend.db.update('Group', COLUMN, {desc: '另一位编辑重新写过的介绍'});
  await press('专栏简介');
  const [scene, form] = jest.mocked(open).mock.lastCall as any;
  expect(scene).toBe('GROUP_EDIT_INTRO_VIEW');
  await show(<GroupIntroEdit {...form} />);
  expect(screen.getByDisplayValue('另一位编辑重新写过的介绍')).toBeTruthy();
});

test('the settings of a deleted group close with a toast', async () => {
  await show(<GroupSettingScene groupId="nowhere" />);
  expect(popIfShowing).toHaveBeenCalledTimes(1);
  expect(showToast).toHaveBeenLastCalledWith({text: '该内容已不存在'});
});

test.each([
  ['closes the column’s page if the user has returned to it', 'GROUP_DETAIL_VIEW', 1],
  ['closes nothing while a sheet covers the column’s page', 'ACTION_SHEET', 0],
])('deleting a column %s', async (_, key, closed) => {
  const page = {routeName: 'GROUP_DETAIL_VIEW', key: 'p'};
  await show(<GroupSettingScene groupId={COLUMN} />, COLUMN);
  jest.mocked(getRoutes).mockReturnValueOnce([page, {routeName: 'GROUP_SETTING_VIEW', key: 's'}]);
  await press('删除该专栏');
  jest.mocked(getRoutes).mockReturnValueOnce([page]);
  jest.mocked(popIfShowing).mockReturnValueOnce(false);
  jest.mocked(currentScene).mockReturnValueOnce({key, id: 'p'});
  await act(async () => jest.mocked(showDialog).mock.lastCall?.[0]?.onConfirm?.());
  await settle();
  expect(showToast).toHaveBeenLastCalledWith({text: '已删除成功', type: 'success'});
  expect(pop).toHaveBeenCalledTimes(closed);
});

test('an ordinary member of a class can only change his own name and leave', async () => {
  await store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD}));
  await show(<GroupSettingScene groupId={CLASS} isGroupAdmin />, CLASS);
  expect(screen.getByText('退出该班级')).toBeTruthy();
  expect(screen.getByText('林小满')).toBeTruthy();
  for (const row of ['班级名', '学校', '成员管理', '通知管理']) expect(screen.queryByText(row)).toBeNull();
});

test('leaving a class shows a network error if there is no response, and can be repeated', async () => {
  await store.dispatch(loginWithPwd({username: '13800000001', password: PASSWORD}));
  await show(<GroupSettingScene groupId={CLASS} />, CLASS);
  for (const toast of [{text: '网络错误'}, {text: '已退出该班级', type: 'success'}]) {
    if (toast.text === '网络错误') failNextCall(backend, 'wexaRemoveGroupMembers_2', 'not answered');
    await press('退出该班级');
    await act(async () => jest.mocked(showDialog).mock.lastCall?.[0]?.onConfirm?.());
    await settle();
    expect(showToast).toHaveBeenLastCalledWith(toast);
  }
});

test('a former editor can be added as an editor again', async () => {
  const user = idFromName('许多多');
  const part = {group: COLUMN, user, isOwner: false, isAdmin: false, isEditor: false};
  backend.control.setObjects('GroupMember', [part]);
  await show(<GroupSearchMemberScene groupId={COLUMN} groupType="interest" />, COLUMN);
  fireEvent.changeText(screen.getByPlaceholderText(/加入专栏$/), '许多多');
  await press('搜索');
  await press('添加');
  expect(screen.getByText('已添加')).toBeTruthy();
  const membership = backend.control.objects('GroupMember').find(row => row.user === user && row.group === COLUMN);
  expect(membership).toMatchObject({isAdmin: true});
});

test('suggested classmates that fail to load can be reloaded, and a failed page is requested again', async () => {
  const func = 'wexaFetchRecommendUserForClassSite';
  const error = {code: 1, message: 'no'};
  backend.control.answer({func, error, times: 1});
  await show(<GroupSearchMemberScene groupId={CLASS} groupType="classSite" />, CLASS);
  await press('点击重新加载');
  expect(screen.getAllByText('邀请').length).toBeGreaterThan(5);
  const pages = () => backend.control.calls().flatMap(call => (call.func === func ? [(call.params as any).page] : []));
  backend.control.answer({func, error, times: 1});
  const list = screen.UNSAFE_getByType(require('@/app/components/lists/RefreshListView').RefreshListView);
  await act(async () => list.props.loadMoreDatas());
  await settle();
  await act(async () => list.props.loadMoreDatas());
  await settle();
  expect(pages()).toEqual([undefined, undefined, 1, 1]);
});

test('a member list that fails to load offers a reload instead of looking empty', async () => {
  backend.control.answer({func: 'wexaGetGroupMembers', error: {code: 1, message: 'no'}, times: 1});
  await show(<GroupMemberScene groupId={CLASS} groupType="classSite" />);
  await press('点击重新加载');
  expect(screen.getByText('唐果')).toBeTruthy();
});
