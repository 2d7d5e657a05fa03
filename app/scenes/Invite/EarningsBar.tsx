import {Image, StyleSheet, Text, View} from 'react-native';
import {countOrDash} from '@/app/components/lists/countOrDash';
import {ReloadLink} from '@/app/components/lists/ReloadLink';
import {PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ArrowRightGreyDark} from '@/app/img';

interface EarningsBarProps {
  count?: number;
  miles?: number;
  point?: number;
  onPress: () => void;
  /** Set if the numbers couldn't be loaded. */
  reload?: () => void;
}

/** What the user has earned by inviting friends; a tap lists these friends. */
export const EarningsBar = ({count, miles, point, onPress, reload}: EarningsBarProps) => (
  <View style={styles.bar}>
    <TouchButton changeUnderlayColor onPress={onPress} buttonStyle={styles.button} style={styles.inBar}>
      <Text style={styles.title}>累计收益</Text>
      {!reload && (
        <Text style={styles.earnings}>
          成功推荐<Text style={styles.number}>{countOrDash(count)}</Text>人{'  '}
          <Text style={styles.number}>+{countOrDash(miles, known => (known > 0 ? known.toFixed(2) : 0))}</Text>里程
          {'  '}
          <Text style={styles.number}>+{countOrDash(point)}</Text>积分
        </Text>
      )}
      <Image source={ArrowRightGreyDark} />
    </TouchButton>
    {reload && <ReloadLink reload={reload} />}
  </View>
);

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    paddingBottom: PAGE_PADDING_BOTTOM,
    backgroundColor: Colors.white,
    boxShadow: '0 0 6px rgba(0, 0, 0, 0.08)',
  },
  button: {flex: 1},
  inBar: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 15,
  },
  title: {fontSize: Sizes.font14, color: Colors.mainTextColor},
  earnings: {flex: 1, textAlign: 'right', fontSize: Sizes.font12, lineHeight: 18, color: Colors.text75},
  number: {fontWeight: 'bold', color: Colors.mainColor},
});
