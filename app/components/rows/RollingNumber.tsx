import {type StyleProp, StyleSheet, Text, type TextStyle, View} from 'react-native';
import {RollingDigit} from './RollingDigit';

interface RollingNumberProps {
  value: number;
  height: number;
  style: StyleProp<TextStyle>;
}

/** A number whose last digit rolls up from 0. */
export const RollingNumber = ({value, height, style}: RollingNumberProps) => (
  <View style={styles.digits}>
    {value >= 10 && <Text style={style}>{Math.floor(value / 10)}</Text>}
    <RollingDigit tarValue={value % 10} itemHeight={height} delay={150} textStyle={style} />
  </View>
);

const styles = StyleSheet.create({digits: {flexDirection: 'row'}});
