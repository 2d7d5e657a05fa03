import {showToast} from '@/app/components/overlays/Toast';
import {canGetSmsCode} from '@/packages/user/api/phoneNumbers';
import type {SmsType} from '@/packages/user/api/verification';
import {INVALID_PHONE_TEXT} from './AccountValidators';

interface SmsRequest {
  phoneNum: string;
  smsType: SmsType;
}

/** Requests an SMS code. The caller shows the message if the request fails. */
export async function requestSmsCodeClicked(
  requestSmsCode: (request: SmsRequest) => Promise<unknown>,
  request: SmsRequest,
): Promise<void> {
  if (!canGetSmsCode(request.phoneNum)) {
    showToast({text: INVALID_PHONE_TEXT});
    throw {code: 2, msg: 'Invalid phone number'};
  }
  await requestSmsCode(request);
  showToast({text: '验证码发送成功', type: 'success'});
}
