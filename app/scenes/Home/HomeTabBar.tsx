import type {BottomTabBarProps} from '@react-navigation/bottom-tabs';
import {useEffect} from 'react';
import {StyleSheet, View} from 'react-native';
import {PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {tabKeys} from '@/app/router/sceneKeys';
import {openLaunchUrl} from '@/app/services/LinkRouter';
import {TabIcon} from './TabIcon';

/** Mounts once with the home tabs, and then opens the link that started the app. */
export default function HomeTabBar({state}: Pick<BottomTabBarProps, 'state'>) {
  useEffect(openLaunchUrl, []);
  return (
    <View accessibilityRole="tablist" style={styles.bar}>
      {tabKeys.map((key, index) => (
        <TabIcon key={key} tabIndex={index} focused={state.index === index} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    paddingBottom: PAGE_PADDING_BOTTOM,
    backgroundColor: Colors.white,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: Colors.BrColor,
  },
});
