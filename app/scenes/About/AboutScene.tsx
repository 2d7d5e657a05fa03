import {Image, ScrollView, StyleSheet, Text, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {SettingRowItem} from '@/app/components/rows/SettingRowItem';
import {Colors, Sizes} from '@/app/constants/Theme';
import {APPVERSION} from '@/app/environment';
import {AboutUsLogo} from '@/app/img';
import {osName} from '@/app/platform/os';
import {open} from '@/app/router';
import {updateVersion} from './updateVersion';

const TEXTS = ['简介', '版权说明', '用户协议'];

export default function AboutView() {
  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.content}>
        <View style={styles.header}>
          <Image source={AboutUsLogo} />
          <Text style={styles.slogan}>{'自由写作  率性表达'}</Text>
          <Text style={styles.version}>v{APPVERSION}</Text>
        </View>
        {TEXTS.map((title, index) => (
          <SettingRowItem key={title} title={title} showDivider action={() => open('ABOUT_US_TEXT', {title, index})} />
        ))}
        <SettingRowItem title={osName === 'ios' ? '我要给你比心' : '版本更新'} action={() => void updateVersion()} />
      </ScrollView>
      <NavBar title="关于我们" showLeftImage />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  content: {paddingTop: NAV_BAR_HEIGHT, paddingBottom: 30},
  header: {alignItems: 'center', gap: 8, paddingVertical: 40},
  slogan: {marginTop: 8, fontSize: Sizes.font15, lineHeight: 21, color: Colors.text75},
  version: {fontSize: Sizes.font13, lineHeight: 18, color: Colors.text96},
});
