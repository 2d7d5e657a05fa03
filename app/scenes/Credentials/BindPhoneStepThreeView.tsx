import {SubmitButton} from '@/app/components/form/SubmitButton';
import {useForm} from '@/app/components/form/useForm';
import {showToast} from '@/app/components/overlays/Toast';
import {hideKeyboard} from '@/app/platform/keyboard';
import {popIfShowing, type SceneProps, useScene} from '@/app/router';
import {ifSameUser} from '@/app/services/currentStore';
import type {BoundActions} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {fetchUserInfo} from '@/packages/user/actions/users';
import {
  ModifyUserProfileContainer,
  type ModifyUserProfileProvidedProps,
} from '@/packages/user/containers/ModifyUserProfileContainer';
import {validatePhone, validateSmsCode} from '../Account/AccountValidators';
import {actionErrorMessage} from '../Account/errorMessage';
import {PhoneInput} from '../Account/PhoneInput';
import {PHONE_BOUND_TEXT} from '../Account/phoneBound';
import {requestSmsCodeClicked} from '../Account/requestSmsCodeClicked';
import {SmsCodeInput} from '../Account/SmsCodeInput';
import {updateUserInfo} from '../Reward/PayActions';
import {showRewardStep} from '../Reward/rewardSteps';
import {BindPhoneLayout} from './BindPhoneLayout';

type Given = SceneProps['BIND_PHONE_STEP_THREE'];

const injectedActions = {fetchUserInfo};

const BindPhoneStepThreeView = (props: Given) => (
  <ModifyUserProfileContainer {...props} component={ChangePhone} injectedActions={injectedActions} />
);
export default BindPhoneStepThreeView;

interface PhoneFields {
  phone: string;
  bindMobileCode: string;
}

const CODE_LENGTH = 6;
const TAKEN = 1;
const TIP_DELAY = 200;

/** Binds a phone number, then returns to the account page or, if `pageFrom` is "reward", to tipping an author. */
function ChangePhone(props: Given & ModifyUserProfileProvidedProps & BoundActions<typeof injectedActions>) {
  const {title, pageFrom, userInfo, bindMobilePhoneNum, requestSmsCode} = props;
  const {id: sceneId, isShowing} = useScene();
  const {field, values, submit, submitting} = useForm<PhoneFields>('changPhone', {onSubmit: bind});
  const {phone = '', bindMobileCode = ''} = values;

  async function askForCode() {
    hideKeyboard();
    await requestSmsCodeClicked(requestSmsCode, {smsType: 'bind_mobile', phoneNum: phone});
  }

  /** Whether the number is already the user's own: an earlier attempt may have succeeded without a response. */
  async function isOwn(phoneNum: string) {
    if (phoneNum === userInfo.phone) return false;
    const member = await outcome(props.fetchUserInfo, {userId: userInfo.id!});
    return member.ok && member.value?.userInfo.phone === phoneNum;
  }

  async function bind({phone: phoneNum = '', bindMobileCode: randCode = ''}: Partial<PhoneFields>) {
    hideKeyboard();
    const mistake = validatePhone(phoneNum) || validateSmsCode(randCode);
    if (mistake) return showToast({text: mistake});
    const bound = await ifSameUser(outcome(bindMobilePhoneNum, {phoneNum, randCode, userId: userInfo.id!}));
    if (!bound) return;
    const isTaken = !bound.ok && bound.error?.errCode === TAKEN;
    if (!bound.ok && !(isTaken && (await isOwn(phoneNum)))) {
      if (isShowing())
        showToast({text: isTaken ? '该手机号已被绑定' : actionErrorMessage(bound.error, '手机绑定失败')});
      return;
    }
    const hadLogin = Boolean(userInfo.phone || userInfo.email);
    showToast({text: hadLogin ? '手机绑定成功' : PHONE_BOUND_TEXT, type: 'success'});
    return leave(phoneNum);
  }

  function leave(newPhone: string): boolean {
    if (pageFrom !== 'reward') return popIfShowing(sceneId, {refresh: {shouldRefresh: true}});
    updateUserInfo({phone: newPhone});
    const isLeft = popIfShowing(sceneId, {popNum: 2});
    if (isLeft) setTimeout(() => showRewardStep('inputVerifyCode'), TIP_DELAY);
    return isLeft;
  }

  const isReady = Boolean(phone) && bindMobileCode.length >= CODE_LENGTH && !submitting;
  return (
    <BindPhoneLayout title={title} isBusy={submitting}>
      <PhoneInput {...field('phone')} />
      <SmsCodeInput
        {...field('bindMobileCode')}
        placeholder="请输入验证码"
        maxLength={6}
        countDown={60}
        phone={phone}
        getSmsAuthCode={askForCode}
      />
      <SubmitButton label="完成" disabled={!isReady} onPress={submit} />
    </BindPhoneLayout>
  );
}
