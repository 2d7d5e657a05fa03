import type {ReactNode} from 'react';
import {StyleSheet, View} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {cardShadow} from '../column/column';

interface HeadCardProps {
  /** Background of the page's top. */
  color: string;
  children: ReactNode;
}

/** A card that overlaps the coloured top of a page and the white part below it. */
export const HeadCard = ({color, children}: HeadCardProps) => (
  <View style={[styles.ground, {backgroundColor: color}]}>
    <View style={styles.band} />
    <View style={styles.card}>{children}</View>
  </View>
);

const styles = StyleSheet.create({
  // room for the card's shadow
  ground: {alignItems: 'center', paddingBottom: 4},
  band: {position: 'absolute', left: 0, right: 0, bottom: 0, height: 20, backgroundColor: Colors.white},
  card: {width: PAGE_WIDTH - 30, borderRadius: 6, ...cardShadow},
});
