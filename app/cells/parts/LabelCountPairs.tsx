import {Fragment} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';

export interface LabelCountPair {
  label: string;
  count?: number | string;
  separator?: string;
}

export const LabelCountPairs = ({labelCntPairs}: {labelCntPairs: LabelCountPair[]}) => (
  <View style={styles.line}>
    {labelCntPairs.map(({label, count = 0, separator = ''}, index) => (
      <Fragment key={label}>
        {index > 0 && <View style={styles.dot} />}
        <Text style={styles.text}>{label + separator}</Text>
        <Text style={styles.text}>{count}</Text>
      </Fragment>
    ))}
  </View>
);

const styles = StyleSheet.create({
  line: {flexDirection: 'row', alignItems: 'center', gap: 4},
  text: {fontSize: Sizes.font12, color: Colors.text75},
  dot: {width: 2, height: 2, marginHorizontal: 2, borderRadius: 1, backgroundColor: Colors.textB4},
});
