import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {showToast} from '@/app/components/overlays/Toast';
import {runCloudFunc} from '@/app/services/cloud';
import {createAppStore} from '@/app/store/createAppStore';
import RecommendFormScene from './RecommendFormScene';

jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));
jest.mock('@/app/services/analytics', () => ({collectStatDatas: jest.fn()}));
jest.mock('@/app/services/cloud', () => ({runCloudFunc: jest.fn(() => Promise.reject({code: -1}))}));
jest.mock('@/app/router', () => ({open: jest.fn(), useScene: () => ({id: 's1'}), setStatusBar: jest.fn()}));

const close = jest.fn();
const send = jest.fn();
const press = (text: string) => act(async () => void fireEvent.press(screen.getByText(text)));
const lastToast = () => jest.mocked(showToast).mock.lastCall?.[0]?.text;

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
  ['a successful recommendation closes the form', async () => ({code: 0}), '推荐成功', [['真切', 's1']]],
  // `undefined` instead of the typed message, because the backend keeps the message of the earlier recommendation
  ['an article recommended earlier closes the form', async () => ({code: 1}), '已推荐此文章', [[undefined, 's1']]],
  ['another response code keeps the form open', async () => ({code: 403}), '推荐失败', []],
  ['an empty response keeps the form open', async () => undefined, '推荐失败', []],
  // error codes are unrelated to response codes: this 1 doesn't mean "recommended earlier"
  ['an error keeps the form open', async () => Promise.reject({code: 1}), '推荐失败', []],
  ['a lost response keeps the form open', async ({onFailed}: any) => onFailed({code: -1}), '网络错误', []],
])('%s', async (_, answer, text, closed) => {
  send.mockImplementationOnce(answer);
  show({recommendMsg: '真切'});
  await press('完成');
  expect([lastToast(), close.mock.calls]).toEqual([text, closed]);
});

test('a message may have up to 70 characters, and a second tap does not send it again', async () => {
  send.mockResolvedValue({code: 0});
  show({operation: 'update', recommendMsg: '很好'});
  const input = await screen.findByDisplayValue('很好');
  fireEvent.changeText(input, '好'.repeat(71));
  await press('完成');
  expect([lastToast(), send.mock.calls.length]).toEqual(['好像有点太长了啦', 0]);
  fireEvent.changeText(input, '好'.repeat(70));
  await press('同时转发到我的动态');
  await press('完成');
  await press('完成');
  expect([lastToast(), send.mock.calls.length]).toEqual(['修改成功', 1]);
  expect(send).toHaveBeenCalledWith(
    expect.objectContaining({recommendMsg: '好'.repeat(70), type: 'update', repostFlag: true}),
  );
  expect(close).toHaveBeenCalledTimes(1);
});

test.each(['另一位版主刚写的', ''])(
  'editing begins with the newest message, which another manager has set to "%s"',
  async text => {
    jest.mocked(runCloudFunc).mockResolvedValueOnce({metadata: {recommendMsg: text}} as never);
    show({operation: 'update', recommendMsg: '很好'});
    expect((await screen.findByPlaceholderText('输入推荐该篇文章的理由')).props.value).toBe(text);
  },
);
