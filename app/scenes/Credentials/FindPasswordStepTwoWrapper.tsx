import {InputField, InputTypes} from '@/app/components/form/InputField';
import {removeSpace} from '@/app/components/form/inputText';
import {SubmitButton} from '@/app/components/form/SubmitButton';
import {useForm} from '@/app/components/form/useForm';
import {showToast} from '@/app/components/overlays/Toast';
import {useBackToClose} from '@/app/components/overlays/useBackToClose';
import {hideKeyboard} from '@/app/platform/keyboard';
import {open, type SceneProps, useScene} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {
  ModifyUserProfileContainer,
  type ModifyUserProfileGiven,
} from '@/packages/user/containers/ModifyUserProfileContainer';
import {validatePassword, validatePhone, validateSmsCode} from '../Account/AccountValidators';
import {failureWords} from '../Account/refusalWords';
import {FindPasswordPage} from './FindPasswordPage';
import {type CodeFields, isCodeOfAnother, PhoneAndCode} from './PhoneAndCode';

type Given = SceneProps['FINDPASSWORD_VIEW'];

const FindPasswordStepTwoWrapper = (props: Given) => (
  <ModifyUserProfileContainer {...props} component={FindPasswordStepTwoForm} />
);
export default FindPasswordStepTwoWrapper;

interface PasswordFields extends CodeFields {
  password: string;
}

/** Sets a new password for whoever holds the phone of an account. */
function FindPasswordStepTwoForm(props: Given & ModifyUserProfileGiven) {
  const {logOut, userInfo, requestSmsCode, resetPwdWithSmsCode} = props;
  const {isShowing} = useScene();
  const form = useForm<PasswordFields>('FindPasswordStepTwoForm', {onSubmit: reset});
  const {field, values, submit, submitting} = form;
  // a member who has a new password must not stay in the session that ended with the old one
  useBackToClose(submitting);

  async function reset({phone = '', findPasswordCode: randCode = '', password = ''}: Partial<PasswordFields>) {
    hideKeyboard();
    const mistake = validatePhone(phone) || validateSmsCode(randCode) || validatePassword(password);
    if (mistake) return showToast({text: mistake});
    if (isCodeOfAnother(phone)) return showToast({text: '无效短信验证码'});
    const done = await outcome(resetPwdWithSmsCode, {phoneNum: phone, password, randCode});
    if (!done.ok) return showToast({text: failureWords(done.error)});
    showToast({text: '密码修改成功', type: 'success'});
    if (!isShowing()) return;
    // it may be a brother's, whose code he can read
    const isOwn = phone === userInfo.phone;
    open('FINDPASSWORD_STEP_THREE_VIEW', {type: 'replace', logOut: isOwn ? logOut : undefined});
    return true;
  }

  const isReady = Boolean(values.phone && values.findPasswordCode && values.password) && !submitting;
  return (
    <FindPasswordPage title="设置新密码" hasBack isBusy={submitting}>
      <PhoneAndCode form={form} requestSmsCode={requestSmsCode} />
      <InputField
        {...field('password', removeSpace)}
        inputType={InputTypes.PASSWORD}
        placeholder="设置新的密码"
        maxLength={16}
        autoComplete="new-password"
      />
      <SubmitButton label="确认修改" disabled={!isReady} onPress={submit} />
    </FindPasswordPage>
  );
}
