import type {Backend} from '@/backend/backend';
import {feedId} from '@/backend/seeds/articles';
import {createTestBackend, signIn} from '@/backend/testBackend.fixture';
import {UserInfo} from '@/packages/user/records/UserInfo';
import * as PayActions from './PayActions';

const tip = {
  feedId: feedId('外婆的秤'),
  subject: '外婆的秤',
  body: '',
  goodsType: 'reward',
  channel: 'balance',
} as const;

let backend: Backend;
beforeEach(async () => {
  backend = await createTestBackend();
  await signIn(backend, '沈砚秋');
});

test('payment data that a step has read doesn’t change when the next step updates it', () => {
  PayActions.updatePayInfo({amount: 500});
  expect(PayActions.getPayInfo()).toEqual({amount: 500});
  PayActions.setPayInfo(tip);
  const read = PayActions.getPayInfo();
  expect(read).not.toHaveProperty('amount');
  PayActions.updatePayInfo({amount: 100});
  expect([read.amount, PayActions.getPayInfo().amount]).toEqual([undefined, 100]);

  PayActions.setUserInfo(new UserInfo({id: 'u1', nickname: '林小满'}));
  PayActions.updateUserInfo({phone: '13800000001'});
  expect(PayActions.getUserInfo()).toMatchObject({id: 'u1', nickname: '林小满', phone: '13800000001'});
});

test('an error in `onSuccess` is not reported as a failed payment, because the user would pay again', async () => {
  const uncaught = jest.spyOn(Promise, 'reject').mockImplementation(() => undefined as never);
  const onFailed = jest.fn();
  const broken = () => {
    throw new Error('broken');
  };
  await PayActions.createPayCharge({...tip, amount: 100, onSuccess: broken, onFailed});
  expect([onFailed.mock.calls, uncaught.mock.calls]).toEqual([[], [[new Error('broken')]]]);
  uncaught.mockRestore();
  expect(backend.control.calls().at(-1)?.params).not.toHaveProperty('onSuccess');

  backend.control.answer({func: 'wexaCreatePayChargeInfo', error: {code: 1, message: 'refused'}});
  await PayActions.createPayCharge({...tip, amount: 100, onSuccess: broken, onFailed});
  expect(onFailed).toHaveBeenCalledTimes(1);
  await PayActions.createPayCharge({...tip, amount: 100});
});
