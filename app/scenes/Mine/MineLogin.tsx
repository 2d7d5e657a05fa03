import {StyleSheet, Text, View} from 'react-native';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {MineScenery, SCENERY_HEIGHT} from './MineScenery';

/** Replaces `MineHeader` while nobody is signed in. */
export const MineLogin = () => (
  <View style={styles.header}>
    <MineScenery />
    <Text style={styles.text}>加入WEXA 开启你的写作之旅</Text>
    <TouchButton changeOpacity onPress={() => open('LOGIN_VIEW')} style={styles.button}>
      <Text style={styles.label}>注册/登录</Text>
    </TouchButton>
  </View>
);

const styles = StyleSheet.create({
  header: {height: SCENERY_HEIGHT, paddingTop: NAV_BAR_HEIGHT, alignItems: 'center'},
  text: {fontSize: Sizes.font16, color: Colors.mainTextColor},
  button: {
    marginTop: 16,
    width: 130,
    minHeight: 38,
    borderWidth: 1,
    borderRadius: 19,
    borderColor: Colors.mainColor,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: {fontSize: Sizes.font15, color: Colors.mainColor},
});
