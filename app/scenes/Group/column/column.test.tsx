import {act, fireEvent, render, screen} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import {Provider} from 'react-redux';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {LINE_HEIGHT_SCALE} from '@/app/components/pageMetrics';
import {open} from '@/app/router';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {groupId} from '@/backend/seeds/groups';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {fetchGroupDetail, updateGroup} from '@/packages/content/actions/groupMaking';
import {GroupContainer} from '@/packages/content/containers/GroupContainer';
import {loginWithSessionToken} from '@/packages/user/actions/session';
import {fetchUserPermissions} from '@/packages/user/actions/users';
import {ColumnContributeBar} from './ColumnContributeBar';
import {ColumnHeaderView} from './ColumnHeaderView';
import {ColumnMemberPreview} from './ColumnMemberPreview';
import ColumnTagManager from './tags/ColumnTagManager';

const mockScene = {key: 'PAGE', id: 's1', isShowing: jest.fn(() => true)};
jest.mock('@/app/components/overlays/DialogManager');
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/components/menus/actionSheet', () => ({openActionSheetWith: jest.fn()}));
jest.mock('@/app/router', () => ({
  currentScene: () => mockScene,
  open: jest.fn(),
  pop: jest.fn(),
  popIfShowing: jest.fn(() => true),
  setStatusBar: jest.fn(),
  useScene: () => mockScene,
}));

let backend: Backend;
let store: ReturnType<typeof createAppStore>;

const press = async (text: string) => {
  fireEvent.press(screen.getByText(text));
  await settle();
};

beforeEach(async () => {
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
});

async function enter(nickname: string) {
  const userId = idFromName(nickname);
  await store.dispatch(loginWithSessionToken({token: openSession(backend.db, userId)}));
  await store.dispatch(fetchUserPermissions({userId}));
}

async function show(Block: ComponentType<any>, name: string, props: object = {}) {
  const id = groupId(name);
  await store.dispatch(fetchGroupDetail({groupId: id, adminOnly: true}));
  const own = {groupId: id, groupType: 'interest' as const, getMembDetailInfo: true, ...props};
  render(
    <Provider store={store as any}>
      <GroupContainer {...own} component={Block} />
    </Provider>,
  );
  await settle();
  return id;
}

describe('the contribute button', () => {
  test.each([
    ['海边来信', '', true],
    ['写作急诊室', '林小满', false],
    ['写作急诊室', '裴远山', true],
    ['写作急诊室', '站长老周', true],
    ['故事工坊周刊', '叶知微', false],
  ])('of the column %s is visible to "%s": %s', async (column, nickname, isThere) => {
    if (nickname) await enter(nickname);
    await show(ColumnContributeBar, column);
    expect(Boolean(screen.queryByText('投稿'))).toBe(isThere);
  });

  test('asks visitors to sign in and teachers for their school, then opens the editor for the column', async () => {
    await show(ColumnContributeBar, '海边来信');
    await press('投稿');
    expect(open).toHaveBeenLastCalledWith('LOGIN_VIEW');
    expect(openActionSheetWith).not.toHaveBeenCalled();
    screen.unmount();

    const {detail} = backend.db.getOrThrow('_User', idFromName('沈砚秋'));
    const {school} = backend.db.getOrThrow('UserDetail', detail);
    const write = async () => {
      await press('投稿');
      await act(async () => jest.mocked(openActionSheetWith).mock.lastCall![0][1][1]());
      await settle();
    };
    backend.db.update('UserDetail', detail, {school: undefined});
    await enter('沈砚秋');
    const id = await show(ColumnContributeBar, '海边来信');
    await write();
    expect(showGuidance).toHaveBeenCalledTimes(1);
    expect(open).not.toHaveBeenCalledWith('PUBLISH_ARTICLE', expect.anything());
    screen.unmount();

    backend.db.update('UserDetail', detail, {school});
    await enter('沈砚秋');
    await show(ColumnContributeBar, '海边来信');
    await write();
    const ctrbTags = [`interest_${id}_1_海边来信`];
    expect(open).toHaveBeenLastCalledWith('PUBLISH_ARTICLE', {category: 'originalFeed', ctrbTags});
  });
});

