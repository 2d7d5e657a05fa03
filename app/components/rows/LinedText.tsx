import {type StyleProp, StyleSheet, Text, type TextStyle, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Divider} from '../Divider';

interface LinedTextProps {
  text?: string;
  style?: StyleProp<TextStyle>;
}

/** Divides a page with a text between two horizontal lines. */
export const LinedText = ({text, style}: LinedTextProps) => (
  <View style={styles.row}>
    <Divider style={styles.line} />
    <Text style={[styles.text, style]}>{text}</Text>
    <Divider style={styles.line} />
  </View>
);

const styles = StyleSheet.create({
  row: {height: 43, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 15},
  line: {flex: 1, backgroundColor: Colors.greyE4},
  text: {fontSize: Sizes.font13, color: Colors.text75},
});
