import {type StyleProp, StyleSheet, Text, type TextStyle} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';

interface TitleViewProps {
  title?: string;
  lineNumber?: number;
  style?: StyleProp<TextStyle>;
}

export const TitleView = ({title, lineNumber = 2, style}: TitleViewProps) => (
  <Text numberOfLines={lineNumber} style={[styles.title, lineNumber > 1 && styles.lines, style]}>
    {title?.trim()}
  </Text>
);

const styles = StyleSheet.create({
  title: {flexShrink: 1, fontSize: Sizes.font16, fontWeight: 'bold', color: Colors.mainTextColor},
  lines: {lineHeight: 20},
});
