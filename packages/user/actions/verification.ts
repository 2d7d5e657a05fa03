import {action, type Thunk} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import {isRefused} from '@/packages/common/contract/refusals';
import type {ActionParams} from '@/packages/common/params';
import {canGetSmsCode} from '../api/phoneNumbers';
import * as users from '../api/users';
import * as api from '../api/verification';

const isNumberTaken = (phoneNum: string) => users.isUserRegistered({username: phoneNum, verifyPhoneNum: true});

export const requestSmsCode =
  ({phoneNum, smsType = 'login'}: ActionParams<{phoneNum: string; smsType?: api.SmsType}>): Thunk<Promise<'succeed'>> =>
  async () => {
    if (!canGetSmsCode(phoneNum)) throw {code: 2, msg: 'Invalid phone number'};
    if ((smsType === 'register' || smsType === 'bind_mobile') && (await isNumberTaken(phoneNum))) {
      throw {code: 1, msg: 'Already Registered'};
    }
    await api.requestSmsCode({phone: phoneNum, smsType});
    return 'succeed';
  };

const WRONG_CODE = 603;

export const resetPwdWithSmsCode =
  (params: ActionParams<{phoneNum: string; randCode: string; password: string}>): Thunk<Promise<void>> =>
  async () => {
    const {phoneNum: phone, randCode, password} = params;
    await api.verifySmsCode({smsType: 'forgot_password', phone, randCode});
    const attempt = JSON.stringify([phone, randCode, password]);
    try {
      await api.resetPwdBySmsCode({randCode, password});
    } catch (error: any) {
      // without a clear response, the backend may have set the password and used up the code: remember the attempt, so
      // that the user can repeat it with the same code
      if (!isRefused(error)) api.setPendingPasswordReset(attempt);
      const mayBeSet = error?.code === WRONG_CODE && attempt === api.getPendingPasswordReset();
      if (!mayBeSet || !(await api.isPasswordOf({phone, password}))) throw error;
    }
    api.setPendingPasswordReset();
  };

export const resetPwdByEmail =
  ({email}: ActionParams<{email: string}>): Thunk<Promise<void>> =>
  () =>
    api.resetPwdByEmail({email});

/** Sends an e-mail with a link that verifies the address. */
export const sendVerifiedEmail =
  ({email}: ActionParams<{email: string}>): Thunk<Promise<unknown>> =>
  () =>
    api.sendVerifiedEmail({email});

export const verifyPhoneNumber =
  ({randCode}: ActionParams<{randCode: string}>): Thunk<Promise<'Succeed'>> =>
  () =>
    api.verifyPhoneNumber({randCode});

/**
 * The last binding whose code was accepted. The service accepts a code only once: if storing the phone number then
 * fails, a retry must not send the code again.
 */
let verifiedBinding: string | undefined;

export const bindMobilePhoneNum = asyncAction(
  'bindMobilePhoneNum',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, params}: ActionContext<{userId: string; phoneNum: string; randCode: string}>): Promise<void> => {
    const {userId, phoneNum, randCode} = params;
    if (await isNumberTaken(phoneNum)) throw {errCode: 1, msg: 'Already Used'};
    const binding = JSON.stringify(params);
    if (binding !== verifiedBinding) await api.verifySmsCode({smsType: 'bind_mobile', phone: phoneNum, randCode});
    verifiedBinding = binding;
    const {userInfo} = await users.bindMobilePhoneNum({userId, phoneNum});
    dispatch(withCacheClear(action('UPDATE_USER_BASIC_INFO', {userInfo})));
  },
);

export const bindEmailAddress = asyncAction(
  'bindEmailAddress',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, params: {userId, email}}: ActionContext<{userId: string; email: string}>): Promise<'Succeed'> => {
    const {userInfo} = await users.bindEmailAddress({userId, email});
    dispatch(withCacheClear(action('UPDATE_USER_BASIC_INFO', {userInfo})));
    return 'Succeed';
  },
);
