import {useEffect, useState} from 'react';
import {type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {PAGE_WIDTH} from '../pageMetrics';
import {type AnalyticsPayload, TouchButton} from '../TouchButton';

export interface Tab {
  text?: string;
  type?: string;
  analPayload?: AnalyticsPayload;
  customAnalPayload?: AnalyticsPayload;
}

export interface TabBarLook {
  /** The style of the line below the selected tab. */
  underLine?: StyleProp<ViewStyle>;
  tabStyle?: StyleProp<ViewStyle>;
  defaultItemTextStyle?: StyleProp<TextStyle>;
  tabContainer?: StyleProp<ViewStyle>;
}

export interface TabBarProps extends TabBarLook {
  tabs: Tab[];
  activeTab?: number;
  onTabClicked?: (tab: Tab, index: number) => void;
}

export function TabBar({tabs, activeTab = 0, onTabClicked, tabContainer, ...look}: TabBarProps) {
  const [active, setActive] = useState(activeTab);
  useEffect(() => setActive(activeTab), [activeTab]);

  const press = (tab: Tab, index: number) => {
    if (index === active) return;
    setActive(index);
    onTabClicked?.(tab, index);
  };
  return (
    <View style={[styles.bar, tabContainer]} accessibilityRole="tablist">
      {tabs.map((tab, index) => (
        <TabItem key={index} tab={tab} isActive={index === active} press={() => press(tab, index)} {...look} />
      ))}
    </View>
  );
}

interface TabItemProps extends TabBarLook {
  tab: Tab;
  isActive: boolean;
  press: () => void;
  activeTextStyle?: StyleProp<TextStyle>;
}

export const TabItem = ({tab, isActive, press, underLine, tabStyle, ...text}: TabItemProps) => (
  <View style={[styles.tab, tabStyle]}>
    <TouchButton
      accessibilityRole="tab"
      aria-selected={isActive}
      analPayload={tab.analPayload}
      customAnalPayload={tab.customAnalPayload}
      onPress={press}
      style={styles.button}
    >
      <Text style={isActive ? [styles.activeText, text.activeTextStyle] : [styles.text, text.defaultItemTextStyle]}>
        {tab.text}
      </Text>
    </TouchButton>
    <View style={[styles.line, underLine, !isActive && styles.noLine]} />
  </View>
);

const HEIGHT = 44;

const styles = StyleSheet.create({
  bar: {
    width: PAGE_WIDTH,
    minHeight: HEIGHT,
    flexDirection: 'row',
    justifyContent: 'space-around',
    backgroundColor: Colors.white,
    borderBottomWidth: 0.5,
    borderBottomColor: '#ededed',
  },
  tab: {alignItems: 'center'},
  button: {minHeight: HEIGHT, alignItems: 'center', justifyContent: 'center'},
  text: {fontSize: Sizes.font15, color: Colors.text75},
  activeText: {fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainColor},
  line: {position: 'absolute', bottom: 1, width: 60, height: 2, backgroundColor: Colors.mainColor},
  noLine: {backgroundColor: Colors.trans},
});
