import {runCloudFunc} from '@/app/services/cloud';
import type {AnswerOf, FunctionName, ParamsOf} from '@/packages/common/contract';
import {plain} from '@/packages/common/plain';
import {count, parse, text} from '@/packages/common/schemas';

export const PAY_TYPE = {
  ALIPAY: 'alipay',
  WX: 'wx',
  BALANCE: 'balance',
  WX_LITE: 'wx_lite',
  COMBINDPAY: 'combindpay',
  WX_PUB_QR: 'wx_pub_qr',
  ALIPAY_QR: 'alipay_qr',
} as const;

export const GOODS_TYPE = {NORMAL: 'normal', REWARD: 'reward', SERVICE: 'service'} as const;

export const CHARGE_STATUS = {CREATED: 1, PAYED: 2} as const;

/** The tip that the user is paying. The first step sets its amount, in cents. */
export type PayInfo = Omit<ParamsOf<'wexaCreatePayChargeInfo'>, 'channel'>;

export interface PayingUser {
  id?: string;
  phone?: string;
}

// Data that the payment steps share, because each step replaces the one before. The next tip overwrites it.
let payInfo = {} as PayInfo;
let payingUser: PayingUser | undefined;
let rewardSuccessCallback: (() => void) | undefined;

export const getPayInfo = () => payInfo;
export const setPayInfo = (info: Omit<PayInfo, 'amount'>) => {
  payInfo = info as PayInfo;
};
export const updatePayInfo = (fields: Partial<PayInfo>) => {
  payInfo = {...payInfo, ...fields};
};

/** The user who pays the tip. */
export const getUserInfo = () => payingUser;
/** Takes a record or a plain object. */
export const setUserInfo = (user?: PayingUser) => {
  payingUser = plain<PayingUser | undefined>(user);
};
export const updateUserInfo = (fields: PayingUser) => {
  payingUser = {...payingUser, ...fields};
};

export const getRewardSuccessCallback = () => rewardSuccessCallback;
export const setRewardSuccessCallback = (callback: () => void) => {
  rewardSuccessCallback = callback;
};

interface Callbacks<Answer> {
  onSuccess?: (answer: Answer) => void;
  /** Called only if the request failed, not for an error in `onSuccess`. */
  onFailed?: (error: any) => void;
}

type ParamsWithCallbacks<N extends FunctionName, Answer = AnswerOf<N>> = ParamsOf<N> & Callbacks<Answer>;

async function reportResult<Answer>(call: Promise<Answer>, {onSuccess, onFailed}: Callbacks<Answer>): Promise<void> {
  let answer: Answer;
  try {
    answer = await call;
  } catch (error) {
    return onFailed?.(error);
  }
  try {
    onSuccess?.(answer);
  } catch (error) {
    // The request has succeeded. `onFailed` would make the user pay again, so the error goes to the global error
    // handler.
    Promise.reject(error);
  }
}

/** Removes a `message` that isn't a text, because callers show it to the user. */
const readMessage = <Answer extends {message?: string}>(answer: Answer): Answer => ({
  ...answer,
  message: parse(text, answer?.message),
});

type Charge = ParamsWithCallbacks<'wexaCreatePayChargeInfo'>;
export const createPayCharge = ({feedId, subject, body, amount, channel, goodsType, ...callbacks}: Charge) => {
  const charge = {feedId, subject, body, amount, channel, goodsType};
  return reportResult(runCloudFunc('wexaCreatePayChargeInfo', charge).then(readMessage), callbacks);
};

type Wallet = ParamsWithCallbacks<'wexaFetchUserWalletInfo', {code: number; wallet: {balance: number}}>;
export const fetchWalletInfo = ({userId, ...callbacks}: Wallet) => {
  const answer = runCloudFunc('wexaFetchUserWalletInfo', {userId});
  return reportResult(
    answer.then(({code, wallet}) => ({code, wallet: {balance: parse(count, wallet?.balance)}})),
    callbacks,
  );
};

/** Sends the code that a large payment needs to the payer's phone. */
export const fetchVerifyCode = ({
  mobilePhoneNumber,
  amount,
  ...callbacks
}: ParamsWithCallbacks<'wexaGetPayCheckSmsCode'>) =>
  reportResult(runCloudFunc('wexaGetPayCheckSmsCode', {mobilePhoneNumber, amount}).then(readMessage), callbacks);

/** Checks the code that the payer has typed. */
export const matchVerifyCode = ({
  mobilePhoneNumber,
  code,
  ...callbacks
}: ParamsWithCallbacks<'wexaVerifyPayCheckSmsCode'>) =>
  reportResult(runCloudFunc('wexaVerifyPayCheckSmsCode', {mobilePhoneNumber, code}), callbacks);
