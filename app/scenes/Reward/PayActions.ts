import {runCloudFunc} from '@/app/services/cloud';
import type {AnswerOf, FunctionName, ParamsOf} from '@/packages/common/contract';
import {count, take, text} from '@/packages/common/kinds';
import {plain} from '@/packages/common/plain';

/** How a tip is paid. */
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

/** The tip that is being given; its amount, in cents, comes with the first step. */
export type PayInfo = Omit<ParamsOf<'wexaCreatePayChargeInfo'>, 'channel'>;

/** Who pays. */
export interface PayingUser {
  id?: string;
  phone?: string;
}

// What the steps share: each is built anew in place of the one before. The next tip overwrites it.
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
  /** Only for a call that was refused or never arrived. */
  onFailed?: (error: any) => void;
}

type Asked<N extends FunctionName, Answer = AnswerOf<N>> = ParamsOf<N> & Callbacks<Answer>;

async function tell<Answer>(call: Promise<Answer>, {onSuccess, onFailed}: Callbacks<Answer>): Promise<void> {
  let answer: Answer;
  try {
    answer = await call;
  } catch (error) {
    return onFailed?.(error);
  }
  try {
    onSuccess?.(answer);
  } catch (error) {
    // The money has gone: whoever asked must not hear of a failure, or he pays again. Nobody catches this one.
    Promise.reject(error);
  }
}

/** The sentence for people is shown as it is, so it has to be one. */
const readMessage = <Answer extends {message?: string}>(answer: Answer): Answer => ({
  ...answer,
  message: take(text, answer?.message),
});

type Charge = Asked<'wexaCreatePayChargeInfo'>;
export const createPayCharge = ({feedId, subject, body, amount, channel, goodsType, ...told}: Charge) => {
  const charge = {feedId, subject, body, amount, channel, goodsType};
  return tell(runCloudFunc('wexaCreatePayChargeInfo', charge).then(readMessage), told);
};

type Wallet = Asked<'wexaFetchUserWalletInfo', {code: number; wallet: {balance: number}}>;
export const fetchWalletInfo = ({userId, ...told}: Wallet) => {
  const answer = runCloudFunc('wexaFetchUserWalletInfo', {userId});
  return tell(
    answer.then(({code, wallet}) => ({code, wallet: {balance: take(count, wallet?.balance)}})),
    told,
  );
};

/** Sends a code to the phone of who pays much. */
export const fetchVerifyCode = ({mobilePhoneNumber, amount, ...told}: Asked<'wexaGetPayCheckSmsCode'>) =>
  tell(runCloudFunc('wexaGetPayCheckSmsCode', {mobilePhoneNumber, amount}).then(readMessage), told);

export const matchVerifyCode = ({mobilePhoneNumber, code, ...told}: Asked<'wexaVerifyPayCheckSmsCode'>) =>
  tell(runCloudFunc('wexaVerifyPayCheckSmsCode', {mobilePhoneNumber, code}), told);
