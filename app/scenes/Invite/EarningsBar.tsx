import {Image, StyleSheet, Text} from 'react-native';
import {PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ArrowRightGreyDark} from '@/app/img';

interface EarningsBarProps {
  count?: number;
  miles?: number;
  point?: number;
  onPress: () => void;
}

/** What the friends that came have brought. */
export const EarningsBar = ({count = 0, miles = 0, point = 0, onPress}: EarningsBarProps) => (
  <TouchButton changeUnderlayColor onPress={onPress} buttonStyle={styles.bar} style={styles.inBar}>
    <Text style={styles.title}>累计收益</Text>
    <Text style={styles.earnings}>
      成功推荐<Text style={styles.number}>{count}</Text>人{'  '}
      <Text style={styles.number}>+{miles > 0 ? miles.toFixed(2) : 0}</Text>里程{'  '}
      <Text style={styles.number}>+{point}</Text>积分
    </Text>
    <Image source={ArrowRightGreyDark} />
  </TouchButton>
);

const styles = StyleSheet.create({
  bar: {backgroundColor: Colors.white, boxShadow: '0 0 6px rgba(0, 0, 0, 0.08)'},
  inBar: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 15,
    marginBottom: PAGE_PADDING_BOTTOM,
  },
  title: {fontSize: Sizes.font14, color: Colors.mainTextColor},
  earnings: {flex: 1, textAlign: 'right', fontSize: Sizes.font12, lineHeight: 18, color: Colors.text75},
  number: {fontWeight: 'bold', color: Colors.mainColor},
});
