import {useEffect, useState} from 'react';
import {Animated, StyleSheet, View} from 'react-native';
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
import type {MineProps} from './mineProps';
import {useCertificationGuidance, useMineDatas} from './useMineDatas';

/** The user's own corner: who he is, what he wrote, what he has. */
export function MineCenterView(props: MineProps) {
  const {isVip} = useMineDatas(props);
  useCertificationGuidance(props);
  useEffect(() => setStatusBar({isDark: true}), []);
  const [scrollY] = useState(() => new Animated.Value(0));

  return (
    <View style={styles.page}>
      <Animated.ScrollView
        showsVerticalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={Animated.event([{nativeEvent: {contentOffset: {y: scrollY}}}], {useNativeDriver: false})}
      >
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
      </Animated.ScrollView>
      <Animated.View style={[styles.barGround, {opacity: scrollY.interpolate(SHOWN_BY)}]} />
      <MineNavBar {...props} />
    </View>
  );
}

const Interval = () => <View style={styles.interval} />;

/** The bar gets a ground once something could show through. */
const SHOWN_BY = {inputRange: [0, NAV_BAR_HEIGHT], outputRange: [0, 1], extrapolate: 'clamp' as const};

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  interval: {height: 12},
  divider: {marginLeft: 47},
  foot: {height: 8},
  barGround: {
    position: 'absolute',
    top: 0,
    width: PAGE_WIDTH,
    height: NAV_BAR_HEIGHT,
    backgroundColor: Colors.white,
    pointerEvents: 'none',
  },
});
