import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {createRef} from 'react';
import {Provider} from 'react-redux';
import {openActionSheet} from '@/app/components/menus/actionSheet';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {open} from '@/app/router';
import {setStore} from '@/app/services/currentStore';
import {isClassSiteWorkShowed} from '@/app/services/guide/guideSelectors';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {join} from '@/backend/groups/members';
import {idOf} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {groupId} from '@/backend/situations/groups';
import {holdBack, settle, testBackend} from '@/backend/testBackend';
import {GroupContainer, type GroupGiven} from '@/packages/content/containers/GroupContainer';
import {loginWithSessionToken} from '@/packages/user/actions/session';
import {callsOf} from '@/packages/user/actions/testing';
import {fetchUserInfo, fetchUserPermissions} from '@/packages/user/actions/users';
import {injectedActions, injectedProps} from '../groupPage';
import {GroupOperationBar, type GroupOperationBarHandle} from './GroupOperationBar';
import {mayContribute} from './GroupOperations';

jest.mock('@/app/components/overlays/DialogManager');
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/components/menus/actionSheet', () => ({openActionSheet: jest.fn()}));
jest.mock('@/app/router', () => ({open: jest.fn(), currentScene: jest.fn()}));

const COLUMN = groupId('海边来信');
const CLASS = groupId('初中2班', '纸鹤中学');

let backend: Backend;
let store: ReturnType<typeof createAppStore>;
let page: GroupGiven;
const bar = createRef<GroupOperationBarHandle>();

const Page = (props: any) => {
  page = props;
  return <GroupOperationBar {...props} group={props.site} ref={bar} />;
};

/** As the page of a group shows it, once the group has come. */
async function show(nickname: string | undefined, group: string, change?: object) {
  backend = await testBackend();
  if (change) backend.control.setObjects('Group', [{objectId: group, ...change}]);
  store = createAppStore();
  setStore(store);
  if (nickname) {
    const userId = idOf(nickname);
    await store.dispatch(loginWithSessionToken({token: openSession(backend.db, userId)}));
    await store.dispatch(fetchUserInfo({userId}));
    await store.dispatch(fetchUserPermissions({userId}));
  }
  const groupType = backend.db.need('Group', group).subType;
  const shown = render(
    <Provider store={store as any}>
      <GroupContainer
        component={Page}
        groupId={group}
        groupType={groupType}
        injectedProps={injectedProps}
        injectedActions={injectedActions}
      />
    </Provider>,
  );
  await act(async () => void (await page.fetchGroupDetail({groupId: group})));
  await settle();
  return shown;
}

const press = async (text: string | RegExp) => {
  fireEvent.press(screen.getByText(text));
  await settle();
};

/** Chooses from the sheet that was opened last. */
async function choose(text: string, times = 1) {
  const [texts, clicks = []] = jest.mocked(openActionSheet).mock.lastCall!;
  act(() => {
    for (let time = 0; time < times; time += 1) clicks[texts.indexOf(text)]?.();
  });
  await settle();
}

const told = () => jest.mocked(showToast).mock.calls.map(([toast]) => [toast?.text, toast?.type]);

beforeEach(() => {
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockImplementation();
});

test('a visitor is asked to sign in, whatever he wants of a column or a class', async () => {
  await show(undefined, COLUMN);
  await press(/^关注 \| \d+$/);
  await press('投稿');
  await show(undefined, CLASS);
  await press('申请加入');
  expect(jest.mocked(open).mock.calls).toEqual([['LOGIN_VIEW'], ['LOGIN_VIEW'], ['LOGIN_VIEW']]);
  await press('提交作业');
  expect(told()).toEqual([['需要加入班级才可以交作业哟！', undefined]]);
});

test('following tells of the points it earned, and of nothing when it fails', async () => {
  await show('白鹭洲', COLUMN);
  backend.control.answer({func: 'wexaFollowGroup', error: {code: 403, message: '不行'}, times: 1});
  await press(/^关注 \| \d+$/);
  expect(told()).toEqual([]);
  backend.control.answer({func: 'wexaFollowGroup', answer: {point: 5}, times: 1});
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now());
  await press(/^关注 \| \d+$/);
  // the second of two quick taps
  await press(/^已关注 \| \d+$/);
  expect(callsOf(backend, 'wexaUnfollowGroup')).toEqual([]);
  clock.mockRestore();
  await settle(400);
  await press(/^已关注 \| \d+$/);
  expect(told()).toEqual([
    ['关注成功！积分+5', 'success'],
    ['取消关注成功', 'success'],
  ]);
});

test('an editor can’t leave his column by the follow button', async () => {
  await show('陆听潮', COLUMN);
  await press(/^已关注 \| \d+$/);
  expect(told()).toEqual([['你是该专栏的编辑喔！', undefined]]);
  expect(callsOf(backend, 'wexaUnfollowGroup')).toEqual([]);
});

