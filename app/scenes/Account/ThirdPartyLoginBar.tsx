import {Image, type ImageSourcePropType, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native';
import {ShareService} from '@/app/components/share/ShareService';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Accounts, QqLogin, User, WechatLogin} from '@/app/img';
import {osName} from '@/app/platform/os';
import {open} from '@/app/router';
import type {getConfig} from '@/app/services/config';
import {type ThirdLoginProps, useThirdLogin} from './useThirdLogin';

ShareService.registerApp();

interface ThirdPartyLoginBarProps extends ThirdLoginProps {
  configs: ReturnType<typeof getConfig>;
  /** If true, the first button opens the login, otherwise the registration. */
  onLogin?: boolean;
  buttonTitle: string;
  style?: StyleProp<ViewStyle>;
}

const {platformType} = ShareService;

export function ThirdPartyLoginBar(props: ThirdPartyLoginBarProps) {
  const {configs, onLogin, buttonTitle, style} = props;
  useThirdLogin(props);
  const {isInstallQQ, isInstallWechat} = configs.thirdAppInstalled ?? {};
  const isOffered = (installed?: string) => osName !== 'ios' || installed === '1';
  const hasOthers = isOffered(isInstallQQ) || isOffered(isInstallWechat);
  return (
    <View style={[styles.bar, !hasOthers && styles.lone, style]}>
      <BarButton
        picture={onLogin ? Accounts : User}
        text={buttonTitle}
        onPress={() => open(onLogin ? 'LOGIN_VIEW' : 'REGISTER_VIEW', {type: 'replace'})}
      />
      {isOffered(isInstallQQ) && (
        <BarButton picture={QqLogin} text="QQ登录" onPress={() => ShareService.authorize(platformType.QQFriend)} />
      )}
      {isOffered(isInstallWechat) && (
        <BarButton
          picture={WechatLogin}
          text="微信登录"
          onPress={() => ShareService.authorize(platformType.WechatSession)}
        />
      )}
    </View>
  );
}

const BarButton = (props: {picture: ImageSourcePropType; text: string; onPress: () => void}) => (
  <TouchButton changeOpacity onPress={props.onPress} style={styles.button}>
    <View style={styles.picture}>
      <Image source={props.picture} />
    </View>
    <Text style={styles.text}>{props.text}</Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  bar: {flexDirection: 'row', justifyContent: 'space-between', marginHorizontal: 62},
  lone: {justifyContent: 'center'},
  button: {padding: 8, alignItems: 'center', gap: 6},
  picture: {height: 44, justifyContent: 'center'},
  text: {fontSize: Sizes.font14, color: Colors.text75},
});
