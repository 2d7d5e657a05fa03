import {setStringAsync} from 'expo-clipboard';
import {ActivityIndicator, Image, ScrollView, StyleSheet, Text, View} from 'react-native';
import {ReloadLink} from '@/app/components/lists/ReloadLink';
import {useFirstLoad} from '@/app/components/lists/useFirstLoad';
import {NavBar} from '@/app/components/NavBar';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {useShareResults} from '@/app/components/share/ShareService';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {InvitationIllustration} from '@/app/img';
import {open} from '@/app/router';
import {copyFailureSignal} from '@/packages/common/outcome';
import {InviteInfoContainer, type InviteInfoProvidedProps} from '@/packages/user/containers/InviteInfoContainer';
import {EarningsBar} from './EarningsBar';
import {InvitationPicture} from './InvitationPicture';
import {InviteRules} from './InviteRules';

const InviteFriendScene = () => <InviteInfoContainer component={InviteFriendView} />;
export default InviteFriendScene;

async function copy(inviteCode: string) {
  const isCopied = await setStringAsync(inviteCode).catch(() => false);
  showToast(isCopied ? {text: '邀请码已复制成功', type: 'success'} : {text: '操作失败'});
}

/** The user's own invite code, with buttons to copy and share it, and what it has earned him. */
function InviteFriendView(props: InviteInfoProvidedProps) {
  const {activeUserId: userId = '', activeUserInfo, inviteInfo, fetchUserInviteCode} = props;
  const {inviteCode} = props.activeUserDetail;
  const askForCode = (asked: {userId: string}) => (inviteCode ? Promise.resolve({}) : fetchUserInviteCode(asked));
  const code = useFirstLoad(copyFailureSignal(fetchUserInviteCode, askForCode), {userId});
  const earnings = useFirstLoad(props.fetchUserInviteInfos, {userId});
  const areUnknown = inviteInfo.count === undefined && earnings.state === 'failed';
  useShareResults();

  const share = (code: string) =>
    open('SHARE_VIEW', {
      sharePayload: {
        shareType: 'shareInviteCodeImage',
        shareView: () => <InvitationPicture nickname={activeUserInfo.nickname} inviteCode={code} />,
      },
    });
  return (
    <View style={styles.page}>
      <ScrollView bounces={false} contentContainerStyle={styles.content}>
        <Image source={InvitationIllustration} resizeMode="cover" style={styles.illustration} />
        <View style={styles.card}>
          <View style={styles.tab}>
            <Text style={styles.tabText}>你的专属邀请码</Text>
          </View>
          <View style={styles.codeBox}>
            {inviteCode ? (
              <Text selectable style={styles.code}>
                {inviteCode}
              </Text>
            ) : code.state === 'failed' ? (
              <ReloadLink reload={code.reload} />
            ) : (
              <ActivityIndicator color={Colors.mainColor} />
            )}
          </View>
          <View style={styles.buttons}>
            <TouchButton
              changeOpacity
              onPress={inviteCode ? () => copy(inviteCode) : undefined}
              customAnalPayload={{event: '邀请好友-点击复制邀请码认证按钮'}}
              buttonStyle={styles.button}
              style={[styles.inButton, styles.copy, !inviteCode && styles.dim]}
            >
              <Text style={[styles.label, styles.copyLabel]}>复制邀请码</Text>
            </TouchButton>
            <TouchButton
              changeOpacity
              onPress={inviteCode ? () => share(inviteCode) : undefined}
              customAnalPayload={{event: '邀请好友-点击立即分享按钮'}}
              buttonStyle={styles.button}
              style={[styles.inButton, styles.share, !inviteCode && styles.dim]}
            >
              <Text style={[styles.label, styles.shareLabel]}>立即分享邀请</Text>
            </TouchButton>
          </View>
        </View>
        <InviteRules />
      </ScrollView>
      <EarningsBar
        {...inviteInfo}
        onPress={() => open('INVITE_RECORD', {userId})}
        reload={areUnknown ? earnings.reload : undefined}
      />
      <NavBar title="邀请好友" showLeftImage isHideShadow />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  content: {paddingTop: NAV_BAR_HEIGHT, paddingBottom: 20},
  illustration: {width: PAGE_WIDTH, height: PAGE_WIDTH * 0.4},
  card: {
    marginTop: 28,
    marginHorizontal: 15,
    paddingHorizontal: 20,
    paddingTop: 30,
    paddingBottom: 20,
    borderRadius: 8,
    backgroundColor: Colors.white,
  },
  tab: {
    position: 'absolute',
    top: -16,
    alignSelf: 'center',
    paddingHorizontal: 18,
    borderRadius: 16,
    backgroundColor: Colors.mainColor,
  },
  tabText: {fontSize: Sizes.font14, lineHeight: 32, color: Colors.white},
  codeBox: {minHeight: 56, alignItems: 'center', justifyContent: 'center'},
  code: {fontSize: 34, lineHeight: 46, fontWeight: 'bold', letterSpacing: 4, color: Colors.mainTextColor},
  buttons: {flexDirection: 'row', gap: 12, marginTop: 12},
  button: {flex: 1},
  inButton: {
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 22,
    borderColor: Colors.mainColor,
  },
  dim: {opacity: 0.5},
  copy: {backgroundColor: Colors.white},
  share: {backgroundColor: Colors.mainColor},
  label: {fontSize: Sizes.font15},
  copyLabel: {color: Colors.mainColor},
  shareLabel: {color: Colors.white},
});
