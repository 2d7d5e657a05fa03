import {fireEvent, render, screen} from '@testing-library/react-native';
import type {ComponentType} from 'react';
import {showGuidance} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {PingppModule} from '@/app/platform/nativeModules';
import {type AppStore, captureState, setStore} from '@/app/services/currentStore';
import type {Backend} from '@/backend/backend';
import {idFromName} from '@/backend/ids';
import {feedId} from '@/backend/seeds/articles';
import {createTestBackend, delayResponse, settle, signIn} from '@/backend/testBackend.fixture';
import {runCloudFunc} from '@/packages/common/cloud/run';
import {failNextCall} from '@/packages/content/actions/networkTrouble.fixture';
import {smsCodeOf} from '@/packages/user/actions/startUserStore.fixture';
import {getPayInfo, setPayInfo, setUserInfo, updatePayInfo} from '../PayActions';
import {ChooseMoney} from './ChooseMoney';
import {ChoosePayChannel} from './ChoosePayChannel';
import {ChooseResult} from './ChooseResult';
import {InputMoney} from './InputMoney';
import {InputVerifyCode} from './InputVerifyCode';
import {payFromWallet} from './payFromWallet';
import {finishTip, tipOnce} from './tipOnce';

jest.mock('@/app/components/overlays/DialogManager', () => ({showGuidance: jest.fn(), hideGuide: jest.fn()}));
jest.mock('@/app/components/overlays/Toast', () => ({showToast: jest.fn()}));

const CHARGE = 'wexaCreatePayChargeInfo';
const toasts = () => (showToast as jest.Mock).mock.calls.map(([{text}]) => text);
const steps = () => (showGuidance as jest.Mock).mock.calls.map(([{guidanceType}]) => guidanceType);

let backend: Backend;

async function show(Step: ComponentType, amount = 100) {
  updatePayInfo({amount});
  render(<Step />);
  await settle();
}
async function press(text: string, time?: number) {
  fireEvent.press(screen.getByText(text));
  await settle(time);
}

beforeEach(async () => {
  jest.clearAllMocks();
  backend = await createTestBackend();
  await signIn(backend, '沈砚秋');
  setPayInfo({feedId: feedId('外婆的秤'), subject: '外婆的秤', body: '', goodsType: 'reward'});
  setUserInfo({id: idFromName('沈砚秋'), phone: '13800000002'});
});

test('a typed amount is converted to whole cents', async () => {
  await show(InputMoney);
  const field = screen.getByPlaceholderText('0.00');
  for (const little of ['', '0', '0.09']) {
    fireEvent.changeText(field, little);
    await press('确认支付');
  }
  expect(toasts()).toEqual(Array(3).fill('金额最少为0.1元'));
  const given: [typed: string, cents: number][] = [
    ['0.1', 10],
    ['1.10', 110],
    ['8.29', 829],
    ['1。50', 150],
    ['2．5', 250],
    ['1000', 99999],
  ];
  for (const [typed, cents] of given) {
    fireEvent.changeText(field, typed);
    await press('确认支付', 300);
    expect(getPayInfo().amount).toBe(cents);
  }
  expect(steps()).toEqual(given.map(() => 'reward_choosePayChannel'));
});

test('the user has to choose one of the fixed amounts', async () => {
  await show(ChooseMoney);
  await press('确认支付');
  expect(toasts()).toEqual(['请先选择金额']);
  await press('￥2');
  await press('￥20');
  await press('确认支付');
  expect([getPayInfo().amount, steps()]).toEqual([2000, ['reward_choosePayChannel']]);
});

test.each([
  [{pay_result: 'success'}, [], ['reward_paySuccess']],
  [{pay_result: 'user_cancel'}, ['支付已取消'], []],
  [{pay_result: 'fail'}, [], []],
])('the result %j of a provider shows a toast, the last step or nothing', async (result, told, shown) => {
  jest.spyOn(PingppModule, 'createPayment').mockImplementationOnce((_charge, answer) => answer(JSON.stringify(result)));
  await show(ChoosePayChannel);
  await press('支付宝支付');
  expect([toasts(), steps()]).toEqual([told, shown]);
});

