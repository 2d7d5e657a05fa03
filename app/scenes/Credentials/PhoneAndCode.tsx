import type {useForm} from '@/app/components/form/useForm';
import {hideKeyboard} from '@/app/platform/keyboard';
import type {ModifyUserProfileProvidedProps} from '@/packages/user/containers/ModifyUserProfileContainer';
import {PhoneInput} from '../Account/PhoneInput';
import {requestSmsCodeClicked} from '../Account/requestSmsCodeClicked';
import {SmsCodeInput} from '../Account/SmsCodeInput';

export interface CodeFields {
  phone: string;
  findPasswordCode: string;
}

const OFFLINE = -1;

/**
 * The phone number to which the last code was sent. To reset a password, the backend checks only the code, so the page
 * must compare the numbers.
 */
let sentTo: string | undefined;

/** After an app start `sentTo` is unknown; a code must not be refused for this reason. */
export const isCodeForOtherPhone = (phone: string) => sentTo !== undefined && phone !== sentTo;

interface PhoneAndCodeProps {
  form: Pick<ReturnType<typeof useForm<CodeFields>>, 'field' | 'values'>;
  requestSmsCode: ModifyUserProfileProvidedProps['requestSmsCode'];
}

export function PhoneAndCode({form: {field, values}, requestSmsCode}: PhoneAndCodeProps) {
  const {phone = ''} = values;

  async function askForCode() {
    hideKeyboard();
    const before = sentTo;
    sentTo = phone;
    try {
      await requestSmsCodeClicked(requestSmsCode, {smsType: 'forgot_password', phoneNum: phone});
    } catch (error: any) {
      // without a response the code may have been sent all the same
      if (error?.code !== OFFLINE) sentTo = before;
      throw error;
    }
  }
  return (
    <>
      <PhoneInput {...field('phone')} placeholder="请输入手机号码" />
      <SmsCodeInput
        {...field('findPasswordCode')}
        placeholder="请输入6位验证码"
        maxLength={6}
        countDown={60}
        phone={phone}
        getSmsAuthCode={askForCode}
      />
    </>
  );
}
