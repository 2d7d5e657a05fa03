import {memo} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import type {CellProps} from '@/app/components/lists/cell';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {ACTIVITY} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {Finished, Ongoing} from '@/app/img';
import {open} from '@/app/router';
import type {GroupFields} from '@/packages/content/model/records/group/Group';
import {ActivityCounts, ActivityPicture} from '../parts/ActivityPicture';

type Shown = 'id' | 'name' | 'status' | 'bannerImg' | 'articleCnt' | 'joinCnt';
type Activity = Partial<Pick<GroupFields, Shown> & CellProps>;

const ActivityListCell = memo(({id: groupId, name, status, bannerImg, articleCnt, joinCnt, passedProps}: Activity) => (
  <View style={[styles.row, !passedProps?.index && styles.first]}>
    <ActivityPicture
      cover={bannerImg}
      onPress={() =>
        open('ACTIVITY_PRACTICE_DETAILS', {
          groupId,
          groupType: ACTIVITY,
          from: calcuStatFromParam('activity', passedProps?.from),
        })
      }
    >
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      <ActivityCounts articleCnt={articleCnt} joinCnt={joinCnt} />
      <Image source={status === 'activated' ? Ongoing : Finished} style={styles.state} />
    </ActivityPicture>
  </View>
));
export default ActivityListCell;

const styles = StyleSheet.create({
  row: {alignItems: 'center', paddingBottom: 8},
  first: {paddingTop: 14},
  state: {position: 'absolute', left: 0, top: 10},
  name: {maxWidth: 0.75 * PAGE_WIDTH, fontSize: Sizes.font18, fontWeight: 'bold', color: Colors.white},
});
