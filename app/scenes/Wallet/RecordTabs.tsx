import {StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';

interface RecordTabsProps {
  labels: readonly string[];
  activeTab: number;
  onPress: (index: number) => void;
}

export const RecordTabs = ({labels, activeTab, onPress}: RecordTabsProps) => (
  <View style={styles.bar} accessibilityRole="tablist">
    {labels.map((label, index) => {
      const isActive = index === activeTab;
      return (
        <TouchButton
          key={label}
          changeOpacity
          accessibilityRole="tab"
          aria-selected={isActive}
          onPress={() => !isActive && onPress(index)}
          buttonStyle={styles.tab}
          style={styles.inTab}
        >
          <Text style={[styles.label, isActive && styles.active]}>{label}</Text>
          <View style={[styles.mark, isActive && styles.activeMark]} />
        </TouchButton>
      );
    })}
  </View>
);

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    backgroundColor: Colors.white,
    boxShadow: '0 2px 6px rgba(0, 0, 0, 0.06)',
    zIndex: 1,
  },
  tab: {flex: 1},
  inTab: {minHeight: 46, alignItems: 'center', justifyContent: 'center', gap: 4},
  label: {fontSize: Sizes.font14, lineHeight: 20, color: Colors.text96},
  active: {fontWeight: 'bold', color: Colors.mainColor},
  mark: {width: 12, height: 3, borderRadius: 1.5},
  activeMark: {backgroundColor: Colors.mainColor},
});
