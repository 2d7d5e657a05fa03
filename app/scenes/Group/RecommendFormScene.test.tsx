import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {showToast} from '@/app/components/overlays/Toast';
import {createAppStore} from '@/app/store/createAppStore';
import RecommendFormScene from './RecommendFormScene';

jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/services/analytics', () => ({collectStatDatas: jest.fn()}));
jest.mock('@/app/router', () => ({open: jest.fn(), useScene: () => ({id: 's1'}), setStatusBar: jest.fn()}));

const close = jest.fn();
const send = jest.fn();
const press = (text: string) => act(async () => void fireEvent.press(screen.getByText(text)));
const told = () => jest.mocked(showToast).mock.lastCall?.[0]?.text;

beforeEach(() => jest.clearAllMocks());

const show = (props: object = {}) =>
  render(
    <Provider store={createAppStore() as any}>
      <RecommendFormScene
        feedId="f1"
        groupId="g1"
        contributionIntoRecommendation={send}
        fetchRecommendsWhenPostSucceed={close}
        {...props}
      />
    </Provider>,
  );

test.each([
  ['an answer', async () => ({code: 0}), '推荐成功', [['真切', 's1']]],
  // with other words
  ['an article that was recommended before', async () => ({code: 1}), '已推荐此文章', [[undefined, 's1']]],
  ['another refusal', async () => ({code: 403}), '推荐失败', []],
  ['no answer', async () => undefined, '推荐失败', []],
  // the backend's errors have numbers of their own
  ['an error', async () => Promise.reject({code: 1}), '推荐失败', []],
])('after %s', async (_, answer, text, closed) => {
  send.mockImplementationOnce(answer);
  show({recommendMsg: '真切'});
  await press('完成');
  expect([told(), close.mock.calls]).toEqual([text, closed]);
});

test('a changed message may have 70 characters; what went out is not sent again while the page closes', async () => {
  send.mockResolvedValue({code: 0});
  show({operation: 'update', recommendMsg: '很好'});
  const input = screen.getByDisplayValue('很好');
  fireEvent.changeText(input, '好'.repeat(71));
  await press('完成');
  expect([told(), send.mock.calls.length]).toEqual(['好像有点太长了啦', 0]);
  fireEvent.changeText(input, '好'.repeat(70));
  await press('同时转发到我的动态');
  await press('完成');
  await press('完成');
  expect([told(), send.mock.calls.length]).toEqual(['修改成功', 1]);
  expect(send).toHaveBeenCalledWith(
    expect.objectContaining({recommendMsg: '好'.repeat(70), type: 'update', repostFlag: true}),
  );
  expect(close).toHaveBeenCalledTimes(1);
});
