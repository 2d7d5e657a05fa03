import type {ReactNode} from 'react';
import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ActivityArticlele, ActivityPeople} from '@/app/img';
import {smallImage} from '@/app/services/imageAddresses';

interface ActivityPictureProps {
  cover?: string;
  onPress: () => void;
  /** Shown on top of the picture. */
  children: ReactNode;
}

const WIDTH = PAGE_WIDTH - 30;
const HEIGHT = 130;

export const ActivityPicture = ({cover, onPress, children}: ActivityPictureProps) => (
  <TouchButton changeOpacity onPress={onPress} style={styles.picture}>
    {Boolean(cover) && <CacheImage uri={smallImage(cover, WIDTH, HEIGHT)} style={StyleSheet.absoluteFill} />}
    <View style={styles.veil}>{children}</View>
  </TouchButton>
);

export const ActivityCounts = ({articleCnt, joinCnt}: {articleCnt?: number; joinCnt?: number}) => (
  <View style={styles.counts}>
    <Count icon={ActivityArticlele} count={articleCnt} />
    <Count icon={ActivityPeople} count={joinCnt} />
  </View>
);

const Count = ({icon, count}: {icon: ImageSourcePropType; count?: number}) => (
  <View style={styles.counts}>
    <Image source={icon} resizeMode="contain" style={styles.icon} />
    <Text style={styles.count}>{count}</Text>
  </View>
);

const styles = StyleSheet.create({
  picture: {width: WIDTH, height: HEIGHT, borderRadius: 4, overflow: 'hidden', backgroundColor: Colors.bgF2},
  veil: {flex: 1, justifyContent: 'center', gap: 8, paddingHorizontal: 15, backgroundColor: Colors.alphaBlack04},
  counts: {flexDirection: 'row', alignItems: 'center', gap: 5},
  icon: {width: 15, height: 15},
  count: {fontSize: Sizes.font12, color: Colors.white},
});
