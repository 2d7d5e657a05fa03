import {useEffect, useState} from 'react';
import {Animated, StyleSheet, Text, View} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {RedDot} from '@/app/components/RedDot';
import {type AnalyticsPayload, TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';

export interface TopTab {
  text: string;
  showRedDot?: boolean;
  customAnalPayload?: AnalyticsPayload;
}

interface TopTabBarProps {
  containerWidth?: number;
  indicatorWidth?: number;
  activeTab: number;
  tabs?: TopTab[];
  onTabClicked: (index: number) => void;
}

const SLIDE = 250;

export function TopTabBar({
  containerWidth = PAGE_WIDTH - 100,
  indicatorWidth = 50,
  activeTab,
  tabs = [],
  onTabClicked,
}: TopTabBarProps) {
  const tabItemWidth = containerWidth / (tabs.length || 1);
  const [offset] = useState(() => new Animated.Value(activeTab * tabItemWidth));
  useEffect(() => {
    const toValue = activeTab * tabItemWidth;
    Animated.timing(offset, {toValue, duration: SLIDE, useNativeDriver: !isBrowser}).start();
  }, [offset, activeTab, tabItemWidth]);

  if (!tabs.length) return <View />;
  return (
    <View accessibilityRole="tablist" style={{width: containerWidth}}>
      <View style={styles.row}>
        {tabs.map(({text, showRedDot, customAnalPayload}, index) => (
          <TouchButton
            key={text}
            accessibilityRole="tab"
            aria-selected={index === activeTab}
            customAnalPayload={customAnalPayload}
            onPress={() => index !== activeTab && onTabClicked(index)}
            style={[styles.tab, {width: tabItemWidth}]}
          >
            <View>
              <Text style={[styles.text, index === activeTab && styles.activeText]}>{text}</Text>
              {showRedDot && <RedDot style={styles.dot} />}
            </View>
          </TouchButton>
        ))}
      </View>
      <Animated.View style={[styles.slot, {width: tabItemWidth, transform: [{translateX: offset}]}]}>
        <View style={[styles.indicator, {width: indicatorWidth}]} />
      </Animated.View>
    </View>
  );
}

const INDICATOR = 3;

const styles = StyleSheet.create({
  row: {height: 44, flexDirection: 'row'},
  tab: {height: 44, alignItems: 'center', justifyContent: 'center'},
  text: {fontSize: Sizes.font17, color: Colors.text75},
  activeText: {fontWeight: 'bold', color: Colors.mainColor},
  dot: {top: -1, right: -8},
  slot: {position: 'absolute', bottom: 0, alignItems: 'center'},
  indicator: {height: INDICATOR, borderRadius: INDICATOR / 2, backgroundColor: Colors.mainColor},
});
