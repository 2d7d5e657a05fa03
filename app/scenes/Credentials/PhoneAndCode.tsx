import type {useForm} from '@/app/components/form/useForm';
import {hideKeyboard} from '@/app/platform/keyboard';
import type {ModifyUserProfileGiven} from '@/packages/user/containers/ModifyUserProfileContainer';
import {PhoneInput} from '../Account/PhoneInput';
import {requestSmsCodeClicked} from '../Account/requestSmsCodeClicked';
import {SmsCodeInput} from '../Account/SmsCodeInput';

export interface CodeFields {
  phone: string;
  findPasswordCode: string;
}

const OFFLINE = -1;

/** A new password needs the code alone, so the page has to know whose it is; also when it was left meanwhile. */
let sentTo: string | undefined;

/** After a restart nobody knows, and a right code must not be refused. */
export const isCodeOfAnother = (phone: string) => sentTo !== undefined && phone !== sentTo;

interface PhoneAndCodeProps {
  form: Pick<ReturnType<typeof useForm<CodeFields>>, 'field' | 'values'>;
  requestSmsCode: ModifyUserProfileGiven['requestSmsCode'];
}

/** The fields in which somebody shows that a number is his. */
export function PhoneAndCode({form: {field, values}, requestSmsCode}: PhoneAndCodeProps) {
  const {phone = ''} = values;

  async function askForCode() {
    hideKeyboard();
    const before = sentTo;
    sentTo = phone;
    try {
      await requestSmsCodeClicked(requestSmsCode, {smsType: 'forgot_password', phoneNum: phone});
    } catch (error: any) {
      // without an answer the code may be on its way all the same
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
