import {useRef} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {FormScrollView} from '@/app/components/form/AboveKeyboard';
import {SubmitButton} from '@/app/components/form/SubmitButton';
import {useForm} from '@/app/components/form/useForm';
import {NavBar} from '@/app/components/NavBar';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import {GreyBack} from '@/app/img';
import {hideKeyboard} from '@/app/platform/keyboard';
import {osName} from '@/app/platform/os';
import {popIfShowing, type SceneProps, useScene} from '@/app/router';
import {setIsJustRegister} from '@/app/services/guide/guideActions';
import type {BoundActions} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {joinGroupViaInviteCode} from '@/packages/content/actions/groupInvites';
import {verifyInviteCode} from '@/packages/content/actions/groupMaking';
import {initMessenger, updateDeviceToken} from '@/packages/messaging/actions/MessengerActions';
import type {LoginProvidedProps} from '@/packages/user/containers/LoginContainer';
import {validatePhone, validateSmsCode} from './AccountValidators';
import {isPhoneTakenError, showPhoneTakenDialog} from './accountTaken';
import {actionErrorMessage} from './errorMessage';
import {InviteCodeInput} from './InviteCodeInput';
import {PhoneInput} from './PhoneInput';
import {PHONE_BOUND_TEXT} from './phoneBound';
import {redeemInviteCode} from './redeemInviteCode';
import {requestSmsCodeClicked} from './requestSmsCodeClicked';
import {SmsCodeInput} from './SmsCodeInput';
import {useThirdRegistration} from './useThirdRegistration';

export const injectedActions = {initMessenger, updateDeviceToken, setIsJustRegister, joinGroupViaInviteCode};

type ThirdBindPhoneProps = LoginProvidedProps &
  BoundActions<typeof injectedActions> &
  SceneProps['THIRD_BIND_PHONE_VIEW'];

interface BindFields {
  phone: string;
  registerCode: string;
  inviteCode: string;
}

/** Milliseconds for which the success message shows before the page closes. */
const CLOSE_DELAY = 500;
const WELCOME_DELAY = 200;
/** Closes this page and the login or registration page below it. */
const BOTH_PAGES = {popNum: 2};

const wait = (time: number) => new Promise(resolve => setTimeout(resolve, time));

/**
 * Registers a user who signs in with an unknown WeChat or QQ account. He can bind his phone number or skip this step.
 */
export function ThirdBindPhoneForm(props: ThirdBindPhoneProps) {
  const {id: sceneId, isShowing} = useScene();
  const register = useThirdRegistration(props);
  const isSkipping = useRef(false);
  /** The typed phone number, if it had an account when its code was requested. */
  const registeredPhone = useRef<string>(undefined);
  const {field, values, submit, submitting} = useForm<BindFields>('ThirdBindPhoneForm', {
    onSubmit: fields => (isSkipping.current ? skip() : bind(fields)),
  });

  /**
   * Offers the login. This page closes first, so that the login page replaces the login or registration page below it.
   */
  const showPhoneTaken = () => showPhoneTakenDialog(() => popIfShowing(sceneId));

  async function bind({phone = '', registerCode = '', inviteCode}: Partial<BindFields>) {
    hideKeyboard();
    const mistake = validatePhone(phone) || validateSmsCode(registerCode);
    if (mistake) return showToast({text: mistake});
    if (inviteCode) {
      const checked = await outcome(verifyInviteCode, {inviteCode, groupType: 'classSite'});
      if (!isShowing()) return;
      if (!checked.ok) return showErrorToast(checked.error);
      if (!checked.value.isValid) return showToast({text: '邀请码不存在'});
    }
    const isUserRegistered = registeredPhone.current === phone;
    const made = await register({phone, randCode: registerCode, isUserRegistered});
    if (!made.ok) return isShowing() && (isPhoneTakenError(made.error) ? showPhoneTaken() : showErrorToast(made.error));
    props.initMessenger({isFromRegister: true});
    props.updateDeviceToken({platform: osName});
    if (inviteCode) await redeemInviteCode(() => props.joinGroupViaInviteCode({inviteCode, resetClassNo: true}));
    if (!isShowing()) return;
    if (made.bound) showToast({text: made.bound.isUserRegistered ? MERGED : PHONE_BOUND_TEXT, type: 'success'});
    await wait(CLOSE_DELAY);
    return popIfShowing(sceneId, BOTH_PAGES);
  }

  async function skip() {
    const made = await register();
    if (!made.ok) return isShowing() && showErrorToast(made.error);
    props.initMessenger({isFromRegister: true});
    setTimeout(() => props.setIsJustRegister(true), WELCOME_DELAY);
    return popIfShowing(sceneId, BOTH_PAGES);
  }

  const askToSkip = () =>
    showDialog({
      bodyText: '跳过绑定操作后\n将无法再绑定已注册的手机号',
      cancelText: '再想想',
      confirmText: '坚决跳过',
      async onConfirm() {
        isSkipping.current = true;
        await submit();
        isSkipping.current = false;
      },
    });

  const {phone = '', registerCode} = values;
  async function askForCode() {
    hideKeyboard();
    const isRegistered = await props.isUserRegistered({username: phone, verifyPhoneNum: true});
    registeredPhone.current = isRegistered ? phone : undefined;
    await requestSmsCodeClicked(props.requestSmsCode, {smsType: isRegistered ? 'login' : 'register', phoneNum: phone});
  }

  const isReady = Boolean(phone && registerCode) && !submitting;
  return (
    <View style={styles.page}>
      <FormScrollView bounces={false} contentContainerStyle={styles.content}>
        <Text style={styles.title}>绑定手机</Text>
        <Text style={styles.hint}>绑定手机关联WEXA帐户，可通过微信快速登录</Text>
        <PhoneInput {...field('phone')} />
        <SmsCodeInput
          {...field('registerCode')}
          placeholder="请输入验证码"
          maxLength={6}
          countDown={60}
          phone={phone}
          getSmsAuthCode={askForCode}
          errCallBack={showPhoneTaken}
        />
        <InviteCodeInput {...field('inviteCode')} placeholder="请输入班级邀请码(选填)" maxLength={4} />
        <SubmitButton label="完成" disabled={!isReady} onPress={submit} />
      </FormScrollView>
      <NavBar
        showLeftImage
        leftImage={GreyBack}
        isHideShadow
        showRightText
        rightText="跳过"
        rightClickEvent={askToSkip}
      />
      {submitting && <LoadingOverlay />}
    </View>
  );
}

const MERGED = '已绑定原手机号，账号已进行合并';

const showErrorToast = (error: any) => showToast({text: actionErrorMessage(error)});

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  content: {paddingTop: NAV_BAR_HEIGHT + 24, paddingHorizontal: 30, paddingBottom: 80, gap: 16},
  title: {fontSize: Sizes.font24, color: Colors.mainTextColor},
  hint: {marginTop: -6, marginBottom: 16, fontSize: Sizes.font14, lineHeight: 20, color: Colors.text96},
});
