import {Image, StyleSheet} from 'react-native';
import {NAV_BAR_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {MineCenterScenery} from '@/app/img';

export const SCENERY_HEIGHT = NAV_BAR_HEIGHT + 118;

/** The sky at the top of the tab. Header and navigation bar show it at the same position, so that they blend. */
export const MineScenery = () => <Image source={MineCenterScenery} resizeMode="cover" style={styles.picture} />;

const styles = StyleSheet.create({
  picture: {position: 'absolute', top: 0, left: 0, width: PAGE_WIDTH, height: SCENERY_HEIGHT},
});
