import {Image, StyleSheet} from 'react-native';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {MineCenterScenery} from '@/app/img';

/** The sky at the top of the tab. */
export const MineScenery = ({height}: {height: number}) => (
  <Image source={MineCenterScenery} resizeMode="cover" style={[styles.picture, {height}]} />
);

const styles = StyleSheet.create({picture: {position: 'absolute', top: 0, left: 0, width: PAGE_WIDTH}});
