import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {createRef} from 'react';
import {showToast} from '../overlays/Toast';
import {AtMentionInput, type AtMentionInputHandle} from './AtMentionInput';

jest.mock('../overlays/Toast', () => ({showToast: jest.fn()}));

const ming = {id: '1', nickname: '小明'};

async function setUp(props = {}) {
  const ref = createRef<AtMentionInputHandle>();
  await render(<AtMentionInput ref={ref} placeholder="说说" {...props} />);
  return {field: () => screen.getByPlaceholderText('说说'), input: ref.current!};
}

const type = (text: string, isComposing?: boolean) =>
  act(async () => {
    const field = screen.getByPlaceholderText('说说');
    fireEvent(field, 'change', {nativeEvent: {text, isComposing}});
    fireEvent.changeText(field, text);
  });

test('the field starts with a text and its mentions, and can be cleared', async () => {
  const {field, input} = await setUp({content: '@小明 @小红 好', atUsers: [ming]});
  expect([field().props.value, input.atUserActiveList]).toEqual(['@小明 @小红 好', [ming]]);
  await act(async () => input.cleanTextInput());
  expect([field().props.value, input.content, input.atUserActiveList]).toEqual(['', '', []]);
});

test('the chosen user is inserted at the cursor', async () => {
  const {field, input} = await setUp({content: '你好吗'});
  await act(async () => {
    fireEvent(field(), 'selectionChange', {nativeEvent: {selection: {start: 2, end: 2}}});
    input.handleChooseAtCallback();
    input.handleChooseAtCallback(ming);
  });
  expect(field().props).toMatchObject({value: '你好@小明 吗', selection: {start: 6, end: 6}});
});

test('a word that is being composed on iOS is not changed', async () => {
  const {field, input} = await setUp();
  await type('@xu\u2006duo');
  expect(field().props.value).toBe('@xu\u2006duo');
  // the result must not contain `\u2006`: the field would treat a stored text with this space as still being composed
  expect(input.peek().content).toBe('@xuduo');
  await act(async () => void expect(input.content).toBe('@xuduo'));
});

test('a word that is being composed in a browser is not changed until the text is read', async () => {
  const {field, input} = await setUp({content: '@小明 ', atUsers: [ming]});
  await type('@小明  ni', true);
  expect(field().props.value).toBe('@小明  ni');
  await act(async () => void expect(input.content).toBe('@小明 ni'));
  expect(field().props.value).toBe('@小明 ni');
});

test.each([
  ['filled up by pasting', '一二', '一二三四五', 1],
  ['full and partly replaced by pasting', '一二三四五', '一六七四五', 1],
  ['extended by pasting, but not full', '一二', '一二三四', 0],
  ['filled up by typing', '一二三四', '一二三四五', 0],
  ['filled up by one emoji', '一二三', '一二三😀', 0],
  ['still full after a deletion', '一二三四五六七', '一二三四五', 0],
])('a text %s (from "%s" to "%s") gives %i warnings that it may have been cut', async (_how, content, next, times) => {
  jest.clearAllMocks();
  await setUp({content, maxLength: 5});
  await type(next);
  expect(jest.mocked(showToast).mock.calls).toEqual(Array(times).fill([{text: '同学，你话太多了'}]));
});
