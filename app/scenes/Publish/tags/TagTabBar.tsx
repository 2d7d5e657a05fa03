import {StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';

interface TagTabBarProps {
  tabs: {name: string}[];
  activeTab: number;
  /** Not called for the active tab. */
  changeTab: (index: number) => void;
}

export const TagTabBar = ({tabs, activeTab, changeTab}: TagTabBarProps) =>
  tabs.length > 0 && (
    <View accessibilityRole="tablist" style={styles.bar}>
      {tabs.map(({name}, index) => {
        const isActive = index === activeTab;
        return (
          <TouchButton
            key={name}
            changeOpacity
            accessibilityRole="tab"
            aria-selected={isActive}
            onPress={() => !isActive && changeTab(index)}
            buttonStyle={styles.tab}
            style={styles.inner}
          >
            <Text style={[styles.text, isActive && styles.active]}>{name}</Text>
            <View style={[styles.indicator, isActive && styles.shown]} />
          </TouchButton>
        );
      })}
    </View>
  );

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: Colors.BrColor,
    backgroundColor: Colors.white,
  },
  tab: {flex: 1},
  inner: {minHeight: 44, alignItems: 'center', justifyContent: 'center'},
  text: {fontSize: Sizes.font15, color: Colors.text75},
  active: {fontWeight: 'bold', color: Colors.mainColor},
  indicator: {position: 'absolute', bottom: 0, width: 20, height: 3, borderRadius: 2},
  shown: {backgroundColor: Colors.mainColor},
});