test('a payment without the provider’s app, or refused by the backend, shows a toast', async () => {
  await show(ChoosePayChannel);
  for (const channel of ['wx', 'alipay']) {
    backend.control.answer({func: CHARGE, answer: {code: 0, charge: {channel}}});
    await press(channel === 'wx' ? '微信支付' : '支付宝支付');
  }
  backend.control.answer({func: CHARGE, error: {code: 1, message: '订单太多'}});
  await press('微信支付');
  backend.control.answer({func: CHARGE, answer: {}});
  await press('微信支付');
  expect([toasts(), steps()]).toEqual([['请先安装微信', '订单太多', '创建订单失败'], []]);
});

test('every payment channel reports that the article was deleted', async () => {
  backend.db.update('Feed', feedId('外婆的秤'), {active: 2});
  await show(ChoosePayChannel);
  await press('微信支付');
  await press('支付宝支付');
  screen.unmount();
  await show(ChooseResult);
  await press('确认支付');
  expect([toasts(), steps()]).toEqual([Array(3).fill('此文章已被删除'), []]);
});

test('the wallet can be chosen only when its balance is known and sufficient', async () => {
  const arrive = delayResponse(backend, {func: 'wexaFetchUserWalletInfo'});
  await show(ChoosePayChannel, 100);
  await press('钱包支付（余额:–元）');
  await arrive();
  expect([steps(), screen.queryByText('余额不足')]).toEqual([[], null]);
  fireEvent.press(screen.getByText(/钱包支付（余额:[1-9]/));
  expect(steps()).toEqual(['reward_chooseResult']);
  screen.unmount();
  await show(ChoosePayChannel, 1_000_000);
  fireEvent.press(screen.getByText('余额不足'));
  expect(steps()).toEqual(['reward_chooseResult']);
});

test('a balance that fails to load does not count as insufficient, and can be reloaded', async () => {
  backend.control.answer({func: 'wexaFetchUserWalletInfo', error: {code: 1, message: ''}, times: 1});
  await show(ChoosePayChannel);
  expect(screen.queryByText('余额不足')).toBeNull();
  await press('点击重新加载');
  fireEvent.press(screen.getByText(/钱包支付（余额:[1-9]/));
  expect(steps()).toEqual(['reward_chooseResult']);
});

test('the result of a payment does not show to another user who has signed in since', async () => {
  let user = 'u1';
  setStore({getState: () => ({user: {activeUser: user}})} as unknown as AppStore);
  let finish: (result: string) => void = () => undefined;
  jest.spyOn(PingppModule, 'createPayment').mockImplementationOnce((_charge, answer) => {
    finish = answer;
  });
  await show(ChoosePayChannel);
  await press('支付宝支付');
  const button = {handleLoading: jest.fn()};
  const arrive = delayResponse(backend, {func: CHARGE});
  const other = feedId('食堂阿姨的数学');
  const paying = payFromWallet({...getPayInfo(), feedId: other}, button as never);
  await settle();
  user = 'u2';
  finish(JSON.stringify({pay_result: 'success'}));
  await arrive();
  await paying;
  expect([backend.db.count('Reward', {feed: other, user: idFromName('沈砚秋')}), steps()]).toEqual([1, []]);
  setStore(undefined as unknown as AppStore);
});

test.each([
  ['whose request got no response', () => failNextCall(backend, 'wexaGetPayCheckSmsCode', 'not answered')],
  [
    'that was sent before the user opened the card again',
    () => show(InputVerifyCode, 5000).then(() => screen.unmount()),
  ],
])('a code %s can be used', async (_, send) => {
  await send();
  await show(InputVerifyCode, 5000);
  fireEvent.changeText(screen.getByLabelText('验证码'), smsCodeOf(backend, '13800000002'));
  await press('验证并支付');
  expect(steps()).toEqual(['reward_paySuccess']);
});

test('a code that was not sent can be requested again', async () => {
  const func = 'wexaGetPayCheckSmsCode';
  backend.control.answer({func, answer: {code: 5, message: '今天发得太多了'}});
  await show(InputVerifyCode, 5000);
  await press('验证并支付');
  expect(toasts()).toEqual(['今天发得太多了', '请先获取验证码']);
  backend.control.answer({func});
  await press('重新发送');
  await press('60s');
  expect(backend.control.calls().filter(call => call.func === func)).toHaveLength(2);
  expect(screen.getByText('已发送至 138****0002')).toBeTruthy();
});

