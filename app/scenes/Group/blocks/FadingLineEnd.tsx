import {LinearGradient} from 'expo-linear-gradient';
import type {ReactNode} from 'react';
import {StyleSheet, View} from 'react-native';
import {Colors} from '@/app/constants/Theme';

/** Covers the end of a text's last line with `children`, and fades the text before them. */
export const FadingLineEnd = ({children}: {children: ReactNode}) => (
  <View style={styles.end}>
    <LinearGradient colors={VEIL} start={LEFT} end={RIGHT} style={styles.veil} />
    <View style={styles.content}>{children}</View>
  </View>
);

const VEIL = ['rgba(255, 255, 255, 0)', Colors.white] as const;
const LEFT = {x: 0, y: 0};
const RIGHT = {x: 1, y: 0};

const styles = StyleSheet.create({
  end: {position: 'absolute', right: 0, bottom: 0, flexDirection: 'row'},
  veil: {width: 24},
  content: {paddingLeft: 2, backgroundColor: Colors.white},
});
