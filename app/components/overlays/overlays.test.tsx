import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Image, Text} from 'react-native';
import {GuideColumn, Photo1} from '@/app/img';
import {open} from '@/app/router';
import {loadOnce} from '@/packages/common/useLazyModule';
import {hideDialog, hideGuide, showDialog, showGuidance} from './DialogManager';
import {registerGuidance} from './guidance/registry';
import {ModalBox} from './ModalBox';
import {loadGuidance, OverlayHost} from './OverlayHost';
import {hideToast, showToast} from './Toast';

jest.mock('@/app/router', () => ({
  ...jest.requireActual('@/app/router'),
  open: jest.fn(),
  setStatusBar: jest.fn(),
  setPrevStatusBar: jest.fn(),
}));

const mockBack: (() => boolean)[] = [];
jest.mock('@/app/platform/backButton', () => ({
  onBackButton: (handle: () => boolean) => {
    mockBack.push(handle);
    return () => mockBack.splice(mockBack.indexOf(handle), 1);
  },
}));
const pressBack = () => act(() => void mockBack.at(-1)?.());

const press = (text: string) => fireEvent.press(screen.getByText(text));
const shown = (text: string) => screen.queryByText(text) !== null;
const wait = (time: number) => act(() => jest.advanceTimersByTime(time));

beforeAll(() => loadOnce(loadGuidance));

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  render(<OverlayHost />);
});

afterEach(() => act(() => [hideToast, hideDialog, hideGuide].forEach(hide => void hide())));

test('a toast replaces the last one if it has a text, and disappears by itself', () => {
  act(() => {
    showToast({text: '失败'});
    showToast({text: '成功', type: 'success', duration: 1000});
    showToast({text: ''});
    showToast();
  });
  expect([shown('失败'), shown('成功')]).toEqual([false, true]);
  wait(1300);
  wait(300);
  expect(shown('成功')).toBe(false);
});

test('a press closes a toast, but the second of two quick taps doesn’t', () => {
  act(() => showToast({text: '简介不可以少于10个字哦'}));
  wait(200);
  press('简介不可以少于10个字哦');
  wait(400);
  expect(shown('简介不可以少于10个字哦')).toBe(true);
  press('简介不可以少于10个字哦');
  wait(300);
  expect(shown('简介不可以少于10个字哦')).toBe(false);
});

test('a dialog can be confirmed only once, and doesn’t show without onConfirm', () => {
  const onConfirm = jest.fn();
  act(() => {
    showDialog({bodyText: '删除吗', onConfirm});
    showDialog({bodyText: '没有答案'});
  });
  expect([shown('删除吗'), shown('没有答案')]).toEqual([true, false]);
  press('确定');
  press('确定');
  expect(onConfirm).toHaveBeenCalledTimes(1);
  wait(1000);
  expect(shown('删除吗')).toBe(false);
});

test('a dialog hides the scenes from screen readers only while it is open', () => {
  const modals = () => [screen.toJSON()].flat().filter(view => view?.props.accessibilityViewIsModal).length;
  act(() => showDialog({bodyText: '删除吗', onConfirm: () => undefined}));
  expect(modals()).toBe(1);
  press('取消');
  expect(modals()).toBe(0);
});

test('a box that was closed by a gesture can be opened again', () => {
  const box = (isOpen: boolean) => (
    <ModalBox isOpen={isOpen} backdropPressToClose>
      <Text>内容</Text>
    </ModalBox>
  );
  const {rerender} = render(box(true));
  fireEvent.press(screen.getByLabelText('关闭'));
  wait(300);
  expect(shown('内容')).toBe(false);
  rerender(box(false));
  rerender(box(true));
  expect(shown('内容')).toBe(true);
});

test('a dialog with disabledClose reports each press', () => {
  const onConfirm = jest.fn();
  act(() => showDialog({footCustomizeText: '重试', disabledClose: true, onConfirm}));
  press('重试');
  wait(1000);
  press('重试');
  expect(onConfirm).toHaveBeenCalledTimes(2);
});

test('the back button closes a card like its close button, but not a dialog with disabledClose', () => {
  const cancelEvent = jest.fn();
  act(() => showGuidance({guidanceText: '引导', cancelEvent}));
  pressBack();
  expect(cancelEvent).toHaveBeenCalledTimes(1);
  wait(1000);
  expect(shown('引导')).toBe(false);
  act(() => showDialog({bodyText: '更新', disabledClose: true, onConfirm: () => undefined}));
  pressBack();
  wait(1000);
  expect(shown('更新')).toBe(true);
});

