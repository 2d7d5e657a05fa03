import {ScrollView, StyleSheet, Text} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {AuditStarFilters, type StarFilter} from './auditTabs';

interface StarFilterRowProps {
  selected: StarFilter;
  onSelect: (filter: StarFilter) => void;
}

export const StarFilterRow = ({selected, onSelect}: StarFilterRowProps) => (
  <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.row} contentContainerStyle={styles.pills}>
    {AuditStarFilters.map(({label, value}) => (
      <TouchButton
        key={value}
        changeOpacity
        aria-selected={value === selected}
        onPress={() => onSelect(value)}
        style={[styles.pill, value === selected && styles.selected]}
      >
        <Text style={[styles.text, value === selected && styles.selectedText]}>{label}</Text>
      </TouchButton>
    ))}
  </ScrollView>
);

const styles = StyleSheet.create({
  row: {flexGrow: 0, backgroundColor: Colors.white},
  pills: {flexGrow: 1, justifyContent: 'space-between', paddingHorizontal: 10, paddingVertical: 8},
  pill: {minHeight: 28, justifyContent: 'center', paddingHorizontal: 8, borderRadius: 14},
  selected: {backgroundColor: Colors.bgF2},
  text: {fontSize: Sizes.font12, color: Colors.text75},
  selectedText: {color: Colors.mainTextColor},
});
