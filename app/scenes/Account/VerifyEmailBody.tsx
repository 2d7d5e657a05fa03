import {StyleSheet, Text, View} from 'react-native';
import {failureText} from '@/app/cells/runWithToast';
import {showDialog} from '@/app/components/overlays/DialogManager';
import {showToast} from '@/app/components/overlays/Toast';
import {TouchButton, type TouchButtonHandle} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {outcome} from '@/packages/common/outcome';

interface VerifyEmailProps {
  email: string;
  sendVerifiedEmail: (params: {email: string}) => Promise<unknown>;
  onSent: () => void;
}

export const showVerifyEmailDialog = (props: VerifyEmailProps) =>
  showDialog({
    staysOnPageChange: true,
    headerText: '小提示',
    footCustomizeText: '知道啦',
    onConfirm: () => undefined,
    bodyView: () => <VerifyEmailBody {...props} />,
  });

function VerifyEmailBody({email, sendVerifiedEmail, onSent}: VerifyEmailProps) {
  async function send(button: TouchButtonHandle) {
    button.handleLoading(true);
    const sent = await outcome(sendVerifiedEmail, {email});
    button.handleLoading(false);
    if (!sent.ok) return showToast({text: failureText(sent.error, '邮件发送失败')});
    onSent();
    showToast({text: '验证邮箱已发送,请注意查收', type: 'success'});
  }
  return (
    <View style={styles.body}>
      <Text style={styles.title}>验证邮箱后才可登录哦</Text>
      <Text style={styles.text}>{`请到${email}查阅来自WEXA的邮件`}</Text>
      <TouchButton changeOpacity onPress={send} style={styles.again}>
        <Text style={styles.againText}>重新发送验证邮箱</Text>
      </TouchButton>
    </View>
  );
}

const styles = StyleSheet.create({
  body: {paddingHorizontal: 20, paddingVertical: 16, alignItems: 'center'},
  title: {fontSize: Sizes.font16, color: Colors.mainTextColor},
  text: {marginTop: 8, fontSize: Sizes.font14, lineHeight: 20, textAlign: 'center', color: Colors.text75},
  again: {paddingTop: 14, paddingBottom: 4},
  againText: {fontSize: Sizes.font14, color: Colors.mainColor},
});
