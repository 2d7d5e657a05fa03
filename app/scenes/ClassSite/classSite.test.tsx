import {act, fireEvent, render, screen} from '@testing-library/react-native';
import type {ReactElement} from 'react';
import {FlatList} from 'react-native';
import {Provider} from 'react-redux';
import {openActionSheetWith} from '@/app/components/menus/actionSheet';
import {showToast} from '@/app/components/overlays/Toast';
import {ImagePickerField} from '@/app/components/pictures/ImagePickerField';
import {open, popIfShowing} from '@/app/router';
import {setStore} from '@/app/services/currentStore';
import {createAppStore} from '@/app/store/createAppStore';
import type {Backend} from '@/backend/backend';
import {groupId} from '@/backend/seeds/groups';
import {PASSWORD} from '@/backend/seeds/people';
import {createTestBackend, settle} from '@/backend/testBackend.fixture';
import {submitApply} from '@/packages/content/actions/applies';
import {fetchGroupDetail} from '@/packages/content/actions/groupActions';
import {joinGroupViaInviteCode} from '@/packages/content/actions/groupInvites';
import {loginWithPwd} from '@/packages/user/actions/session';
import {callsOf} from '@/packages/user/actions/startUserStore.fixture';
import CreateClassScene from './create/CreateClassScene';
import ClassSiteInviteView from './invite/ClassSiteInviteView';
import ClassNoticeScene from './notices/ClassNoticeScene';
import GroupBoticePublishView from './notices/GroupBoticePublishView';
import SearchClassWrapper from './search/SearchClassWrapper';

