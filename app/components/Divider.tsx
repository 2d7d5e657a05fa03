import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {Colors} from '@/app/constants/Theme';

interface DividerProps {
  style?: StyleProp<ViewStyle>;
}

/** The thinnest line that the screen can draw. */
export const Divider = ({style}: DividerProps) => <View style={[styles.line, style]} />;

/** Between the rows of a group. */
export const RightDivider = ({style}: DividerProps) => <Divider style={[styles.indented, style]} />;

const styles = StyleSheet.create({
  line: {height: StyleSheet.hairlineWidth, backgroundColor: Colors.BrColor},
  indented: {marginLeft: 15},
});
