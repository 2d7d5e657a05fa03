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
import {addMembers} from '@/backend/groups/members';
import {idFromName} from '@/backend/ids';
import {openSession} from '@/backend/people/sessions';
import {groupId} from '@/backend/seeds/groups';
import {asDoubleTap, createTestBackend, delayResponse, settle} from '@/backend/testBackend.fixture';
import {failNextCall} from '@/packages/content/actions/networkTrouble.fixture';
import {GroupContainer, type GroupProvidedProps} from '@/packages/content/containers/GroupContainer';
import {loginWithSessionToken} from '@/packages/user/actions/session';
import {callsOf} from '@/packages/user/actions/startUserStore.fixture';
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
let page: GroupProvidedProps;
const bar = createRef<GroupOperationBarHandle>();

const Page = (props: any) => {
  page = props;
  return <GroupOperationBar {...props} group={props.site} ref={bar} />;
};

/** Renders the bar like a group's page does, with the group loaded. */
async function show(nickname: string | undefined, group: string, change?: object) {
  backend = await createTestBackend();
  if (change) backend.control.setObjects('Group', [{objectId: group, ...change}]);
  store = createAppStore();
  setStore(store);
  if (nickname) {
    const userId = idFromName(nickname);
    await store.dispatch(loginWithSessionToken({token: openSession(backend.db, userId)}));
    await store.dispatch(fetchUserInfo({userId}));
    await store.dispatch(fetchUserPermissions({userId}));
  }
  const groupType = backend.db.getOrThrow('Group', group).subType;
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

/** Taps a choice of the last opened action sheet. */
async function choose(text: string, times = 1) {
  const [texts, clicks = []] = jest.mocked(openActionSheet).mock.lastCall!;
  act(() => {
    for (let time = 0; time < times; time += 1) clicks[texts.indexOf(text)]?.();
  });
  await settle();
}

const shownToasts = () => jest.mocked(showToast).mock.calls.map(([toast]) => [toast?.text, toast?.type]);

beforeEach(() => {
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockImplementation();
});

test('a visitor who follows, contributes or joins is asked to sign in', async () => {
  await show(undefined, COLUMN);
  await press(/^关注 \| \d+$/);
  await press('投稿');
  await show(undefined, CLASS);
  await press('申请加入');
  expect(jest.mocked(open).mock.calls).toEqual([['LOGIN_VIEW'], ['LOGIN_VIEW'], ['LOGIN_VIEW']]);
  await press('提交作业');
  expect(shownToasts()).toEqual([['需要加入班级才可以交作业哟！', undefined]]);
});

test('following a column shows the earned points, and no toast when it fails', async () => {
  await show('白鹭洲', COLUMN);
  backend.control.answer({func: 'wexaFollowGroup', error: {code: 403, message: '不行'}, times: 1});
  await press(/^关注 \| \d+$/);
  expect(shownToasts()).toEqual([]);
  backend.control.answer({func: 'wexaFollowGroup', answer: {point: 5}, times: 1});
  await asDoubleTap(async () => {
    await press(/^关注 \| \d+$/);
    await press(/^已关注 \| \d+$/);
  });
  expect(callsOf(backend, 'wexaUnfollowGroup')).toEqual([]);
  await press(/^已关注 \| \d+$/);
  expect(shownToasts()).toEqual([
    ['关注成功！积分+5', 'success'],
    ['取消关注成功', 'success'],
  ]);
});

test('an editor can’t unfollow his own column', async () => {
  await show('陆听潮', COLUMN);
  await press(/^已关注 \| \d+$/);
  expect(shownToasts()).toEqual([['你是该专栏的编辑喔！', undefined]]);
  expect(callsOf(backend, 'wexaUnfollowGroup')).toEqual([]);
});

describe('contributing', () => {
  const ofPlate = {status: 'recognized', columnType: 'plateRelative'};
  test.each([
    ['open to everybody in a recognized column', {status: 'recognized'}, {}, true],
    ['closed to platform editors if unrecognized', {status: 'unrecognized'}, {userEditRole: 'Level3'}, false],
    ['open to the admins of an unrecognized column', {status: 'unrecognized'}, {isGroupAdmin: true}, true],
    ['open to platform editors in the column of a plate', ofPlate, {userEditRole: 'Level1'}, true],
    ['closed to users with the lowest role in the column of a plate', ofPlate, {userEditRole: 'Level0'}, false],
    ['closed to users without a role in the column of a plate', ofPlate, {}, false],
    ['open to the admins of a plate’s column', ofPlate, {isGroupAdmin: true}, true],
  ])('is %s', (_, group, viewer, isAllowed) => {
    expect(mayContribute({group, ...viewer} as Parameters<typeof mayContribute>[0])).toBe(isAllowed);
  });

  test('shows a toast if it is not allowed', async () => {
    await show('白鹭洲', COLUMN, {status: 'unrecognized'});
    await press('投稿');
    expect(shownToasts()).toEqual([['该专栏不支持投稿', undefined]]);
    expect(openActionSheet).not.toHaveBeenCalled();
  });

  test('offers to choose an article or write one for the column', async () => {
    await show('林小满', COLUMN);
    await press('投稿');
    await choose('选择作品');
    const page = expect.objectContaining({title: '投稿到专栏', groupId: COLUMN, activeUserId: idFromName('林小满')});
    expect(open).toHaveBeenLastCalledWith('GROUP_CONTRIBUTE_VIEW', page);
    await choose('发布文章');
    const ctrbTags = [`interest_${COLUMN}_1_海边来信`];
    expect(open).toHaveBeenLastCalledWith('PUBLISH_ARTICLE', {ctrbTags, category: 'originalFeed'});
  });

  test('asks users who have no school to enter one before they write', async () => {
    await show('新来的同学', COLUMN);
    await press('投稿');
    await choose('发布文章');
    expect(showGuidance).toHaveBeenCalledWith(expect.objectContaining({nextText: '完善资料'}));
    expect(open).not.toHaveBeenCalled();
    // a class accepts the user while the page is open, which also enters its school in his profile
    addMembers(backend.db, backend.db.getOrThrow('Group', CLASS), [idFromName('新来的同学')]);
    await choose('发布文章');
    expect(showGuidance).toHaveBeenCalledTimes(1);
    expect(open).toHaveBeenCalledWith('PUBLISH_ARTICLE', expect.anything());
  });
});

describe('a class', () => {
  const OTHERS = groupId('高中5班', '潮声中学');

  test('gets one request from a double tap, which an older status response does not undo', async () => {
    await show('林小满', OTHERS);
    await press('申请加入');
    const arrive = delayResponse(backend, {func: 'wexaFetchApplyStatus', answer: ''});
    act(() => void bar.current!.refreshDatas());
    await choose('申请加入', 2);
    await arrive();
    expect(callsOf(backend, 'wexaSubmitApply')).toHaveLength(1);
    expect(shownToasts()).toEqual([['申请成功，请耐心等待审核', 'success']]);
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
    ['a refused one counts as made', {answer: {code: 1, msg: '已经申请过了'}}, ['已经申请过了', 'success'], '已申请'],
    ['a failed one can be repeated', {error: {code: 403, message: '不行'}}, ['申请失败', undefined], '申请加入'],
  ])('gets requests to join: %s', async (_, planned, toast, label) => {
    await show('林小满', OTHERS);
    await press('申请加入');
    backend.control.answer({func: 'wexaSubmitApply', ...planned, times: 1});
    await choose('申请加入');
    expect(shownToasts()).toEqual([toast]);
    screen.getByText(label);
  });

  test('gets a request whose response is lost, and shows the user that it has arrived', async () => {
    await show('林小满', OTHERS);
    await press('申请加入');
    failNextCall(backend, 'wexaSubmitApply', 'not answered');
    await choose('申请加入');
    expect(shownToasts()).toEqual([['申请成功，请耐心等待审核', 'success']]);
    screen.getByText('已申请');
  });

  test('shows a request as soon as its status is known, and no button before', async () => {
    await show(undefined, OTHERS);
    const know = delayResponse(backend, {func: 'wexaFetchApplyStatus'});
    const token = openSession(backend.db, idFromName('林小满'));
    await act(async () => void (await store.dispatch(loginWithSessionToken({token}))));
    await settle();
    expect(screen.queryByText('申请加入')).toBeNull();
    await know();
    await press('申请加入');
    const arrive = delayResponse(backend, {func: 'wexaSubmitApply'});
    await choose('申请加入');
    backend.control.answer({func: 'wexaFetchApplyStatus', answer: 'approving', times: 1});
    await act(() => bar.current!.refreshDatas());
    screen.getByText('已申请');
    await arrive();
    screen.getByText('已申请');
  });

  test('shows its members once where their homework is', async () => {
    const shown = await show('林小满', CLASS);
    expect(screen.queryByText('申请加入')).toBeNull();
    screen.getByText('你交的作业在这里哟');
    await press('我的作业');
    expect(open).toHaveBeenLastCalledWith('MY_CLASS_HOMEWORK_VIEW', expect.objectContaining({groupId: CLASS}));
    expect(screen.queryByText('你交的作业在这里哟')).toBeNull();
    expect(isClassSiteWorkShowed(store.getState())).toBe(true);
    shown.unmount();
  });

  test('shows its admins the management buttons instead of the homework hint', async () => {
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
