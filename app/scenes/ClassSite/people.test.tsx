import '@/app/cells';
import {act, fireEvent, render, screen} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {Provider} from 'react-redux';
import {openActionSheet, openActionSheetWith} from '@/app/components/menus/actionSheet';
import {isOverlayShown} from '@/app/components/overlays/overlayStore';
import {showToast} from '@/app/components/overlays/Toast';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {removeMember} from '@/backend/groups/members';
import {idFromName} from '@/backend/ids';
import {groupId} from '@/backend/seeds/groups';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, delayResponse, settle} from '@/backend/testBackend.fixture';
import {fetchGroupDetail} from '@/packages/content/actions/groupActions';
import {getGroupById, isGroupAdmin} from '@/packages/content/model/group/selectors';
import {loginWithPwd} from '@/packages/user/actions/session';
import {fetchUserPermissions} from '@/packages/user/actions/users';
import {activeUserId} from '@/packages/user/selectors/session';
import ClassMembersWrapper from './members/ClassMembersWrapper';
import SearchMembersWrapper from './members/SearchMembersWrapper';
import MemberReviewWrapper from './review/MemberReviewWrapper';

jest.mock('@/app/router', () => ({
  open: jest.fn(),
  pop: jest.fn(),
  popIfShowing: jest.fn(() => true),
  getRoutes: () => [],
  currentScene: () => ({id: 's'}),
  setStatusBar: jest.fn(),
  useScene: () => ({id: 's', isShowing: () => true}),
}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/components/menus/actionSheet', () => ({openActionSheetWith: jest.fn(), openActionSheet: jest.fn()}));

const CLASS = groupId('初中2班', '纸鹤中学');
const [STUDENT, OWNER, SYS_ADMIN] = ['13800000001', '13800000002', '13800000003'];
const press = async (text: string) => {
  fireEvent.press(screen.getByText(text));
  await settle();
};

let backend: Backend;
let store: any;

async function signIn(username = OWNER) {
  await store.dispatch(loginWithPwd({username, password: PASSWORD}));
  await store.dispatch(fetchUserPermissions({userId: activeUserId(store.getState())!}));
}

async function show(view: ReactElement, username?: string) {
  await signIn(username);
  await act(() => store.dispatch(fetchGroupDetail({groupId: CLASS})));
  render(<Provider store={store}>{view}</Provider>);
  await settle();
}

const change = (nickname: string, part: object) =>
  backend.control.setObjects('GroupMember', [
    {
      ...backend.control.objects('GroupMember').find(row => row.group === CLASS && row.user === idFromName(nickname)),
      ...part,
    },
  ] as any);

beforeEach(async () => {
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
});

const NAME = '设置班内备注名';
const STAR = '设为班级之星';
const REMOVE = '从该班级踢出';

test.each([
  ['the owner', OWNER, '唐果', [NAME, '设为班级管理员', STAR, REMOVE]],
  ['the owner', OWNER, '许多多', [NAME, '取消班级管理员', STAR, REMOVE]],
  ['the owner', OWNER, '沈砚秋', [NAME, STAR]],
  ['a system administrator', SYS_ADMIN, '唐果', [NAME, '设为班级管理员', STAR, REMOVE]],
  ['an admin', idFromName('许多多'), '林小满', [NAME]],
  ['an admin', idFromName('许多多'), '沈砚秋', [NAME, STAR]],
  ['a member', STUDENT, '唐果', undefined],
])('a long press on a member offers %s what his role allows (%#)', async (_who, login, nickname, entries) => {
  change('许多多', {isAdmin: true});
  backend.control.setObjects('Group', [{objectId: CLASS, siteStarMem: idFromName('林小满')}]);
  const {username = login} = backend.control.objects('_User').find(({objectId}) => objectId === login) ?? {};
  await show(<ClassMembersWrapper groupId={CLASS} />, username);
  fireEvent(screen.getAllByText(nickname).at(-1)!, 'longPress');
  expect(jest.mocked(openActionSheetWith).mock.lastCall?.[0].map(([text]) => text)).toEqual(entries);
});

test('appointing a member who has left fails, and he disappears from the list', async () => {
  await show(<ClassMembersWrapper groupId={CLASS} />);
  fireEvent(screen.getByText('唐果'), 'longPress');
  removeMember(backend.db, backend.db.getOrThrow('Group', CLASS), idFromName('唐果'));
  const [, [, appoint]] = jest.mocked(openActionSheetWith).mock.lastCall![0];
  await act(async () => void appoint());
  await settle();
  expect(showToast).toHaveBeenCalledWith({text: '操作失败'});
  expect(screen.queryByText('唐果')).toBeNull();
});

test('the page is covered until the backend has the new star of the class', async () => {
  await show(<ClassMembersWrapper groupId={CLASS} />);
  fireEvent(screen.getByText('唐果'), 'longPress');
  const entries = new Map(jest.mocked(openActionSheetWith).mock.lastCall![0].map(([text, choose]) => [text, choose]));
  const release = delayResponse(backend, {func: 'wexaSetClassGroupStar'});
  await act(async () => void entries.get(STAR)!());
  expect(isOverlayShown('sheet')).toBe(true);
  await release();
  expect(isOverlayShown('sheet')).toBe(false);
  expect(getGroupById(store.getState(), CLASS).siteStarMem).toBe(idFromName('唐果'));
});

test('members are sorted by the selected figure, which each row shows', async () => {
  await show(<ClassMembersWrapper groupId={CLASS} />);
  expect(screen.queryByText(/^(文章|字数|喜欢)-?\d/)).toBeNull();
  await press('全部时间');
  expect(screen.queryByText('最近一周')).toBeNull();
  await press('默认排序');
  await press('积攒字数');
  const counts = screen.getAllByText(/^字数\d+个$/).map(({props}) => Number.parseInt(props.children.slice(2), 10));
  expect(counts).toHaveLength(4);
  expect(counts).toEqual([...counts].sort((one, other) => other - one));
  await press('全部时间');
  await press('最近一周');
  expect(screen.getByText('最近一周')).toBeTruthy();
});

test.each([
  ['the member list', <ClassMembersWrapper key="" groupId={CLASS} />],
  ['the member search', <SearchMembersWrapper key="" groupId={CLASS} />],
])('after a failure %s offers to reload instead of looking empty', async (_page, view) => {
  await signIn();
  backend.control.answer({func: 'wexaGetGroupMembers', error: {code: 1, message: 'no'}, times: 1});
  render(<Provider store={store}>{view}</Provider>);
  await settle();
  await press('点击重新加载');
  expect(screen.getByText('唐果')).toBeTruthy();
});

test('a member is found by his pen name, whatever its case, and shown by his nickname', async () => {
  change('唐果', {penName: 'Candy'});
  await show(<SearchMembersWrapper groupId={CLASS} />);
  const field = screen.getByPlaceholderText('搜索用户名和手机号');
  fireEvent(field, 'submitEditing');
  expect(showToast).toHaveBeenLastCalledWith({text: '请输入用户名或手机号'});
  fireEvent.changeText(field, 'cAN');
  expect(screen.getByText('唐果')).toBeTruthy();
  expect(screen.queryByText('林小满')).toBeNull();
  fireEvent.changeText(field, 'cANt');
  expect(screen.getByText('未搜到相关数据')).toBeTruthy();
});

test('a complete phone number finds its owner, though the device has no numbers of others', async () => {
  const search = (phone: string) => fireEvent.changeText(screen.getByPlaceholderText('搜索用户名和手机号'), phone);
  await show(<SearchMembersWrapper groupId={CLASS} />);
  backend.control.answer({func: 'wexaSearchUsers', error: {code: 1, message: 'no'}, times: 1});
  search(STUDENT);
  await settle();
  expect(screen.queryByText('未搜到相关数据')).toBeNull();
  await press('点击重新加载');
  expect(screen.getByText('林小满')).toBeTruthy();
  expect(screen.queryByText('唐果')).toBeNull();
  // the administrator isn't a member of this class
  search(SYS_ADMIN);
  await settle();
  expect(screen.getByText('未搜到相关数据')).toBeTruthy();
});

const review = () => fireEvent.press(screen.getAllByText('立即审核')[0]);

test.each([OWNER, SYS_ADMIN])(
  'the page of applications loads the class itself when a notice opens it (%s)',
  async who => {
    await signIn(who);
    backend.control.answer({func: 'wexaGetGroupInfo_2', error: {code: 1, message: 'no'}, times: 1});
    render(
      <Provider store={store}>
        <MemberReviewWrapper groupId={CLASS} />
      </Provider>,
    );
    await settle();
    await press('点击重新加载');
    review();
    expect(openActionSheet).toHaveBeenCalledTimes(1);
  },
);

const decide = async () => {
  review();
  const [, presses] = jest.mocked(openActionSheet).mock.lastCall!;
  await act(async () => void presses![0]!());
  await settle();
};

test.each([
  [
    'opens the page again',
    async () => {
      screen.unmount();
      render(
        <Provider store={store}>
          <MemberReviewWrapper groupId={CLASS} />
        </Provider>,
      );
      await settle();
    },
  ],
  ['tries to decide one', decide],
])('a former admin no longer sees the applications once he %s', async (_when, look) => {
  change('许多多', {isAdmin: true});
  const {username} = backend.control.objects('_User').find(({objectId}) => objectId === idFromName('许多多'))!;
  await show(<MemberReviewWrapper groupId={CLASS} />, username);
  expect(screen.getAllByText('立即审核').length).toBeGreaterThan(0);
  change('许多多', {isAdmin: false});
  await look();
  expect(screen.queryByText('立即审核')).toBeNull();
  expect(isGroupAdmin(store.getState(), CLASS, idFromName('许多多'))).toBe(false);
});

test.each([
  [
    'the list is filtered',
    async () => {
      await press('全部申请');
      await press('未审核');
    },
  ],
  ['the user decides one of them', decide],
])('applications that another manager has decided are no longer pending when %s', async (_when, look) => {
  await show(<MemberReviewWrapper groupId={CLASS} />);
  expect(screen.getAllByText('立即审核').length).toBeGreaterThan(1);
  const open = backend.control.objects('StatusMetadata').filter(({applyStatus}) => applyStatus === 'approving');
  backend.control.setObjects('StatusMetadata', open.map(row => ({...row, applyStatus: 'approved'})) as any);
  await look();
  expect(screen.queryByText('立即审核')).toBeNull();
});

test('an approved applicant raises the member count at once', async () => {
  await show(<MemberReviewWrapper groupId={CLASS} />);
  const count = () => getGroupById(store.getState() as any, CLASS).memberCnt;
  const before = count();
  await decide();
  expect(count()).toBe(before + 1);
});
