import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {Colors} from '@/app/constants/Theme';

interface DividerProps {
  style?: StyleProp<ViewStyle>;
}

export const Divider = ({style}: DividerProps) => <View style={[styles.line, style]} />;

/** A divider between the rows of a group, indented on the left. */
export const RightDivider = ({style}: DividerProps) => <Divider style={[styles.indented, style]} />;

const styles = StyleSheet.create({
  line: {height: StyleSheet.hairlineWidth, backgroundColor: Colors.BrColor},
  indented: {marginLeft: 15},
});
