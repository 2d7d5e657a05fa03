import {useEffect} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {showToast} from '@/app/components/overlays/Toast';
import {PAGE_PADDING_BOTTOM, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {LoginBg, Logo} from '@/app/img';
import {open, popIfShowing, setStatusBar, useScene} from '@/app/router';
import {ActiveUserContainer, type ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';

function WelcomeView({verifyTokenResult}: Pick<ActiveUserProvidedProps, 'verifyTokenResult'>) {
  const {id} = useScene();

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the page opens
  useEffect(() => {
    setStatusBar({isHide: true});
    if (verifyTokenResult === 'fail') showToast({text: '登陆信息已过期，请重新登陆'});
  }, []);

  return (
    <View style={styles.page}>
      <Image source={LoginBg} resizeMode="cover" style={styles.ground} />
      <Image source={Logo} style={styles.logo} />
      <TouchButton
        changeOpacity
        onPress={() => popIfShowing(id)}
        analPayload={{event: '登录帐号-游客访问', code: 80203}}
        style={styles.guest}
      >
        <Text style={styles.guestText}>我只是偷瞄一下</Text>
      </TouchButton>
      <View style={styles.bar}>
        <BarButton text="注册" onPress={() => open('REGISTER_VIEW', {type: 'replace'})} />
        <View style={styles.divider} />
        <BarButton text="登录" onPress={() => open('LOGIN_VIEW', {type: 'replace'})} />
      </View>
    </View>
  );
}

const BarButton = ({text, onPress}: {text: string; onPress: () => void}) => (
  <TouchButton changeOpacity onPress={onPress} buttonStyle={styles.barButton} style={styles.inBarButton}>
    <Text style={styles.barText}>{text}</Text>
  </TouchButton>
);

const WelcomeScene = (props: object) => <ActiveUserContainer {...props} component={WelcomeView} />;
export default WelcomeScene;

const BAR = 50;

const styles = StyleSheet.create({
  page: {flex: 1, alignItems: 'center', justifyContent: 'flex-end', backgroundColor: Colors.white},
  ground: {...StyleSheet.absoluteFill, width: PAGE_WIDTH, height: '100%'},
  logo: {position: 'absolute', top: 124},
  guest: {padding: 16},
  guestText: {fontSize: Sizes.font14, color: Colors.text75},
  bar: {
    width: PAGE_WIDTH,
    height: BAR + PAGE_PADDING_BOTTOM,
    paddingBottom: PAGE_PADDING_BOTTOM,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: Colors.alphaWhite08,
  },
  barButton: {flex: 1},
  inBarButton: {height: BAR, alignItems: 'center', justifyContent: 'center'},
  barText: {fontSize: Sizes.font16, color: Colors.mainColor},
  divider: {width: StyleSheet.hairlineWidth, height: 20, backgroundColor: Colors.BrColorC8},
});
