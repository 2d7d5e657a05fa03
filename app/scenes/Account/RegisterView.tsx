import {useRef, useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {FormScrollView} from '@/app/components/form/AboveKeyboard';
import {InputField, InputTypes} from '@/app/components/form/InputField';
import {SubmitButton} from '@/app/components/form/SubmitButton';
import {useForm} from '@/app/components/form/useForm';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {osName} from '@/app/platform/os';
import {open, popIfShowing, useScene} from '@/app/router';
import {getConfig} from '@/app/services/config';
import {setIsJustRegister} from '@/app/services/guide/guideActions';
import type {BoundActions, InjectedViewProps} from '@/packages/common/Container';
import {isRefused} from '@/packages/common/contract/refusals';
import {type Outcome, outcome} from '@/packages/common/outcome';
import {viaInviteCode} from '@/packages/content/actions/groupInvites';
import {verifyInviteCode} from '@/packages/content/actions/groupMaking';
import {initMessenger, updateDeviceToken} from '@/packages/messaging/actions/MessengerActions';
import type * as UserActions from '@/packages/user/actions/userActions';
import type {UserInfo} from '@/packages/user/records/UserInfo';
import {AccountHeader} from './AccountHeader';
import {validateNickName, validatePassword, validatePhone, validateSmsCode} from './AccountValidators';
import {isPhoneTakenError, showPhoneTakenDialog} from './accountTaken';
import {errorMessage} from './errorMessage';
import {InviteCodeInput} from './InviteCodeInput';
import {PhoneInput} from './PhoneInput';
import {redeemInviteCode} from './redeemInviteCode';
import {requestSmsCodeClicked} from './requestSmsCodeClicked';
import {SmsCodeInput} from './SmsCodeInput';
import {showInviteResult} from './showInviteResult';
import {ThirdPartyLoginBar} from './ThirdPartyLoginBar';

export const injectedActions = {initMessenger, updateDeviceToken, setIsJustRegister, viaInviteCode};
export const injectedProps = {configs: getConfig};

type RegisterProps = BoundActions<typeof UserActions> & InjectedViewProps<typeof injectedProps, typeof injectedActions>;

interface RegisterFields {
  nickname: string;
  phone: string;
  code: string;
  pass: string;
  inviteCode: string;
}

/** Milliseconds for which the success message shows before the page closes. */
const CLOSE_DELAY = 500;

export function RegisterView(props: RegisterProps) {
  const {id: sceneId, isShowing} = useScene();
  const [animating, setAnimating] = useState(false);
  /** The phone number of the last registration that got no response. */
  const unansweredPhone = useRef<string>(undefined);
  const {field, values, submit, submitting} = useForm<RegisterFields>('RegisterForm', {onSubmit: register});

  /** Returns true if the page is closing. */
  async function register({nickname = '', phone = '', code = '', pass = '', inviteCode}: Partial<RegisterFields>) {
    const mistake =
      validateNickName(nickname) || validatePhone(phone) || validatePassword(pass) || validateSmsCode(code);
    if (mistake) return showToast({text: mistake});
    hideKeyboard();
    if (inviteCode) {
      const checked = await outcome(verifyInviteCode, {inviteCode});
      if (!isShowing()) return;
      if (!checked.ok) return showErrorToast(checked.error);
      if (!checked.value.isValid) return showToast({text: '邀请码不存在'});
    }
    const person = {nickname, phoneNum: phone, password: pass, randCode: code};
    const made = await createAccount(person);
    if (!made.ok) return isShowing() && showRefusal(made.error);
    props.initMessenger({isFromRegister: true});
    if (inviteCode) redeem(made.value.id!, inviteCode);
    if (!isShowing()) return;
    showToast({text: '注册成功', type: 'success'});
    await new Promise(resolve => setTimeout(resolve, CLOSE_DELAY));
    if (!inviteCode) props.setIsJustRegister(true);
    return popIfShowing(sceneId);
  }

  /**
   * If an earlier try has created the account, but its response was lost, signs in to it: at the login page the user
   * would lose his invite code.
   */
  async function createAccount(
    person: Parameters<typeof props.registerWithVerifyMobile>[0],
  ): Promise<Outcome<UserInfo>> {
    const {phoneNum: username, password} = person;
    const made = await outcome(props.registerWithVerifyMobile, {...person, registerFrom: osName});
    if (made.ok) return made;
    const isTaken = isPhoneTakenError(made.error);
    if (!isTaken && !isRefused(made.error)) unansweredPhone.current = username;
    if (!isTaken || unansweredPhone.current !== username) return made;
    const entered = await outcome(props.loginWithPwd, {username, password});
    if (entered.ok) return {ok: true, value: entered.value.userInfo};
    return isRefused(entered.error) ? made : entered;
  }

  /** Redeems the invite code while the success message shows. If the page closes first, the result isn't shown. */
  async function redeem(userId: string, inviteCode: string) {
    const answer = await redeemInviteCode(() => props.viaInviteCode({userId, inviteCode, codeUseScene: 'register'}));
    if (!answer || !isShowing()) return;
    props.fetchUserAchvDatas({userId});
    showInviteResult(answer, userId);
  }

  const {phone = ''} = values;
  const askForCode = () => {
    hideKeyboard();
    return requestSmsCodeClicked(props.requestSmsCode, {smsType: 'register', phoneNum: phone});
  };
  return (
    <View style={styles.page}>
      <FormScrollView bounces={false} contentContainerStyle={styles.content}>
        <AccountHeader title="创建你的WEXA帐号" height={NAV_BAR_HEIGHT + 54} />
        <View style={styles.form}>
          <InputField
            {...field('nickname')}
            inputType={InputTypes.NICKNAME}
            placeholder="取个超酷的笔名"
            showClearImg
          />
          <PhoneInput {...field('phone')} />
          <SmsCodeInput
            {...field('code')}
            placeholder="请输入6位验证码"
            maxLength={6}
            countDown={60}
            phone={phone}
            getSmsAuthCode={askForCode}
            errCallBack={showPhoneTakenDialog}
          />
          <InputField
            {...field('pass')}
            inputType={InputTypes.PASSWORD}
            placeholder="请输入6-16位密码"
            maxLength={16}
            autoComplete="new-password"
          />
          <InviteCodeInput {...field('inviteCode')} placeholder="请输入邀请码(选填)" maxLength={6} />
          <SubmitButton label="注册" onPress={submit} style={styles.button} />
          <View style={styles.terms}>
            <Text style={styles.termsText}>注册或登录即代表你同意</Text>
            <TouchButton
              changeOpacity
              onPress={() => open('ABOUT_US_TEXT', {index: 2, title: '用户协议'})}
              style={styles.termsLink}
            >
              <Text style={[styles.termsText, styles.blue]}>WEXA用户协议</Text>
            </TouchButton>
          </View>
        </View>
        <ThirdPartyLoginBar {...props} onLogin buttonTitle="帐号登录" animating={setAnimating} style={styles.others} />
      </FormScrollView>
      <NavBar showLeftImage isHideShadow containerStyle={styles.bar} />
      {(submitting || animating) && <LoadingOverlay />}
    </View>
  );
}

const showErrorToast = (error: any) => showToast({text: errorMessage(error, '未知错误')});

const NICKNAME_REFUSED = 2;
const WRONG_CODE = 603;

function showRefusal(error: any) {
  if (isPhoneTakenError(error)) showPhoneTakenDialog();
  else if (error?.code === NICKNAME_REFUSED) showToast({text: error.msg});
  else if (error?.code === WRONG_CODE) showToast({text: '无效短信验证码'});
  else showErrorToast(error);
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  bar: {backgroundColor: Colors.trans},
  // as high as the page, so that the keyboard doesn't squeeze the form
  content: {minHeight: PAGE_HEIGHT},
  form: {paddingHorizontal: 30, paddingTop: 24, gap: 12},
  button: {marginTop: 8},
  terms: {flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', alignItems: 'center'},
  termsText: {fontSize: Sizes.font12, color: Colors.text96},
  termsLink: {paddingVertical: 8, paddingHorizontal: 2},
  blue: {color: Colors.mainColor},
  others: {marginTop: 'auto', paddingTop: 24, marginBottom: 28 + PAGE_PADDING_BOTTOM},
});
