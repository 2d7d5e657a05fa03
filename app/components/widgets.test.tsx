import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Image} from 'expo-image';
import {createRef} from 'react';
import {Animated, Keyboard, StyleSheet, Text} from 'react-native';
import {DefaultAvatar, DefaultAvatarFemale1, DefaultPhoto} from '@/app/img';
import {onReconnected} from '@/app/platform/network';
import {open} from '@/app/router';
import {PressGuard} from '@/app/router/PressGuard';
import {Avatar} from './Avatar';
import {CacheImage} from './CacheImage';
import {InputField} from './form/InputField';
import {ActionSheetMenu} from './menus/ActionSheetMenu';
import type {ActionSheetHandle} from './menus/actionSheet';
import {PopupMenu} from './menus/PopupMenu';
import {RollingDigit} from './rows/RollingDigit';
import {SettingRowItem} from './rows/SettingRowItem';
import {TouchButton} from './TouchButton';
import {UserTypeTag} from './UserTypeTag';

jest.mock('@/app/platform/network', () => ({onReconnected: jest.fn()}));
jest.mock('@/app/router', () => ({open: jest.fn(), pop: jest.fn(), setStatusBar: jest.fn()}));

const opened = open as unknown as jest.Mock;

beforeEach(() => jest.clearAllMocks());

test('an avatar opens the profile only with viewProfileEnabled, and never that of an anonymous user', () => {
  const onPress = jest.fn();
  const person = {userId: 'u1', uri: 'https://example.org/a.png'};
  const cases: [object, unknown[]][] = [
    [person, []],
    [{...person, viewProfileEnabled: true}, [['PERSONAL_PROFILE', {userId: 'u1', isSelf: undefined, from: ''}]]],
    [{...person, viewProfileEnabled: true, onPress}, []],
    [{...person, viewProfileEnabled: true, anonymousFlag: true}, []],
  ];
  for (const [props, expected] of cases) {
    opened.mockClear();
    const {unmount, toJSON} = render(<Avatar {...props} />);
    fireEvent.press(screen.getByLabelText('头像'));
    expect(opened.mock.calls).toEqual(expected);
    expect(JSON.stringify(toJSON()).includes('example.org')).toBe(!('anonymousFlag' in props));
    unmount();
  }
  expect(onPress.mock.calls).toEqual([[]]);
});

test.each([
  [{isUser: true, gender: 0}, DefaultAvatarFemale1],
  [{isUser: true, gender: 2}, DefaultAvatar],
  [{gender: 0}, DefaultAvatar],
])('an avatar with %j and without a picture shows a default one', (props, picture) => {
  const {toJSON} = render(<Avatar {...props} />);
  expect(JSON.stringify(toJSON())).toContain(JSON.stringify(picture));
});

test.each([
  [undefined, DefaultPhoto],
  [DefaultAvatar, DefaultAvatar],
])(
  'a picture that can’t be loaded is replaced by a default one until the connection is back or the URL changes',
  (defaultSource, picture) => {
    const {rerender} = render(<CacheImage uri="https://example.org/a.png" defaultSource={defaultSource} />);
    const source = () => screen.UNSAFE_getByType(Image).props.source;
    fireEvent(screen.UNSAFE_getByType(Image), 'error');
    expect(source()).toBe(picture);
    act(() => jest.mocked(onReconnected).mock.lastCall![0]());
    expect(source()).toEqual({uri: 'https://example.org/a.png'});
    fireEvent(screen.UNSAFE_getByType(Image), 'error');
    rerender(<CacheImage uri="https://example.org/b.png" defaultSource={defaultSource} />);
    expect(source()).toEqual({uri: 'https://example.org/b.png'});
  },
);

test.each([
  [{}, {backgroundColor: 'white'}],
  [
    {changeOpacity: true, activeOpacity: 0.7},
    {backgroundColor: 'white', opacity: 0.7},
  ],
  [
    {changeOpacity: true, activeOpacity: 1.5},
    {backgroundColor: 'white', opacity: 0.4},
  ],
  [{changeUnderlayColor: true, underlayColor: 'grey'}, {backgroundColor: 'grey'}],
])('a pressed button with %j keeps the rest of its style', (props, look) => {
  const buttonStyle = {backgroundColor: 'white'};
  render(<TouchButton testOnly_pressed testID="button" onPress={jest.fn()} buttonStyle={buttonStyle} {...props} />);
  expect(StyleSheet.flatten(screen.getByTestId('button').props.style)).toEqual(look);
});

test('a tag shows the name of a user type, and nothing for a type without a name', () => {
  render(<UserTypeTag userType="student" />);
  expect(screen.getByText('学生')).toBeTruthy();
  for (const userType of ['sysAdmin', '', 'toString']) {
    expect(render(<UserTypeTag userType={userType} />).toJSON()).toBeNull();
  }
});