describe('contributing', () => {
  const ofPlate = {status: 'recognized', columnType: 'plateRelative'};
  test.each([
    ['anybody, in a recognized column', {status: 'recognized'}, {}, true],
    ['nobody, in one that isn’t', {status: 'unrecognized'}, {userEditRole: 'Level3'}, false],
    ['its managers all the same', {status: 'unrecognized'}, {isGroupAdmin: true}, true],
    ['editors, in the column of a plate', ofPlate, {userEditRole: 'Level1'}, true],
    ['no others there', ofPlate, {userEditRole: 'Level0'}, false],
    ['not without any role', ofPlate, {}, false],
    ['its managers there too', ofPlate, {isGroupAdmin: true}, true],
  ])('is for %s', (_, group, viewer, isAllowed) => {
    expect(mayContribute({group, ...viewer} as Parameters<typeof mayContribute>[0])).toBe(isAllowed);
  });

  test('is refused in words', async () => {
    await show('白鹭洲', COLUMN, {status: 'unrecognized'});
    await press('投稿');
    expect(told()).toEqual([['该专栏不支持投稿', undefined]]);
    expect(openActionSheet).not.toHaveBeenCalled();
  });

  test('an article is chosen, or written for the column', async () => {
    await show('林小满', COLUMN);
    await press('投稿');
    await choose('选择作品');
    const page = expect.objectContaining({title: '投稿到专栏', groupId: COLUMN, activeUserId: idOf('林小满')});
    expect(open).toHaveBeenLastCalledWith('GROUP_CONTRIBUTE_VIEW', page);
    await choose('发布文章');
    const ctrbTags = [`interest_${COLUMN}_1_海边来信`];
    expect(open).toHaveBeenLastCalledWith('PUBLISH_ARTICLE', {ctrbTags, category: 'originalFeed'});
  });

  test('who has no school yet tells it first', async () => {
    await show('新来的同学', COLUMN);
    await press('投稿');
    await choose('发布文章');
    expect(showGuidance).toHaveBeenCalledWith(expect.objectContaining({nextText: '完善资料'}));
    expect(open).not.toHaveBeenCalled();
    // a class takes him in while the page is open
    join(backend.db, backend.db.need('Group', CLASS), [idOf('新来的同学')]);
    await choose('发布文章');
    expect(showGuidance).toHaveBeenCalledTimes(1);
    expect(open).toHaveBeenCalledWith('PUBLISH_ARTICLE', expect.anything());
  });
});

describe('a class', () => {
  const OTHERS = groupId('高中5班', '潮声中学');

  test('a request to join goes out once, and an answer asked for before it doesn’t undo it', async () => {
    await show('林小满', OTHERS);
    await press('申请加入');
    const arrive = holdBack(backend, {func: 'wexaFetchApplyStatus', answer: ''});
    act(() => void bar.current!.refreshDatas());
    await choose('申请加入', 2);
    await arrive();
    expect(callsOf(backend, 'wexaSubmitApply')).toHaveLength(1);
    expect(told()).toEqual([['申请成功，请耐心等待审核', 'success']]);
    screen.getByText('已申请');
    backend.control.answer({func: 'wexaFetchApplyStatus', error: {code: 1, message: 'refused'}, times: 1});
    await act(() => bar.current!.refreshDatas());
    screen.getByText('已申请');
    backend.control.setObjects(
      'StatusMetadata',
      backend.control
        .objects('StatusMetadata')
        .filter(({applyStatus}) => applyStatus === 'approving')
        .map(({objectId}) => ({objectId, applyStatus: 'rejected'})),
    );
    await act(() => bar.current!.refreshDatas());
    screen.getByText('申请加入');
  });

  test.each([
    ['a reason counts as made', {answer: {code: 1, msg: '已经申请过了'}}, ['已经申请过了', 'success'], '已申请'],
    ['an error doesn’t', {error: {code: 403, message: '不行'}}, ['申请失败', undefined], '申请加入'],
  ])('a request turned down with %s', async (_, planned, toast, label) => {
    await show('林小满', OTHERS);
    await press('申请加入');
    backend.control.answer({func: 'wexaSubmitApply', ...planned, times: 1});
    await choose('申请加入');
    expect(told()).toEqual([toast]);
    screen.getByText(label);
  });

  test('its members learn once where their homework is', async () => {
    const shown = await show('林小满', CLASS);
    expect(screen.queryByText('申请加入')).toBeNull();
    screen.getByText('你交的作业在这里哟');
    await press('我的作业');
    expect(open).toHaveBeenLastCalledWith('MY_CLASS_HOMEWORK_VIEW', expect.objectContaining({groupId: CLASS}));
    expect(screen.queryByText('你交的作业在这里哟')).toBeNull();
    expect(isClassSiteWorkShowed(store.getState())).toBe(true);
    shown.unmount();
  });

  test('who looks after it has its management, and no hint', async () => {
    await show('沈砚秋', CLASS);
    expect(screen.queryByText('你交的作业在这里哟')).toBeNull();
    await press('作业批阅');
    await press('作业布置');
    await press('成员管理');
    const opened = jest.mocked(open).mock.calls.map(([key]) => key);
    expect(opened).toEqual(['CLASS_WORK_REVIEW_VIEW', 'ASSIGNMENT_VIEW', 'CLASS_MEMBERS']);
    expect(open).toHaveBeenLastCalledWith('CLASS_MEMBERS', {groupId: CLASS});
  });
});
