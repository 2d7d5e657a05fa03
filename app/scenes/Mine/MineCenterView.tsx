import {useEffect} from 'react';
import {ScrollView, StyleSheet, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {NAV_BAR_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {IconColumnItem} from '@/app/components/rows/IconColumnItem';
import {Colors} from '@/app/constants/Theme';
import {setStatusBar} from '@/app/router';
import {getAccountConfigs, getInviteCodeCfg, getInviteFriendCfg, getItemConfigs} from './MineCenterItems';
import {MineHeader} from './MineHeader';
import {MineItemGrid} from './MineItemGrid';
import {MineLogin} from './MineLogin';
import {MineNavBar} from './MineNavBar';
import {MineScenery} from './MineScenery';
import type {MineProps} from './mineProps';
import {useCertificationGuidance, useMineDatas} from './useMineDatas';

/** The "mine" tab: the user's profile, lists and account. */
export function MineCenterView(props: MineProps) {
  const {isVip} = useMineDatas(props);
  useCertificationGuidance(props);
  useEffect(() => setStatusBar({isDark: true}), []);

  return (
    <View style={styles.page}>
      <ScrollView showsVerticalScrollIndicator={false}>
        {props.isUserLogined ? <MineHeader {...props} isVip={isVip} /> : <MineLogin />}
        <Interval />
        <MineItemGrid items={getItemConfigs(props)} />
        <Interval />
        <MineItemGrid items={getAccountConfigs(props)} />
        <Interval />
        <IconColumnItem {...getInviteFriendCfg(props)} />
        <Divider style={styles.divider} />
        <IconColumnItem {...getInviteCodeCfg(props)} />
        <View style={styles.foot} />
      </ScrollView>
      <View style={styles.barGround}>
        <MineScenery />
      </View>
      <MineNavBar {...props} />
    </View>
  );
}

const Interval = () => <View style={styles.interval} />;

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  interval: {height: 12},
  divider: {marginLeft: 47},
  // the raised button of the tab bar covers the end of the page
  foot: {height: 20},
  barGround: {
    position: 'absolute',
    top: 0,
    width: PAGE_WIDTH,
    height: NAV_BAR_HEIGHT,
    overflow: 'hidden',
    pointerEvents: 'none',
  },
});