let mockIsShowing = true;
jest.mock('@/app/router', () => ({
  open: jest.fn(),
  popIfShowing: jest.fn(() => true),
  setStatusBar: jest.fn(),
  useScene: () => ({id: 's', isShowing: () => mockIsShowing}),
  useIsShowing: () => mockIsShowing,
}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/components/menus/actionSheet', () => ({openActionSheetWith: jest.fn()}));
jest.mock('@/app/services/upload', () => ({uploadFile: async () => ({savedPos: 'http://pictures/cover.png'})}));

const CLASS = groupId('初中2班', '纸鹤中学');
const TEACHER = '13800000002';
const STUDENT = '13800000001';
const REFUSAL = {error: {code: 1, message: 'refused'}, times: 1};

let backend: Backend;
let store: any;

const press = async (text: string | RegExp) => {
  fireEvent.press(screen.getAllByText(text)[0]);
  await settle();
};
const reachEnd = async () => {
  fireEvent(screen.UNSAFE_getByType(FlatList), 'endReached');
  await settle();
};

async function show(view: ReactElement, username = STUDENT) {
  await store.dispatch(loginWithPwd({username, password: PASSWORD}));
  await act(() => store.dispatch(fetchGroupDetail({groupId: CLASS})));
  render(<Provider store={store}>{view}</Provider>);
  await settle();
}

beforeEach(async () => {
  jest.clearAllMocks();
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await createTestBackend();
  store = createAppStore();
  setStore(store);
});

describe('searching for a class', () => {
  const pagesOf = (func: string) => callsOf(backend, func).map(({params}) => params);
  const type = (text: string) => fireEvent.changeText(screen.getByPlaceholderText('搜索学校或班级号'), text);

  test('loads further pages for the submitted text, not for what was typed since', async () => {
    await show(<SearchClassWrapper schoolCode="S001" classNo="2" />);
    await reachEnd();
    expect(pagesOf('wexaGetRecommendClassSiteBySchool')).toEqual([
      {schoolCode: 'S001', classNo: '2'},
      {schoolCode: 'S001', classNo: '2', page: 1},
    ]);
    type('班');
    await press('搜索');
    type('潮声');
    backend.control.answer({func: 'wexaSearchGroups', ...REFUSAL});
    await reachEnd();
    await press('点击重新加载');
    await reachEnd();
    await reachEnd();
    const asked = pagesOf('wexaSearchGroups').map(({searchKey, pageIndex}: any) => [searchKey, pageIndex]);
    expect(asked).toEqual([0, 1, 1, 2].map(page => ['班', page]));
    expect(screen.getByText('我是有底线的')).toBeTruthy();
  });

  test('marks a class as applied for if the backend knows an earlier application, also after another search', async () => {
    await show(<SearchClassWrapper />);
    expect(screen.getByText(/^居然没有匹配到班级/)).toBeTruthy();
    type('高中5班');
    await press('搜索');
    const open = screen.getAllByText('申请加入').length;
    backend.control.answer({func: 'wexaSubmitApply', ...REFUSAL});
    await press('申请加入');
    expect(showToast).toHaveBeenLastCalledWith({text: '申请失败'});
    backend.control.answer({func: 'wexaSubmitApply', answer: {code: 1, msg: '已经申请过了'}, times: 1});
    await press('申请加入');
    expect(showToast).toHaveBeenLastCalledWith({text: '已经申请过了', type: 'success'});
    await press('搜索');
    expect([screen.getAllByText('已申请').length, screen.queryAllByText('申请加入').length]).toEqual([1, open - 1]);
  });

  test('shows an application that was sent from the class’s own page, and later the membership', async () => {
    const look = async (isShowing: boolean) => {
      mockIsShowing = isShowing;
      const view = <SearchClassWrapper placeholder={String(isShowing)} />;
      screen.rerender(<Provider store={store}>{view}</Provider>);
      await settle();
    };
    await show(<SearchClassWrapper />);
    fireEvent.changeText(screen.getByPlaceholderText('搜索学校或班级号'), '高中5班');
    await press('搜索');
    await press(/高中5班/);
    const {groupId: opened} = jest.mocked(open).mock.lastCall![1] as {groupId: string};
    const {inviteCode} = backend.control.objects('Group').find(({objectId}) => objectId === opened)!;
    await look(false);
    await store.dispatch(submitApply({applyType: 'joinGroup', groupId: opened}));
    await look(true);
    expect(screen.getByText('已申请')).toBeTruthy();
    await act(() => store.dispatch(joinGroupViaInviteCode({inviteCode: inviteCode!})));
    expect(screen.getByText('已加入')).toBeTruthy();
  });
});

test.each([
  ['at once', true],
  ['when the user returns to the form', false],
])('the invite code of a new class shows %s', async (_when, hasStayed) => {
  const school = {school: '纸鹤中学', schoolCode: 'S001'};
  await show(<CreateClassScene schoolInfo={school} />);
  await act(() => screen.UNSAFE_getByType(ImagePickerField).props.callback({path: 'cover.png', mime: 'image/png'}));
  screen.UNSAFE_getByProps({placeholder: '请选择年级', editable: false}).props.dropMuneCallBack();
  act(() => void jest.mocked(openActionSheetWith).mock.lastCall![0][0][1]());
  fireEvent.changeText(screen.getByPlaceholderText(/^请输入你的班号/), '1608');
  mockIsShowing = hasStayed;
  await press('完成');
  expect(showToast).toHaveBeenLastCalledWith({text: '创建班级成功', type: 'success'});
  expect(open).toHaveBeenCalledTimes(Number(hasStayed));
  mockIsShowing = true;
  screen.rerender(
    <Provider store={store}>
      <CreateClassScene schoolInfo={{...school}} />
    </Provider>,
  );
  expect(open).toHaveBeenCalledTimes(1);
  const {objectId: made} = backend.control.objects('Group').find(({name}) => name === '初1608')!;
  const shown = {groupId: made, groupType: 'classSite', type: 'replace', types: 'create'};
  expect(open).toHaveBeenCalledWith('CLASSSITE_INVITE', shown);
});

test('a class name of blanks is refused, and blanks between words are kept', async () => {
  await show(<CreateClassScene schoolInfo={{school: '纸鹤中学', schoolCode: 'S001'}} />);
  await act(() => screen.UNSAFE_getByType(ImagePickerField).props.callback({path: 'cover.png', mime: 'image/png'}));
  screen.UNSAFE_getByProps({placeholder: '请选择年级', editable: false}).props.dropMuneCallBack();
  act(() => void jest.mocked(openActionSheetWith).mock.lastCall![0].at(-1)![1]());
  fireEvent.changeText(screen.getByPlaceholderText('请输入班级名称'), '   ');
  await press('完成');
  expect(showToast).toHaveBeenLastCalledWith({text: '班级名不能为空'});
  fireEvent.changeText(screen.getByPlaceholderText('请输入班级名称'), 'Book Club');
  await press('完成');
  expect(backend.control.objects('Group').some(({name}) => name === 'Book Club')).toBe(true);
});

describe('the notices of a class', () => {
  const FETCH = 'wexaFetchGroupNoticeFeeds';
  const pages = () => callsOf(backend, FETCH).map(({params}) => (params as {page: number}).page);

  test('can be reloaded after a failure, while stored ones stay visible', async () => {
    backend.control.answer({func: FETCH, ...REFUSAL});
    await show(<ClassNoticeScene groupId={CLASS} />);
    expect(screen.queryByText('发布通知')).toBeNull();
    await press('点击重新加载');
    backend.control.answer({func: FETCH, ...REFUSAL});
    await reachEnd();
    await press('点击重新加载');
    expect(pages()).toEqual([0, 0, 1, 1]);
    expect(screen.getByText('我是有底线的')).toBeTruthy();
    screen.unmount();

    backend.control.answer({func: FETCH, ...REFUSAL});
    await show(<ClassNoticeScene groupId={CLASS} />);
    expect(screen.getByText('周五的作文课改在图书馆')).toBeTruthy();
    await press('点击重新加载');
    expect(pages().slice(4, 6)).toEqual([0, 0]);
    expect(screen.queryByText('点击重新加载')).toBeNull();
  });

  test('can be written by the class’s owner', async () => {
    await show(<ClassNoticeScene groupId={CLASS} />, TEACHER);
    await press('发布通知');
    const ctrbTags = [`classSite_${CLASS}_1_初中2班`];
    expect(open).toHaveBeenCalledWith('PUBLISH_ARTICLE', {category: 'noticeFeed', tags: ['通知'], ctrbTags});
  });

  test('stay in the form until the backend has saved them', async () => {
    const addGroupNotice = jest.fn().mockResolvedValueOnce(undefined).mockResolvedValueOnce([]);
    const fetchGroupNotice = jest.fn(async () => undefined);
    const actions = {addGroupNotice, fetchGroupNotice} as any;
    await show(<GroupBoticePublishView groupId={CLASS} site={{id: CLASS}} activeUserId="u" {...actions} />);
    const field = screen.UNSAFE_getByProps({autoFocus: true, multiline: true, value: ''});
    await press('提交');
    expect(showToast).toHaveBeenLastCalledWith({text: '请填写班级公告'});
    fireEvent.changeText(field, '字'.repeat(101));
    await press('提交');
    expect(showToast).toHaveBeenLastCalledWith({text: '班级公告字数请在100字以内'});
    fireEvent.changeText(field, '字'.repeat(100));
    await press('提交');
    expect(showToast).toHaveBeenLastCalledWith({text: '网络错误'});
    expect([popIfShowing, fetchGroupNotice].map(one => jest.mocked(one).mock.calls.length)).toEqual([0, 0]);
    await press('提交');
    expect(addGroupNotice).toHaveBeenLastCalledWith(
      expect.objectContaining({groupId: CLASS, content: '字'.repeat(100), creator: 'u'}),
    );
    expect(showToast).toHaveBeenLastCalledWith({text: '添加成功', type: 'success'});
    expect(popIfShowing).toHaveBeenCalledTimes(1);
  });
});

test.each([
  ['初中二班', '初中二班'],
  ['追光文学社', '追光文学社'],
  ['追光者文学社', '追光者文...'],
])('the invitation card of the class %s shows the name %s', async (name, shown) => {
  backend.control.setObjects('Group', [{objectId: CLASS, name}]);
  await show(<ClassSiteInviteView groupId={CLASS} />);
  expect(screen.getByText(shown)).toBeTruthy();
  expect(screen.queryByText('完成')).toBeNull();
});