test('an overlay that can’t be rendered is removed and reported, and the others stay', () => {
  jest.spyOn(console, 'error').mockImplementation();
  const bodyView = () => {
    throw new Error('no body');
  };
  act(() => {
    showToast({text: '提示'});
    showDialog({headerText: '对话', bodyView, onConfirm: () => undefined});
  });
  expect([shown('提示'), shown('对话')]).toEqual([true, false]);
  expect(() => wait(0)).toThrow('no body');
});

test('a toast, a dialog and a card can show at the same time', () => {
  act(() => {
    showDialog({bodyText: '对话', onConfirm: () => undefined});
    showGuidance({guidanceText: '引导'});
    showToast({text: '提示'});
  });
  expect(['对话', '引导', '提示'].map(shown)).toEqual([true, true, true]);
});

test('a card can replace itself with the next one; the close button calls cancelEvent before the card closes', () => {
  const cancelEvent = jest.fn(() => expect(shown('第二')).toBe(true));
  const sureBtn = () => showGuidance({guidanceText: '第二', cancelEvent});
  act(() => showGuidance({guidanceText: '第一', nextText: '下一个', notHide: true, sureBtn}));
  press('下一个');
  expect([shown('第一'), shown('第二')]).toEqual([false, true]);
  fireEvent.press(screen.getByLabelText('关闭'));
  expect(cancelEvent).toHaveBeenCalled();
  expect(shown('第二')).toBe(false);
});

test.each([
  [undefined, Photo1],
  ['NONE_IMAGE', Photo1],
  ['GUIDANCE_COLUMN', GuideColumn],
] as const)('a card with the imageType %s shows the right picture', (imageType, picture) => {
  act(() => showGuidance({imageType, guidanceText: '引导'}));
  expect(screen.UNSAFE_getAllByType(Image)[0].props.source).toBe(picture);
});

test('a tipping card opens only if its content is registered, and has no close button of the modal', () => {
  act(() => showGuidance({guidanceText: '引导'}));
  act(() => showGuidance({guidanceType: 'reward_chooseMoney'}));
  expect(shown('引导')).toBe(true);
  registerGuidance('reward_chooseMoney', () => <Text>金额</Text>);
  act(() => showGuidance({guidanceType: 'reward_chooseMoney'}));
  expect([shown('金额'), shown('引导')]).toEqual([true, false]);
  expect(screen.queryByLabelText('关闭')).toBeNull();
});

test.each([
  [{type: 'user', inviteCodeStatus: 10014}, '邀请码验证成功', '去完善资料', ['EDIT_PROFILE_VIEW']],
  [
    {type: 'user', inviteCodeStatus: 10012, activeUserId: 'u1'},
    '邀请好友注册页可以获得奖励哟',
    '邀请好友',
    ['INVITE_FRIEND', {activeUserId: 'u1'}],
  ],
  [
    {type: 'group', inviteCodeStatus: 10023, group: {id: 'g1', subType: 'classSite'}},
    '你已经是该班级成员',
    '去班级看看',
    ['GROUP_DETAIL_VIEW', {groupId: 'g1', groupType: 'classSite'}],
  ],
])('the card for an invite code leads to the next step: %j', (inviteCodeParams, text, label, opened) => {
  act(() => showGuidance({guidanceType: 'invite_code', inviteCodeParams}));
  expect(shown(text)).toBe(true);
  press(label);
  expect(open).toHaveBeenCalledWith(...opened);
  expect(shown(text)).toBe(false);
});

describe('the choice of what to write', () => {
  const choose = (permissions: object) => act(() => showGuidance({guidanceType: 'chooseArticleType', ...permissions}));

  test('offers what the user may publish, and opens the editor for it', () => {
    choose({});
    expect(['文章', '通知', '活动'].map(shown)).toEqual([true, false, false]);
    choose({havePostSiteNotifyArticlePerm: true});
    expect(['文章', '通知', '活动'].map(shown)).toEqual([true, true, false]);
    press('通知');
    expect(open).toHaveBeenCalledWith('PUBLISH_ARTICLE', {category: 'noticeFeed', tags: ['通知']});
    wait(300);
    expect(shown('文章')).toBe(false);
  });

  test('closes after a delay, and leaves a card open that has opened in the meantime', () => {
    choose({});
    fireEvent.press(screen.getByLabelText('取消'));
    wait(600);
    act(() => showGuidance({guidanceText: '新的'}));
    wait(1000);
    expect(shown('新的')).toBe(true);
  });
});
