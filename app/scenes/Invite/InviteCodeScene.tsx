import {StyleSheet, Text, View} from 'react-native';
import {FormScrollView} from '@/app/components/form/AboveKeyboard';
import {useForm} from '@/app/components/form/useForm';
import {NavBar} from '@/app/components/NavBar';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {useScene} from '@/app/router';
import type {BoundActions} from '@/packages/common/Container';
import {INVITE_CODE_LENGTHS} from '@/packages/common/contract/invites';
import {viaInviteCode} from '@/packages/content/actions/groupInvites';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {InviteCodeInput} from '../Account/InviteCodeInput';
import {showInviteResult} from '../Account/showInviteResult';
import {InviteCodeTypeSelector} from './InviteCodeTypeSelector';

const injectedActions = {viaInviteCode};

const InviteCodeScene = () => <ActiveUserContainer component={InviteCodeView} injectedActions={injectedActions} />;
export default InviteCodeScene;

const CODE_TYPES = [{type: 'classSite', name: '邀请码'}];
const LENGTHS: number[] = Object.values(INVITE_CODE_LENGTHS);

type InviteCodeProps = ActiveUserProvidedProps & BoundActions<typeof injectedActions>;

/** Lets a signed-in user enter the invite code of a class, or of the friend who invited him. */
function InviteCodeView({activeUserId: userId = '', viaInviteCode}: InviteCodeProps) {
  const {isShowing} = useScene();
  const {field, submit, submitting} = useForm<{inviteCode: string}>('InviteCodeForm', {
    async onSubmit({inviteCode = ''}) {
      if (!inviteCode) return showToast({text: '请输入邀请码'});
      if (!LENGTHS.includes(inviteCode.length)) return showToast({text: '邀请码格式不正确'});
      hideKeyboard();
      const result = await viaInviteCode({userId, inviteCode, codeUseScene: 'limitTime', resetClassNo: false});
      if (isShowing()) showInviteResult(result, userId);
    },
  });
  return (
    <View style={styles.page}>
      <FormScrollView bounces={false} contentContainerStyle={styles.form}>
        <InviteCodeTypeSelector selected={CODE_TYPES[0]} />
        <InviteCodeInput {...field('inviteCode')} placeholder="输入邀请码" maxCodeNumber={6} onSubmitEditing={submit} />
        <TouchButton changeOpacity onPress={submit} style={styles.button}>
          <Text style={styles.buttonLabel}>确认</Text>
        </TouchButton>
      </FormScrollView>
      <NavBar title="邀请码" showLeftImage />
      {submitting && <LoadingOverlay />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  form: {paddingTop: NAV_BAR_HEIGHT + 24, paddingHorizontal: 30, paddingBottom: 30, gap: 12},
  button: {
    minHeight: 46,
    marginTop: 8,
    borderRadius: 23,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.mainColor,
  },
  buttonLabel: {fontSize: Sizes.font16, color: Colors.white},
});
