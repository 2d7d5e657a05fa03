import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {Colors} from '@/app/constants/Theme';

/** Marks an entry with unread content. */
export const RedDot = ({style}: {style?: StyleProp<ViewStyle>}) => (
  <View accessibilityLabel="有新内容" style={[styles.dot, style]} />
);

const SIZE = 6;

const styles = StyleSheet.create({
  dot: {position: 'absolute', width: SIZE, height: SIZE, borderRadius: SIZE / 2, backgroundColor: Colors.Kermes},
});
