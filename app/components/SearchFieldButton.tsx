import {Image, StyleSheet, Text} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {SmallSearch} from '@/app/img';
import {TouchButton} from './TouchButton';

interface SearchEntryProps {
  /** Says what can be searched. */
  text: string;
  onPress?: () => void;
}

/** A button above a list that looks like a search field and opens the search page. */
export const SearchFieldButton = ({text, onPress}: SearchEntryProps) => (
  <TouchButton changeOpacity accessibilityRole="search" onPress={onPress} buttonStyle={styles.bar} style={styles.field}>
    <Image source={SmallSearch} />
    <Text numberOfLines={1} style={styles.text}>
      {text}
    </Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  bar: {height: 44, justifyContent: 'center', paddingHorizontal: 7.5},
  field: {
    height: 28,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: 4,
    backgroundColor: Colors.white,
  },
  text: {fontSize: Sizes.font14, color: Colors.text96},
});