describe('the header', () => {
  const layText = (lines: number) => {
    const height = lines * 18 * LINE_HEIGHT_SCALE;
    fireEvent(screen.getByText('刚刚开张，还在等第一阵风。'), 'layout', {nativeEvent: {layout: {height}}});
  };

  test('can be expanded only if it hides something', async () => {
    backend.db.update('Group', groupId('给风起名字的人'), {tags: []});
    await show(ColumnHeaderView, '给风起名字的人');
    expect(screen.getByText(/编辑 1/)).toBeTruthy();
    layText(1);
    expect(screen.queryByText('展开')).toBeNull();
    layText(2);
    await press('展开');
    expect([screen.queryByText(/投稿审核/), screen.getByText('收起')]).toEqual([null, expect.anything()]);
  });

  test('opens a tapped tag once, in the library or as a list of articles, and only while the page is visible', async () => {
    const func = 'wexaFetchMatchedLibTags';
    await show(ColumnHeaderView, '海边来信');
    await press('展开');
    expect(screen.getByText('投稿审核: 1周内')).toBeTruthy();
    backend.control.answer({func, answer: {category: 'article', plate: '诗与书信'}, times: 1});
    fireEvent.press(screen.getByText('诗与书信'));
    await press('诗与书信');
    expect(backend.control.calls().filter(call => call.func === func)).toHaveLength(1);
    expect(jest.mocked(open).mock.calls).toEqual([
      ['SEARCH_LIBRARY', {categoryType: 'article', tagObject: {plate: '诗与书信'}}],
    ]);
    backend.control.answer({func, error: {code: 1, message: 'refused'}, times: 1});
    await press('诗与书信');
    expect(open).toHaveBeenLastCalledWith('FEED_TAGS_LIST', {tag: '诗与书信'});
    mockScene.isShowing.mockReturnValueOnce(false);
    await press('诗与书信');
    expect(open).toHaveBeenCalledTimes(2);
  });
});

test('of many members five show, and the owner can add more in the full list', async () => {
  await enter('阮知夏');
  await show(ColumnMemberPreview, '慢慢读完一本书');
  expect(screen.getAllByLabelText('头像')).toHaveLength(5);
  await press('24 名成员');
  const {listConfig} = jest.mocked(open).mock.lastCall![1] as any;
  expect(listConfig).toMatchObject({currentUserIsAdmin: true, activeUserId: idFromName('阮知夏')});
  listConfig.navConfig.rightClickEvent();
  expect(open).toHaveBeenLastCalledWith('GROUP_SEARCH_MEMBER', expect.objectContaining({groupType: 'interest'}));
});

test('removing a column from its plate: a failed save keeps the choice, and a double tap saves once', async () => {
  const column = groupId('海边来信');
  const stored = () => backend.db.getOrThrow('Group', column);
  const saves = () => backend.control.calls().filter(({func}) => func === 'wexaUpdateGroupInfos').length;
  await enter('陆听潮');
  const plate = {plateId: 'p1', plateName: '诗与书信', datas: [{datas: ['诗歌'], optionalRange: [0, 3]}]} as any;
  render(
    <Provider store={store as any}>
      <ColumnTagManager
        tags={[plate]}
        selectedPlateId="p1"
        selectedTags={['诗与书信']}
        groupId={column}
        updateGroup={params => store.dispatch(updateGroup(params))}
      />
    </Provider>,
  );
  expect(screen.getByText('诗歌')).toBeTruthy();
  await press('诗与书信');
  expect(screen.queryByText('诗歌')).toBeNull();
  backend.control.answer({func: 'wexaUpdateGroupInfos', error: {code: 1, message: 'refused'}, times: 1});
  await press('完成');
  expect(showToast).toHaveBeenLastCalledWith({text: '保存失败'});
  fireEvent.press(screen.getByText('完成'));
  await press('完成');
  expect(showToast).toHaveBeenLastCalledWith({text: '保存成功', type: 'success'});
  expect([stored().relativePlate, stored().tags, saves()]).toEqual(['-1', [], 2]);
});
