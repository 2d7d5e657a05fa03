import {useEffect, useState} from 'react';
import {Animated, Image, StyleSheet, Text, View} from 'react-native';
import {countOrDash} from '@/app/components/lists/countOrDash';
import {RollingNumber} from '@/app/components/rows/RollingNumber';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {MineCenterMore} from '@/app/img';
import {useIsShowing} from '@/app/router';
import {blockPresses} from '@/app/router/PressGuard';
import {
  getArticleReviewCenter,
  getStatisticConfigs,
  handleToIntegralPoint,
  handleToMyArticle,
  handleToMyReview,
} from './MineCenterItems';
import type {MineProps} from './mineProps';

export function StatisticsCard(props: MineProps) {
  const isKnown = props.activeUserAchvInfo.integralRank !== undefined;
  const {feedCount, reviewCount, integralRank} = isKnown ? getStatisticConfigs(props) : {};
  return (
    <View style={[styles.card, styles.columns]}>
      <Column label="本月发文" value={feedCount} onPress={() => handleToMyArticle(props)} />
      <Column label="本月点评" value={reviewCount} onPress={() => handleToMyReview(props)} />
      <Column label="本月积分排名" value={integralRank} onPress={() => handleToIntegralPoint(props)} />
    </View>
  );
}

interface ColumnProps {
  label: string;
  /** Undefined until the number has loaded. */
  value?: number;
  onPress: () => void;
}

const BEYOND_RANKING = -1;

const Column = ({label, value, onPress}: ColumnProps) => (
  <TouchButton changeOpacity onPress={onPress} buttonStyle={styles.column} style={styles.inColumn}>
    {value === undefined || value === BEYOND_RANKING ? (
      <Text style={styles.number}>{countOrDash(value, () => '999+')}</Text>
    ) : (
      <RollingNumber value={value} height={NUMBER_HEIGHT} style={styles.number} />
    )}
    <Text style={styles.label}>{label}</Text>
  </TouchButton>
);

/**
 * A card for users who review submissions. It appears after the rest of the page, so the content below moves down
 * gradually. Presses are ignored meanwhile, because they would open the wrong entry.
 */
export function AuditCenterCard(props: MineProps) {
  const {text, data, iconUri, action} = getArticleReviewCenter(props);
  const [shown] = useState(() => new Animated.Value(0));
  const isShowing = useIsShowing();
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the card appears
  useEffect(() => {
    if (isShowing) blockPresses();
    // short, so that presses are ignored long enough after the last movement
    Animated.timing(shown, {toValue: 1, duration: 100, useNativeDriver: false}).start();
  }, [shown]);
  const marginBottom = shown.interpolate({inputRange: [0, 1], outputRange: [-CARD_HEIGHT - CARD_GAP, 0]});
  return (
    <Animated.View style={{opacity: shown, marginBottom}}>
      <TouchButton changeOpacity onPress={action} style={[styles.card, styles.audit]}>
        <Image source={iconUri} />
        <View style={styles.auditTexts}>
          <Text style={styles.auditTitle}>{text}</Text>
          <Text style={styles.label}>{data}</Text>
        </View>
        <Image source={MineCenterMore} />
      </TouchButton>
    </Animated.View>
  );
}

const CARD_HEIGHT = 72;
const CARD_GAP = 12;
const NUMBER_HEIGHT = 23;

const styles = StyleSheet.create({
  card: {
    minHeight: CARD_HEIGHT,
    marginTop: CARD_GAP,
    marginHorizontal: 15,
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 8,
    backgroundColor: Colors.white,
    boxShadow: '0 2px 10px rgba(56, 69, 72, 0.08)',
  },
  columns: {justifyContent: 'space-around'},
  column: {flex: 1},
  inColumn: {alignItems: 'center', gap: 4},
  number: {fontSize: Sizes.font20, lineHeight: NUMBER_HEIGHT, fontWeight: 'bold', color: Colors.mainTextColor},
  label: {fontSize: Sizes.font12, color: Colors.text75},
  audit: {paddingHorizontal: 18},
  auditTexts: {flex: 1, marginLeft: 14, gap: 4},
  auditTitle: {fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
});
