import {InputField, InputTypes} from '@/app/components/form/InputField';
import {removeSpace} from '@/app/components/form/inputText';
import {SubmitButton} from '@/app/components/form/SubmitButton';
import {useForm} from '@/app/components/form/useForm';
import {showToast} from '@/app/components/overlays/Toast';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';
import {hideKeyboard} from '@/app/platform/keyboard';
import {open, type SceneProps, useScene} from '@/app/router';
import {isRefused} from '@/packages/common/contract/refusals';
import {outcome} from '@/packages/common/outcome';
import {
  ModifyUserProfileContainer,
  type ModifyUserProfileProvidedProps,
} from '@/packages/user/containers/ModifyUserProfileContainer';
import {validatePassword, validatePhone, validateSmsCode} from '../Account/AccountValidators';
import {actionErrorMessage} from '../Account/errorMessage';
import {FindPasswordLayout} from './FindPasswordLayout';
import {type CodeFields, isCodeForOtherPhone, PhoneAndCode} from './PhoneAndCode';

type Given = SceneProps['FINDPASSWORD_VIEW'];

const FindPasswordStepTwoWrapper = (props: Given) => (
  <ModifyUserProfileContainer {...props} component={FindPasswordStepTwoForm} />
);
export default FindPasswordStepTwoWrapper;

interface PasswordFields extends CodeFields {
  password: string;
}

/** Resets the password of an account with an SMS code sent to its phone number. */
function FindPasswordStepTwoForm(props: Given & ModifyUserProfileProvidedProps) {
  const {logOut, userInfo, requestSmsCode, resetPwdWithSmsCode} = props;
  const {isShowing} = useScene();
  const form = useForm<PasswordFields>('FindPasswordStepTwoForm', {onSubmit: reset});
  const {field, values, submit, submitting} = form;
  // a new password ends the session: the user must not go back before the next page signs him out
  useBackToClose(submitting);

  async function reset({phone = '', findPasswordCode: randCode = '', password = ''}: Partial<PasswordFields>) {
    hideKeyboard();
    const mistake = validatePhone(phone) || validateSmsCode(randCode) || validatePassword(password);
    if (mistake) return showToast({text: mistake});
    if (isCodeForOtherPhone(phone)) return showToast({text: '无效短信验证码'});
    const send = () => outcome(resetPwdWithSmsCode, {phoneNum: phone, password, randCode});
    let done = await send();
    // without a response, the new password may already be set: a second call then confirms it
    if (!done.ok && !isRefused(done.error)) done = await send();
    if (!done.ok) return showToast({text: actionErrorMessage(done.error)});
    showToast({text: '密码修改成功', type: 'success'});
    if (!isShowing()) return;
    // resetting another account's password must not sign out the current user
    const isOwn = phone === userInfo.phone;
    open('FINDPASSWORD_STEP_THREE_VIEW', {type: 'replace', logOut: isOwn ? logOut : undefined});
    return true;
  }

  const isReady = Boolean(values.phone && values.findPasswordCode && values.password) && !submitting;
  return (
    <FindPasswordLayout title="设置新密码" hasBack isBusy={submitting}>
      <PhoneAndCode form={form} requestSmsCode={requestSmsCode} />
      <InputField
        {...field('password', removeSpace)}
        inputType={InputTypes.PASSWORD}
        placeholder="设置新的密码"
        maxLength={16}
        autoComplete="new-password"
      />
      <SubmitButton label="确认修改" disabled={!isReady} onPress={submit} />
    </FindPasswordLayout>
  );
}
