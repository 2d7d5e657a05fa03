import {StyleSheet, Text, View} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import type {SwipeBarProps} from '@/app/components/tabs/SwipePages';
import {Colors, Sizes} from '@/app/constants/Theme';

const TABS = ['礼物', '赞赏'];

export const RewardRecordTabBar = ({activeTab, goToPage}: SwipeBarProps) => (
  <View accessibilityRole="tablist" style={styles.bar}>
    {TABS.map((text, index) => (
      <TouchButton
        key={text}
        accessibilityRole="tab"
        aria-selected={index === activeTab}
        onPress={() => goToPage(index)}
        style={styles.tab}
      >
        <Text style={[styles.text, index === activeTab && styles.activeText]}>{text}</Text>
        {index === activeTab && <View style={styles.mark} />}
      </TouchButton>
    ))}
  </View>
);

export const TAB_BAR_HEIGHT = 45;
const TAB_WIDTH = 110;

/** Distance between the right edge of the page and the middle of the last tab. */
export const LAST_TAB_OFFSET = (PAGE_WIDTH - TAB_WIDTH) / 2;

const styles = StyleSheet.create({
  bar: {
    height: TAB_BAR_HEIGHT,
    flexDirection: 'row',
    justifyContent: 'center',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: Colors.BrColor,
    backgroundColor: Colors.white,
  },
  tab: {width: TAB_WIDTH, height: TAB_BAR_HEIGHT, alignItems: 'center', justifyContent: 'center'},
  text: {fontSize: Sizes.font15, color: Colors.text75},
  activeText: {fontWeight: 'bold', color: Colors.mainColor},
  mark: {position: 'absolute', bottom: 0, width: 20, height: 3, borderRadius: 1.5, backgroundColor: Colors.mainColor},
});
