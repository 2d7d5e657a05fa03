import {Image, StyleSheet, Text} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {DiscoverySelectNor, DiscoverySelectSel} from '@/app/img';
import {TouchButton} from '../TouchButton';

interface CheckLabelProps {
  text: string;
  isChecked: boolean;
  onPress: () => void;
}

/** A checkbox for an additional option, such as forwarding a comment. */
export const CheckLabel = ({text, isChecked, onPress}: CheckLabelProps) => (
  <TouchButton
    changeOpacity
    accessibilityRole="checkbox"
    aria-checked={isChecked}
    onPress={onPress}
    style={styles.check}
  >
    <Image source={isChecked ? DiscoverySelectSel : DiscoverySelectNor} />
    <Text numberOfLines={1} style={styles.text}>
      {text}
    </Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  check: {height: 28, flexDirection: 'row', alignItems: 'center', gap: 6},
  text: {flexShrink: 1, fontSize: Sizes.font13, color: Colors.text75},
});