const EARLIER = '作者已收到你之前的赞赏了哦\n￥20支付没有成功哦';
const tips = () => backend.db.find('Reward', {user: idFromName('沈砚秋'), feed: feedId('外婆的秤')});
const tipsAfter = (before: object[]) =>
  tips()
    .slice(before.length)
    .map(({amount}) => amount);

test.each([
  [ChooseResult, '确认支付'],
  [ChoosePayChannel, '微信支付'],
])('an earlier tip whose response was lost does not count as a tip of another amount (%p)', async (Step, button) => {
  const paying = jest.spyOn(PingppModule, 'createPayment');
  paying.mockImplementation((_charge, answer) => answer(JSON.stringify({pay_result: 'success'})));
  const before = tips();
  updatePayInfo({amount: 100});
  backend.control.answer({func: CHARGE, error: {code: 124, message: ''}, times: 1});
  await expect(tipOnce(getPayInfo(), 'balance')).rejects.toMatchObject({code: 124});
  await runCloudFunc(CHARGE, {...getPayInfo(), channel: 'balance'});

  await show(Step, 2000);
  await press(button);
  expect([toasts(), steps(), tipsAfter(before)]).toEqual([[EARLIER], [], [100]]);
  expect(paying).not.toHaveBeenCalled();
  await press(button);
  expect([toasts(), steps()]).toEqual([[EARLIER], ['reward_paySuccess']]);
  expect(backend.control.calls().findLast(({func}) => func === CHARGE)?.params).toMatchObject({amount: 2000});
  paying.mockRestore();
});

test.each([
  ['balance', EARLIER],
  ['wx', '创建订单失败'],
] as const)(
  'an amount that was chosen while another payment runs (%s) is not reported as paid',
  async (channel, told) => {
    const paying = jest.spyOn(PingppModule, 'createPayment');
    updatePayInfo({amount: 100});
    const arrive = delayResponse(backend, {func: CHARGE});
    const first = tipOnce(getPayInfo(), channel);
    await show(ChoosePayChannel, 2000);
    await press('微信支付');
    await arrive();
    expect([toasts(), steps()]).toEqual([[told], []]);
    expect(paying).not.toHaveBeenCalled();
    expect((await first).code).toBe(0);
    await finishTip(getPayInfo(), captureState());
    paying.mockRestore();
  },
);

test('a wallet payment reports a failure if it had to wait for the abandoned payment of a provider', async () => {
  const arrive = delayResponse(backend, {func: CHARGE});
  await show(ChoosePayChannel);
  await press('微信支付');
  screen.unmount();
  await show(ChooseResult);
  await press('确认支付');
  await arrive();
  expect([toasts(), steps()]).toEqual([[], ['reward_payFail']]);
});

test('a large tip needs no new code if the payment fails after the code was accepted', async () => {
  await signIn(backend, '沈砚秋');
  backend.control.answer({func: CHARGE, answer: {code: 30001, message: '系统繁忙'}, times: 1});
  await show(InputVerifyCode, 5000);
  fireEvent.changeText(screen.getByLabelText('验证码'), backend.control.objects('SmsCode').at(-1)?.code);
  await press('验证并支付');
  await press('验证并支付');
  expect([toasts(), steps()]).toEqual([['验证码已发送', '系统繁忙'], ['reward_paySuccess']]);
});

test.each([
  ['cancelled', () => ({code: 0, charge: {channel: 'alipay'}})],
  ['refused', () => ({code: 30001, message: '余额不足'})],
  ['abandoned', () => ({code: 0, charge: {channel: 'alipay'}})],
])('after a payment has ended (%s), a tip from another device does not count as the next one', async (end, answer) => {
  const cancelled = JSON.stringify({pay_result: 'user_cancel'});
  jest.spyOn(PingppModule, 'createPayment').mockImplementationOnce((_charge, tell) => tell(cancelled));
  const arrive = delayResponse(backend, {func: CHARGE, answer: answer()});
  await show(ChoosePayChannel);
  await press('支付宝支付');
  if (end === 'abandoned') screen.unmount();
  await arrive();
  await runCloudFunc(CHARGE, {...getPayInfo(), channel: 'balance'});
  const before = tips();
  await tipOnce(getPayInfo(), 'balance');
  expect(tipsAfter(before)).toEqual([100]);
});
