import {StyleSheet, Text} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';

export const TitleView = ({title, lineNumber = 2}: {title?: string; lineNumber?: number}) => (
  <Text numberOfLines={lineNumber} style={[styles.title, lineNumber > 1 && styles.lines]}>
    {title?.trim()}
  </Text>
);

const styles = StyleSheet.create({
  title: {flexShrink: 1, fontSize: Sizes.font16, fontWeight: 'bold', color: Colors.mainTextColor},
  lines: {lineHeight: 20},
});
