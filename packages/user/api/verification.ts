import {library} from '@/packages/common/cloud/library';
import {isRefused} from '@/packages/common/contract/refusals';

export type SmsType = 'login' | 'register' | 'bind_mobile' | 'forgot_password';

interface Phone {
  phone: string;
}

export async function leanRequestLoginSmsCode({phone}: Phone): Promise<void> {
  const AV = await library();
  await AV.User.requestLoginSmsCode(phone);
}

export async function leanRequestRegisterSmsCode({phone}: Phone): Promise<'Succeed'> {
  const AV = await library();
  await AV.Cloud.requestSmsCode(phone);
  return 'Succeed';
}

export async function leanRequestResetPwdSmsCode({phone}: Phone): Promise<void> {
  try {
    const AV = await library();
    await AV.User.requestPasswordResetBySmsCode(phone);
  } catch (error: any) {
    throw error?.code === 213 ? new Error('手机号暂未注册') : error;
  }
}

const requests: Record<SmsType, (params: Phone) => Promise<unknown>> = {
  login: leanRequestLoginSmsCode,
  register: leanRequestRegisterSmsCode,
  bind_mobile: leanRequestRegisterSmsCode,
  forgot_password: leanRequestResetPwdSmsCode,
};

export const requestSmsCode = async ({phone, smsType}: Phone & {smsType: SmsType}) => requests[smsType]?.({phone});

interface SmsCheck extends Phone {
  smsType: SmsType;
  randCode: string;
  appEnv?: string;
}

/** Checks a code for "register" and "bind_mobile". For the other purposes, the request that uses the code checks it. */
export async function verifySmsCode({smsType, phone, randCode, appEnv = 'prod'}: SmsCheck): Promise<void> {
  if (appEnv === 'prod' && (smsType === 'register' || smsType === 'bind_mobile')) {
    await leanVerifySmsCode({phone, randCode});
  }
}

export async function leanVerifySmsCode({phone, randCode}: Phone & {randCode: string}): Promise<void> {
  const AV = await library();
  await AV.Cloud.verifySmsCode(randCode, phone);
}

const FORGET_AFTER = 5 * 60_000;

let pendingReset: string | undefined;
let expiryTimer: ReturnType<typeof setTimeout> | undefined;

/** The last password reset that got no response. It contains the password, so it stays in memory, for 5 minutes. */
export const getPendingPasswordReset = () => pendingReset;

export function setPendingPasswordReset(attempt?: string) {
  clearTimeout(expiryTimer);
  pendingReset = attempt;
  if (attempt) expiryTimer = setTimeout(setPendingPasswordReset, FORGET_AFTER);
}

export async function resetPwdBySmsCode({randCode, password}: {randCode: string; password: string}) {
  const AV = await library();
  return AV.User.resetPasswordBySmsCode(randCode, password);
}

/** Checks a password by a plain request, because the library's own login would replace the session. */
export async function isPasswordOf({phone, password}: Phone & {password: string}): Promise<boolean> {
  const AV = await library();
  const data = {mobilePhoneNumber: phone, password};
  try {
    await AV.request({method: 'POST', path: '/login', data});
    return true;
  } catch (error: any) {
    if (isRefused(error)) return false;
    throw error;
  }
}

export async function resetPwdByEmail({email}: {email: string}): Promise<void> {
  const AV = await library();
  await AV.User.requestPasswordReset(email);
}

/** Sends an e-mail with a link that verifies the address. */
export async function sendVerifiedEmail({email}: {email: string}) {
  const AV = await library();
  return AV.User.requestEmailVerify(email);
}

export async function verifyPhoneNumber({randCode}: {randCode: string}): Promise<'Succeed'> {
  const AV = await library();
  await AV.User.verifyMobilePhone(randCode);
  return 'Succeed';
}
