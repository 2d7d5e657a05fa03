import {useState} from 'react';
import {InputField, InputTypes} from '@/app/components/form/InputField';
import {removeSpace} from '@/app/components/form/inputText';
import {SubmitButton} from '@/app/components/form/SubmitButton';
import {useForm} from '@/app/components/form/useForm';
import {showToast} from '@/app/components/overlays/Toast';
import {hideKeyboard} from '@/app/platform/keyboard';
import {open, useScene} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {LoginContainer, type LoginProvidedProps} from '@/packages/user/containers/LoginContainer';
import {actionErrorMessage} from '../Account/errorMessage';
import {BindPhoneLayout} from './BindPhoneLayout';

const BindPhoneStepTwoView = () => <LoginContainer component={ValidatePassword} />;
export default BindPhoneStepTwoView;

const SHORTEST_PASSWORD = 6;

const refusals: Record<string, string> = {10003: '邮箱未验证', 10004: '该账号已被冻结', 210: '账号密码不匹配'};

/** Asks for the password before the phone number can be changed. */
function ValidatePassword({userInfo, loginWithPwd}: LoginProvidedProps) {
  const {isShowing} = useScene();
  const [pass, setPass] = useState('');
  const {field, submit, submitting} = useForm<{password: string}>('validatePass', {onSubmit: check});

  async function check({password}: {password?: string}) {
    hideKeyboard();
    if (!password) return;
    const checked = await outcome(loginWithPwd, {username: userInfo?.username ?? '', password});
    if (!isShowing()) return;
    if (!checked.ok)
      return showToast({text: refusals[checked.error?.code] ?? actionErrorMessage(checked.error, '密码错误')});
    open('BIND_PHONE_STEP_THREE', {type: 'replace', title: '绑定新的号码'});
    return true;
  }

  const isReady = pass.length >= SHORTEST_PASSWORD && !submitting;
  return (
    <BindPhoneLayout title="验证登录密码" isBusy={submitting}>
      <InputField
        {...field('password', removeSpace)}
        inputType={InputTypes.PASSWORD}
        editCallback={setPass}
        placeholder="验证登录密码"
        maxLength={16}
        autoComplete="current-password"
        onSubmitEditing={() => isReady && submit()}
      />
      <SubmitButton label="验证密码" disabled={!isReady} onPress={submit} />
    </BindPhoneLayout>
  );
}
