import {SubmitButton} from '@/app/components/form/SubmitButton';
import {useForm} from '@/app/components/form/useForm';
import {showToast} from '@/app/components/overlays/Toast';
import {Steo1Bg} from '@/app/img';
import {hideKeyboard} from '@/app/platform/keyboard';
import {open, type SceneProps} from '@/app/router';
import {
  ModifyUserProfileContainer,
  type ModifyUserProfileProvidedProps,
} from '@/packages/user/containers/ModifyUserProfileContainer';
import {validatePhone, validateSmsCode} from '../Account/AccountValidators';
import {FindPasswordLayout} from './FindPasswordLayout';
import {type CodeFields, PhoneAndCode} from './PhoneAndCode';

type Given = SceneProps['FINDPASSWORD_STEP_TWO_VIEW'];

const FindPasswordStepOneWrapper = (props: Given) => (
  <ModifyUserProfileContainer {...props} component={FindPasswordForm} />
);
export default FindPasswordStepOneWrapper;

/**
 * Asks for a phone number and its SMS code. Nothing opens this page: `FINDPASSWORD_VIEW` asks for the phone number, the
 * code and the new password together.
 */
function FindPasswordForm({types, requestSmsCode}: Given & ModifyUserProfileProvidedProps) {
  const form = useForm<CodeFields>('FindPasswordForm', {
    onSubmit({phone: phoneNum, findPasswordCode: randCode}) {
      hideKeyboard();
      const mistake = validatePhone(phoneNum) || validateSmsCode(randCode);
      if (mistake) showToast({text: mistake});
      else open('FINDPASSWORD_STEP_TWO_VIEW', {payload: {phoneNum, randCode, types}});
    },
  });
  return (
    <FindPasswordLayout title="验证手机号码" picture={Steo1Bg} hasBack>
      <PhoneAndCode form={form} requestSmsCode={requestSmsCode} />
      <SubmitButton label="下一步" onPress={form.submit} />
    </FindPasswordLayout>
  );
}
