import {useEffect, useState} from 'react';
import {type StyleProp, StyleSheet, Text, type TextStyle, View} from 'react-native';
import {InputField, type InputFieldProps} from '@/app/components/form/InputField';
import {showToast} from '@/app/components/overlays/Toast';
import {TouchButton, type TouchButtonHandle} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {useScene} from '@/app/router';
import {outcome} from '@/packages/common/outcome';
import {INVALID_PHONE_TEXT} from './AccountValidators';
import {errorMessage} from './errorMessage';

interface SmsCodeInputProps extends InputFieldProps {
  /** The phone number typed so far. Without it the button does nothing. */
  phone?: string;
  /** Seconds until another code can be requested; 60 by default. */
  countDown?: number;
  getSmsAuthCode: () => Promise<unknown>;
  /** Called instead of showing an error when the number has an account already. */
  errCallBack?: () => void;
  smsCodeStyle?: StyleProp<TextStyle>;
}

const PHONE_LENGTH = 11;

export function SmsCodeInput({
  phone,
  countDown = 0,
  getSmsAuthCode,
  errCallBack,
  smsCodeStyle,
  inputStyle,
  getTarget,
  ...field
}: SmsCodeInputProps) {
  const {isShowing} = useScene();
  const [secondsLeft, startCountDown] = useCountDown(countDown > 0 ? countDown : 60);

  async function send(button: TouchButtonHandle) {
    if (!phone || secondsLeft) return;
    button.handleLoading(true);
    const sent = await outcome(getSmsAuthCode);
    button.handleLoading(false);
    if (sent.ok) startCountDown();
    else if (!isShowing()) return;
    else if (sent.error?.code === 1 && errCallBack) errCallBack();
    else showToast({text: refusalText(sent.error)});
  }

  const isReady = phone?.length === PHONE_LENGTH && !secondsLeft;
  return (
    <View>
      <InputField
        keyboardType="numeric"
        autoComplete="one-time-code"
        {...field}
        getTarget={getTarget}
        inputStyle={[styles.input, inputStyle]}
      />
      <TouchButton changeOpacity onPress={send} onLayout={getTarget} buttonStyle={styles.place} style={styles.button}>
        <Text onLayout={getTarget} style={[styles.label, isReady && styles.ready, smsCodeStyle]}>
          {secondsLeft ? `${secondsLeft}s` : '获取验证码'}
        </Text>
      </TouchButton>
    </View>
  );
}

/** Returns the seconds left, 0 if no countdown runs, and a function that starts one. */
function useCountDown(from: number): [number, () => void] {
  const [left, setLeft] = useState(0);
  useEffect(() => {
    if (!left) return;
    const timer = setTimeout(() => setLeft(left - 1), 1000);
    return () => clearTimeout(timer);
  }, [left]);
  return [left, () => setLeft(from)];
}

const refusals: Record<string, string> = {1: '该号码已注册', 2: INVALID_PHONE_TEXT, 213: '该手机号码未注册'};
/** Too many requests: the backend's message says how long to wait. */
const TOO_MANY = 601;

const refusalText = (error: any) =>
  refusals[error?.code] ?? errorMessage(error, error?.code === TOO_MANY ? '' : '未知错误');

const styles = StyleSheet.create({
  input: {paddingRight: 110},
  place: {position: 'absolute', top: 0, right: 0, bottom: 0},
  button: {minHeight: 44, minWidth: 100, paddingHorizontal: 12, alignItems: 'center', justifyContent: 'center'},
  label: {fontSize: Sizes.font14, color: Colors.text96},
  ready: {color: Colors.mainColor},
});
