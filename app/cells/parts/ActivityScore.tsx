import {Image, StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {SchoolActive} from '@/app/img';
import {transformBigNum} from '@/app/services/CommonUtils';

/** The activity score of a school or a teacher. */
export const ActivityScore = ({value = 0}: {value?: number}) => (
  <View style={styles.score}>
    <Image source={SchoolActive} />
    <Text style={styles.figure}>{transformBigNum(value)}</Text>
  </View>
);

const styles = StyleSheet.create({
  score: {minWidth: 60, flexDirection: 'row', alignItems: 'center', gap: 4},
  figure: {fontSize: Sizes.font14, color: Colors.text75},
});
