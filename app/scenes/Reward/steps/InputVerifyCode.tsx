import {useEffect, useRef, useState} from 'react';
import {Pressable, StyleSheet, Text, View} from 'react-native';
import {InputField, type InputFieldHandle} from '@/app/components/form/InputField';
import {addKeyboardListener, removeKeyboardListener} from '@/app/components/overlays/keyboard';
import {showToast} from '@/app/components/overlays/Toast';
import type {TouchButtonHandle} from '@/app/components/TouchButton';
import {useMounted} from '@/app/components/useMounted';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {LARGE_TIP} from '@/packages/common/contract/limits';
import {isRefused} from '@/packages/common/contract/refusals';
import {actionErrorMessage} from '../../Account/errorMessage';
import {fetchVerifyCode, getPayInfo, getUserInfo, matchVerifyCode} from '../PayActions';
import {payFromWallet} from './payFromWallet';
import {StepButton, StepCard, StepLink} from './StepCard';

const LENGTH = 6;
const RESEND_SECONDS = 60;
const NOT_SENT = '获取验证码失败';
/** The last code was sent less than a minute ago. */
const TOO_MANY = 601;

const masked = (phone: string) => (phone ? `${phone.slice(0, 3)}****${phone.slice(7)}` : '');

/** Asks for the code that a large tip from the wallet needs. It is sent to the payer's phone. */
export function InputVerifyCode() {
  const [payInfo] = useState(getPayInfo);
  const [phone] = useState(() => getUserInfo()?.phone ?? '');
  const [code, setCode] = useState('');
  /**
   * The last accepted code. The backend accepts a code only once, so another attempt to pay doesn't verify it again.
   */
  const acceptedCode = useRef<string>(undefined);
  const isMounted = useMounted();
  const {isSent, secondsLeft, request} = useSentCode(phone, payInfo.amount ?? 0);

  const verify = (button: TouchButtonHandle) => {
    if (!isSent) return showToast({text: '请先获取验证码'});
    if (code.length < LENGTH) return showToast({text: '验证码格式不正确'});
    hideKeyboard();
    if (acceptedCode.current === code) return payFromWallet(payInfo, button);
    button.handleLoading(true);
    matchVerifyCode({
      mobilePhoneNumber: phone,
      code: code.slice(0, LENGTH),
      onSuccess(answer) {
        if (!isMounted()) return;
        if (answer.code !== 0) return button.handleLoading(false);
        acceptedCode.current = code;
        payFromWallet(payInfo, button);
      },
      onFailed(error) {
        if (!isMounted()) return;
        button.handleLoading(false);
        showToast({text: actionErrorMessage(error, '验证码错误')});
      },
    });
  };
  return (
    <StepCard
      title="钱包余额支付"
      text={`为保证支付安全，钱包支付超过${LARGE_TIP / 100}元赞赏需进行支付验证，将发送验证码至账户绑定手机号`}
      button={<StepButton label="验证并支付" onPress={verify} />}
    >
      <CodeBoxes code={code} onChange={setCode} />
      <View style={styles.line}>
        <Text style={styles.sent}>{`已发送至 ${masked(phone)}`}</Text>
        <StepLink
          label={secondsLeft ? `${secondsLeft}s` : '重新发送'}
          onPress={() => {
            if (!secondsLeft) request();
          }}
        />
      </View>
    </StepCard>
  );
}

/**
 * Requests a code at once, and again when the user asks for it. `isSent` tells whether the user may have a code: without
 * a response, it may have been sent all the same.
 */
function useSentCode(phone: string, amount: number) {
  const [isSent, setSent] = useState(false);
  const [secondsLeft, setSecondsLeft] = useState(RESEND_SECONDS);
  const isMounted = useMounted();

  const request = () => {
    setSent(false);
    setSecondsLeft(RESEND_SECONDS);
    const refuse = (text: string) => {
      showToast({text});
      setSecondsLeft(0);
    };
    fetchVerifyCode({
      mobilePhoneNumber: phone,
      amount,
      onSuccess({code, message}) {
        if (!isMounted()) return;
        if (code !== 0) return refuse(message || NOT_SENT);
        showToast({text: message, type: 'success'});
        setSent(true);
      },
      onFailed(error) {
        if (!isMounted()) return;
        refuse(actionErrorMessage(error, NOT_SENT));
        if (error.code === TOO_MANY || !isRefused(error)) setSent(true);
      },
    });
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: once
  useEffect(request, []);

  useEffect(() => {
    if (!isSent || !secondsLeft) return;
    const timer = setTimeout(() => setSecondsLeft(secondsLeft - 1), 1000);
    return () => clearTimeout(timer);
  }, [isSent, secondsLeft]);
  return {isSent, secondsLeft, request};
}

/** Shows each character in a box of its own. The text field behind the boxes is invisible. */
function CodeBoxes({code, onChange}: {code: string; onChange: (code: string) => void}) {
  const field = useRef<InputFieldHandle>(null);
  useEffect(() => {
    const listeners = addKeyboardListener(
      () => field.current?.textInput?.focus(),
      () => field.current?.textInput?.blur(),
    );
    return () => removeKeyboardListener(listeners);
  }, []);
  return (
    <Pressable accessible={false} onPress={() => field.current?.textInput?.focus()} style={styles.boxes}>
      {Array.from({length: LENGTH}, (_, index) => (
        <View key={index} style={[styles.box, index < code.length && styles.filled]}>
          <Text style={styles.character}>{code[index]}</Text>
        </View>
      ))}
      <InputField
        ref={field}
        autoFocus
        caretHidden
        accessibilityLabel="验证码"
        keyboardType="numeric"
        autoComplete="one-time-code"
        maxLength={LENGTH}
        editCallback={onChange}
        containerStyle={styles.hidden}
        inputStyle={styles.hiddenText}
      />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  boxes: {flexDirection: 'row', gap: 10},
  box: {width: 32, height: 40, alignItems: 'center', borderBottomWidth: 2, borderBottomColor: Colors.greyDD},
  filled: {borderBottomColor: Colors.mainColor},
  character: {fontSize: 24, lineHeight: 38, color: Colors.mainTextColor},
  hidden: {position: 'absolute', width: 0, minHeight: 0, height: 0, borderWidth: 0, overflow: 'hidden'},
  hiddenText: {width: 0, paddingHorizontal: 0},
  line: {flexDirection: 'row', alignItems: 'center', gap: 12, marginTop: 6},
  sent: {fontSize: Sizes.font12, color: Colors.text96},
});
