import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {type ComponentProps, createRef} from 'react';
import {DeviceEventEmitter} from 'react-native';
import {Provider} from 'react-redux';
import {PressGuard} from '@/app/router/PressGuard';
import {createAppStore} from '@/app/store/createAppStore';
import {settle, until} from '@/backend/testBackend.fixture';
import {showToast} from '../overlays/Toast';
import {CommentInputForm, type CommentInputHandle} from './CommentInputForm';
import type {CommentParent} from './commentParent';

jest.mock('../overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('expo-clipboard', () => ({setStringAsync: jest.fn(async () => true)}));

const FEED = {type: 'feed', id: 'f1', replyTo: 'u1', replyToName: '许多多', showRepost: true} as const;
const STATUS = {type: 'status', id: 's1', feedId: 'f1', showRepost: true} as const;
const REPLY = {type: 'comment', id: 'c1', parentInfo: {type: 'feed', id: 'f1'}, replyTo: 'u2'} as const;

const publish = jest.fn();
const field = () => screen.getByPlaceholderText(/^(回复|输入)/, {includeHiddenElements: true});
const press = (text: string) =>
  act(async () => void fireEvent.press(screen.getByText(text, {includeHiddenElements: true})));
const type = (text: string) => act(async () => void fireEvent.changeText(field(), text));

async function setUp(props: ComponentProps<typeof CommentInputForm> = {}) {
  const ref = createRef<CommentInputHandle>();
  render(
    <Provider store={createAppStore() as any}>
      <PressGuard>
        <CommentInputForm ref={ref} publishComment={publish} {...props} />
      </PressGuard>
    </Provider>,
  );
  return async (parent?: CommentParent) => {
    await act(async () => ref.current!.handleOpenCommentInput(parent));
    // the test sends no keyboard event, so the field shows a moment after it gets the focus
    await act(async () => void fireEvent(field(), 'focus'));
    await until(() => screen.queryByText('发布'));
  };
}

beforeEach(() => {
  jest.clearAllMocks();
  publish.mockResolvedValue({point: 0});
});

test.each([
  [0, '请输入内容'],
  [2001, '同学，你话太多了'],
  [2000, '评论成功'],
])('publishing a text of %i characters shows "%s"', async (length, text) => {
  const open = await setUp();
  await open(FEED);
  await type('字'.repeat(length));
  await press('发布');
  expect(showToast).toHaveBeenCalledWith(expect.objectContaining({text}));
  expect(publish).toHaveBeenCalledTimes(length === 2000 ? 1 : 0);
});

test('the field shows at once if the keyboard event comes before the focus', async () => {
  await setUp();
  await act(async () => void DeviceEventEmitter.emit('keyboardWillShow', {endCoordinates: {height: 300}}));
  await act(async () => void fireEvent(field(), 'focus'));
  screen.getByText('发布');
});

test('the hint shows whenever the input is open, until the user presses the hint', async () => {
  const open = await setUp({atGuideType: 'feedDetail'});
  const hint = () => screen.queryByText('传说中的@功能');
  const close = () => act(async () => void fireEvent.press(screen.getByLabelText('关闭')));
  await open(FEED);
  await screen.findByText('传说中的@功能');
  await close();
  expect(hint()).toBeNull();
  await open(FEED);
  await act(async () => void fireEvent.press(hint()!));
  expect(hint()).toBeNull();
  await close();
  await open(FEED);
  expect(hint()).toBeNull();
});

test('while the field has a text, the hint is hidden but doesn’t count as seen', async () => {
  const open = await setUp({atGuideType: 'feedDetail'});
  await open(FEED);
  await type('好');
  await settle(400);
  expect(screen.queryByText('传说中的@功能')).toBeNull();
  await type('');
  screen.getByText('传说中的@功能');
});

test('the comment is sent with its parent, its abstract and the choice to forward', async () => {
  const open = await setUp();
  await open(STATUS);
  await press('同时转发到我的动态');
  await type('字'.repeat(150));
  await press('发布');
  const abstract = `${'字'.repeat(100)}...`;
  expect(publish.mock.lastCall![0]).toMatchObject({commentInfo: {abstract}, repostFlag: true, feedId: 'f1'});
  expect(showToast).not.toHaveBeenCalled();

  // publishing has unchecked the checkbox
  await open(STATUS);
  await type('好');
  await press('发布');
  expect(publish.mock.lastCall![0]).toMatchObject({repostFlag: false});
  expect(publish.mock.lastCall![0]).not.toHaveProperty('feedId');
  await open(REPLY);
  await type('好');
  await press('发布');
  expect(publish.mock.lastCall![0]).toMatchObject({
    parentInfo: {id: 'c1', type: 'comment', parentInfo: {id: 'f1', type: 'feed'}},
    commentInfo: {text: '好', replyTo: 'u2', parentType: 'comment', atUsers: []},
  });
});

test('the choice to forward isn’t sent while its checkbox is hidden, and is kept for when it shows again', async () => {
  const open = await setUp();
  await open(FEED);
  await press('同时转发到我的动态');
  await type('好');
  await open(REPLY);
  publish.mockRejectedValueOnce({code: 1});
  await press('发布');
  await open(FEED);
  await press('发布');
  expect(publish.mock.calls.map(([{repostFlag}]) => repostFlag)).toEqual([false, true]);
});

test('the second tap of a double tap doesn’t close the input while the comment is sent', async () => {
  publish.mockReturnValue(new Promise(() => {}));
  const open = await setUp();
  await open(FEED);
  await type('好');
  const isBlocked = () => screen.queryByTestId('cover', {includeHiddenElements: true}) !== null;
  await until(() => !isBlocked());
  await press('发布');
  expect(isBlocked()).toBe(true);
});

test('the field keeps a text until that text is published', async () => {
  const open = await setUp();
  await open(FEED);
  await type('第一句');
  publish.mockRejectedValueOnce({code: 1});
  await press('发布');
  expect(field().props.value).toBe('第一句');
  expect(showToast).not.toHaveBeenCalled();

  for (const code of [101, 2]) {
    publish.mockRejectedValueOnce({code});
    await press('发布');
    expect(showToast).toHaveBeenLastCalledWith({text: '该内容已不存在'});
    jest.mocked(showToast).mockClear();
  }

  let fail = (_error: object) => {};
  publish.mockReturnValueOnce(new Promise((_resolve, reject) => (fail = reject)));
  await press('发布');
  // after closing the input the user can't see that the text is still there, so a toast reports the failure
  await act(async () => void fireEvent.press(screen.getAllByLabelText('关闭').at(-1)!));
  await act(async () => fail({code: 1}));
  expect(showToast).toHaveBeenLastCalledWith({text: '发布失败'});
  await open(FEED);
  expect(field().props.value).toBe('第一句');

  let succeed = (_answer: object) => {};
  publish.mockReturnValueOnce(new Promise(resolve => (succeed = resolve)));
  await press('发布');
  await press('发布');
  expect(publish).toHaveBeenCalledTimes(5);
  await open(REPLY);
  await type('第二句');
  await act(async () => succeed({point: 5}));
  expect(publish.mock.lastCall![0]).toMatchObject({parentInfo: {id: 'f1'}, commentInfo: {text: '第一句'}});
  expect(showToast).toHaveBeenLastCalledWith({text: '评论成功，积分+5', type: 'success'});
  expect(field().props.value).toBe('第二句');
});
