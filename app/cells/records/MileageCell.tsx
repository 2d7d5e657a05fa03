import {memo} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Profit} from '@/app/img';

/** A mileage record with sample texts. No list shows it yet. */
const MileageCell = memo(() => (
  <View style={styles.card}>
    <Image source={Profit} />
    <View style={styles.texts}>
      <Text style={styles.text}>获得来自5月WEXA里程链的里程权益</Text>
      <Text style={styles.time}>昨天</Text>
    </View>
    <Text style={styles.value}> +12</Text>
  </View>
));
export default MileageCell;

const styles = StyleSheet.create({
  card: {
    width: PAGE_WIDTH - 30,
    minHeight: 67,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginLeft: 15,
    paddingHorizontal: 10,
    borderRadius: 4,
    backgroundColor: Colors.white,
    boxShadow: '0 2px 6px rgba(0, 0, 0, 0.08)',
  },
  texts: {flex: 1, gap: 4},
  text: {fontSize: Sizes.font14, color: Colors.mainTextColor},
  time: {fontSize: Sizes.font11, color: Colors.text75},
  value: {fontSize: Sizes.font15, color: '#FF8845'},
});
