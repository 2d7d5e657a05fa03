import {Image, StyleSheet, View} from 'react-native';
import {DetailStarNor, DetailStarSel} from '@/app/img';

interface StarRatingProps {
  totalStarCount: number;
  selStarCount: number;
}

/** Shows a rating that the user can't change. */
export const StarRating = ({totalStarCount, selStarCount}: StarRatingProps) => (
  <View accessible accessibilityLabel={`${selStarCount}星`} style={styles.row}>
    {Array.from({length: totalStarCount}, (_, index) => (
      <Image key={index} source={index < selStarCount ? DetailStarSel : DetailStarNor} style={styles.star} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: {flexDirection: 'row', gap: 2},
  star: {width: 14, height: 14},
});
