import {memo} from 'react';
import {Image, type ImageSourcePropType, StyleSheet, Text, View} from 'react-native';
import {CacheImage} from '@/app/components/CacheImage';
import type {CellProps} from '@/app/components/lists/cell';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {ACTIVITY} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ActivityArticlele, ActivityPeople, Finished, Ongoing} from '@/app/img';
import {open} from '@/app/router';
import {smallImage} from '@/app/services/imageAddresses';

interface Activity extends Partial<CellProps> {
  id?: string;
  name?: string;
  status?: string;
  bannerImg?: string;
  articleCnt?: number;
  joinCnt?: number;
}

const WIDTH = PAGE_WIDTH - 30;
const HEIGHT = 130;

/** An activity, running or ended. */
const ActivityListCell = memo(({id: groupId, name, status, bannerImg, articleCnt, joinCnt, passedProps}: Activity) => (
  <View style={[styles.row, !passedProps?.index && styles.first]}>
    <TouchButton
      changeOpacity
      onPress={() =>
        open('ACTIVITY_PRACTICE_DETAILS', {
          groupId,
          groupType: ACTIVITY,
          from: calcuStatFromParam('activity', passedProps?.from),
        })
      }
      style={styles.banner}
    >
      {Boolean(bannerImg) && <CacheImage uri={smallImage(bannerImg, WIDTH, HEIGHT)} style={StyleSheet.absoluteFill} />}
      <View style={styles.veil}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <View style={styles.counts}>
          <Count icon={ActivityArticlele} count={articleCnt} />
          <Count icon={ActivityPeople} count={joinCnt} />
        </View>
      </View>
      <Image source={status === 'activated' ? Ongoing : Finished} style={styles.state} />
    </TouchButton>
  </View>
));
export default ActivityListCell;

const Count = ({icon, count}: {icon: ImageSourcePropType; count?: number}) => (
  <View style={styles.counts}>
    <Image source={icon} resizeMode="contain" style={styles.icon} />
    <Text style={styles.count}>{count}</Text>
  </View>
);

const styles = StyleSheet.create({
  row: {alignItems: 'center', paddingBottom: 8},
  first: {paddingTop: 14},
  banner: {width: WIDTH, height: HEIGHT, borderRadius: 4, overflow: 'hidden', backgroundColor: Colors.bgF2},
  veil: {flex: 1, justifyContent: 'center', gap: 8, paddingHorizontal: 15, backgroundColor: Colors.alphaBlack04},
  state: {position: 'absolute', left: 0, top: 10},
  name: {maxWidth: 0.75 * PAGE_WIDTH, fontSize: Sizes.font18, fontWeight: 'bold', color: Colors.white},
  counts: {flexDirection: 'row', alignItems: 'center', gap: 5},
  icon: {width: 15, height: 15},
  count: {fontSize: Sizes.font13, color: Colors.white},
});
