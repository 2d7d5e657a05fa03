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

test('begins with the mentions of a text, and empties itself', async () => {
  const {field, input} = await setUp({content: '@小明 @小红 好', atUsers: [ming]});
  expect([field().props.value, input.atUserActiveList]).toEqual(['@小明 @小红 好', [ming]]);
  await act(async () => input.cleanTextInput());
  expect([field().props.value, input.content, input.atUserActiveList]).toEqual(['', '', []]);
});

test('puts somebody chosen where the cursor is', async () => {
  const {field, input} = await setUp({content: '你好吗'});
  await act(async () => {
    fireEvent(field(), 'selectionChange', {nativeEvent: {selection: {start: 2, end: 2}}});
    input.handleChooseAtCallback();
    input.handleChooseAtCallback(ming);
  });
  expect(field().props).toMatchObject({value: '你好@小明 吗', selection: {start: 6, end: 6}});
});

test('leaves a word alone that an iPhone has in parts', async () => {
  const {field, input} = await setUp();
  await type('@xu\u2006duo');
  expect(field().props.value).toBe('@xu\u2006duo');
  // what is kept or sent of it would be taken for a word in parts for ever
  expect(input.peek().content).toBe('@xuduo');
  await act(async () => void expect(input.content).toBe('@xuduo'));
});

test('leaves a word alone while it is being composed, and takes it when the text is asked for', async () => {
  const {field, input} = await setUp({content: '@小明 ', atUsers: [ming]});
  await type('@小明  ni', true);
  expect(field().props.value).toBe('@小明  ni');
  await act(async () => void expect(input.content).toBe('@小明 ni'));
  expect(field().props.value).toBe('@小明 ni');
});

test.each([
  ['pasted until it is full', '一二', '一二三四五', 1],
  ['pasted over a part of a full text', '一二三四五', '一六七四五', 1],
  ['pasted with room behind', '一二', '一二三四', 0],
  ['typed until it is full', '一二三四', '一二三四五', 0],
  ['filled by one sign that takes two places', '一二三', '一二三😀', 0],
  ['left full by a deletion elsewhere', '一二三四五六七', '一二三四五', 0],
])('says that there were too many words when a text is %s', async (_how, content, next, times) => {
  jest.clearAllMocks();
  await setUp({content, maxLength: 5});
  await type(next);
  expect(jest.mocked(showToast).mock.calls).toEqual(Array(times).fill([{text: '同学，你话太多了'}]));
});