test('an action sheet leaves out the last label, and hides the keyboard before it runs an entry', () => {
  const done: string[] = [];
  jest.spyOn(Keyboard, 'dismiss').mockImplementation(() => void done.push('hidden'));
  const ref = createRef<ActionSheetHandle>();
  render(
    <ActionSheetMenu
      ref={ref}
      buttonTexts={['置顶', '移除', '取消']}
      buttonClicks={[undefined, () => done.push('移除')]}
    />,
  );
  ref.current?.actionSheet.show();
  const {operations} = opened.mock.calls[0][1];
  expect(operations.map(({text}: any) => text)).toEqual(['置顶', '移除']);
  for (const {event} of operations) event();
  expect(done).toEqual(['hidden', 'hidden', '移除']);
});

test('a menu closes before it runs an entry, and renders nothing without entries', () => {
  const done: string[] = [];
  const menus = [
    {icon: 1, text: '编辑', clickEvent: () => done.push('编辑')},
    {icon: 1, text: '分享', isLastIndex: true},
  ];
  const {rerender, toJSON} = render(<PopupMenu isShow menus={menus} onClose={() => done.push('closed')} />);
  fireEvent.press(screen.getByText('编辑'));
  fireEvent.press(screen.getByText('分享'));
  fireEvent.press(screen.getByLabelText('关闭菜单'));
  expect(done).toEqual(['closed', '编辑', 'closed', 'closed']);
  rerender(<PopupMenu isShow menus={[]} onClose={jest.fn()} />);
  expect(toJSON()).toBeNull();
});

test('an entry that appears in an open menu moves others, so presses are ignored for a moment', () => {
  jest.useFakeTimers();
  const show = (...texts: string[]) => (
    <PressGuard>
      <PopupMenu isShow menus={texts.map(text => ({icon: 1, text}))} onClose={jest.fn()} />
    </PressGuard>
  );
  const {rerender} = render(show('举报文章', '分享文章'));
  const isBlocked = () => screen.queryByTestId('cover') !== null;
  act(() => jest.advanceTimersByTime(400));
  rerender(show('举报文章', '分享文章'));
  expect(isBlocked()).toBe(false);
  rerender(show('收录管理', '举报文章', '分享文章'));
  expect(isBlocked()).toBe(true);
  jest.useRealTimers();
});

test('a disabled row ignores presses, even on its avatar', () => {
  const action = jest.fn();
  const {rerender} = render(<SettingRowItem title="头像栏" isAvatar disabled action={action} />);
  const pressAll = () => [screen.getByText('头像栏'), screen.getByLabelText('头像')].map(part => fireEvent.press(part));
  pressAll();
  expect(action).not.toHaveBeenCalled();
  rerender(<SettingRowItem title="头像栏" isAvatar action={action} />);
  pressAll();
  expect(action.mock.calls).toEqual([[], []]);
});

test('a digit rolls up from 0 after its delay, and starts again for a new target', () => {
  jest.useFakeTimers();
  const timing = jest.spyOn(Animated, 'timing');
  const start = jest.fn();
  timing.mockImplementation(() => ({start, stop: jest.fn(), reset: jest.fn()}));
  const {rerender, unmount} = render(<RollingDigit tarValue={3} delay={150} itemHeight={20} />);
  act(() => jest.advanceTimersByTime(100));
  rerender(<RollingDigit tarValue={7} delay={150} itemHeight={20} />);
  act(() => jest.advanceTimersByTime(149));
  expect(start).not.toHaveBeenCalled();
  act(() => jest.advanceTimersByTime(1));
  expect(start).toHaveBeenCalledTimes(1);
  expect(timing.mock.lastCall?.[1]).toMatchObject({toValue: -140, duration: 1050});
  expect(screen.getByText('7')).toBeTruthy();
  // a large font makes the digits higher
  fireEvent(screen.getByText('0', {includeHiddenElements: true}), 'layout', {nativeEvent: {layout: {height: 26}}});
  expect(timing.mock.lastCall?.[1]).toMatchObject({toValue: -182});
  rerender(<RollingDigit tarValue={2} delay={150} itemHeight={20} />);
  unmount();
  act(() => jest.advanceTimersByTime(500));
  expect(start).toHaveBeenCalledTimes(1);
});

test('large system fonts enlarge a text by at most 30 %, unless the text has its own limit', () => {
  render(
    <>
      <SettingRowItem title="笔名" />
      <InputField placeholder="密码" />
      <Text maxFontSizeMultiplier={1}>1:07</Text>
    </>,
  );
  const texts = [screen.getByText('笔名'), screen.getByPlaceholderText('密码'), screen.getByText('1:07')];
  expect(texts.map(({props}) => props.maxFontSizeMultiplier)).toEqual([1.3, 1.3, 1]);
});
