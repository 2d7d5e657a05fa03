import {useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {FormScrollView} from '@/app/components/form/AboveKeyboard';
import {InputField, InputTypes} from '@/app/components/form/InputField';
import {cleanInput, removeSpace} from '@/app/components/form/inputText';
import {SubmitButton} from '@/app/components/form/SubmitButton';
import {useForm} from '@/app/components/form/useForm';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {hideToast, showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {osName} from '@/app/platform/os';
import {open, popIfShowing, useScene} from '@/app/router';
import {getConfig} from '@/app/services/config';
import type {InjectedViewProps} from '@/packages/common/Container';
import {outcome} from '@/packages/common/outcome';
import {initMessenger, updateDeviceToken} from '@/packages/messaging/actions/MessengerActions';
import {preloadData} from '@/packages/user/actions/preload';
import type {LoginProvidedProps} from '@/packages/user/containers/LoginContainer';
import {AccountHeader} from './AccountHeader';
import {validatePassword} from './AccountValidators';
import {returnAfterLogin} from './returnAfterLogin';
import {ThirdPartyLoginBar} from './ThirdPartyLoginBar';
import {showVerifyEmailDialog} from './VerifyEmailBody';

export const injectedActions = {preloadData, initMessenger, updateDeviceToken};
export const injectedProps = {configs: getConfig};

type LoginFormProps = LoginProvidedProps & InjectedViewProps<typeof injectedProps, typeof injectedActions>;

interface LoginFields {
  phone: string;
  password: string;
}

const UNVERIFIED = 10003;
const refusals: Record<string, string> = {
  10004: '该账号已被冻结',
  // after too many failed attempts the backend refuses the correct password, too
  601: '请求异常，请重试',
  [-1]: '网络错误',
};

export function LoginFormView(props: LoginFormProps) {
  const {id: sceneId, isShowing} = useScene();
  const [user, setUser] = useState('');
  const [pass, setPass] = useState('');
  const [animating, setAnimating] = useState(false);
  const {field, submit, submitting} = useForm<LoginFields>('LoginFrom', {onSubmit: login});

  async function login({phone, password}: Partial<LoginFields>) {
    const mistake = phone ? validatePassword(password) : '请手机号或邮箱';
    if (!phone || !password || mistake) return showToast({text: mistake});
    hideKeyboard();
    hideToast();
    const answer = await outcome(props.loginWithPwd, {username: phone, password});
    if (answer.ok) return enter(answer.value.userInfo.id!);
    // the user has left the page: the error must not show on another one
    if (!isShowing()) return;
    if (answer.error?.code === UNVERIFIED) {
      showVerifyEmailDialog({
        email: phone,
        sendVerifiedEmail: props.sendVerifiedEmail,
        onSent: () => popIfShowing(sceneId),
      });
    } else showToast({text: refusals[answer.error?.code] ?? '用户不存在或密码错误'});
  }

  function enter(userId: string) {
    props.initMessenger();
    props.preloadData({userId, preloadFuncs: ['fetchUserPermissions']});
    props.updateDeviceToken({platform: osName});
    returnAfterLogin(sceneId);
  }

  const isBusy = submitting || animating;
  const isReady = Boolean(user && pass) && !isBusy;
  return (
    <View style={styles.page}>
      <FormScrollView bounces={false} contentContainerStyle={styles.content}>
        <AccountHeader title="登录你的WEXA帐号" height={NAV_BAR_HEIGHT + PAGE_HEIGHT / 8} />
        <View style={styles.form}>
          <InputField
            {...field('phone', text => cleanInput(text, InputTypes.PHONE))}
            editCallback={setUser}
            placeholder="请输入手机号或邮箱"
            showClearImg
            autoCapitalize="none"
            autoComplete="username"
            autoCorrect={false}
          />
          <InputField
            {...field('password', removeSpace)}
            inputType={InputTypes.PASSWORD}
            editCallback={setPass}
            placeholder="请输入密码"
            maxLength={16}
            autoComplete="current-password"
            onSubmitEditing={() => isReady && submit()}
          />
          <SubmitButton
            label="登录"
            disabled={!isReady}
            onPress={submit}
            analPayload={{event: '登录帐号-密码登录', code: 80202}}
          />
          <TouchButton changeOpacity onPress={() => open('FINDPASSWORD_VIEW')} buttonStyle={styles.forgotten}>
            <Text style={styles.link}>忘记密码?</Text>
          </TouchButton>
        </View>
        <ThirdPartyLoginBar {...props} buttonTitle="用户注册" animating={setAnimating} style={styles.others} />
      </FormScrollView>
      <NavBar showLeftImage isHideShadow containerStyle={styles.bar} />
      {isBusy && <LoadingOverlay />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  bar: {backgroundColor: Colors.trans},
  // as high as the page, so that the keyboard doesn't squeeze the form
  content: {minHeight: PAGE_HEIGHT},
  form: {paddingHorizontal: 30, paddingTop: 34, gap: 16},
  forgotten: {alignSelf: 'flex-end', paddingVertical: 4},
  link: {fontSize: Sizes.font14, color: Colors.text75},
  others: {marginTop: 'auto', marginBottom: 28 + PAGE_PADDING_BOTTOM},
});
