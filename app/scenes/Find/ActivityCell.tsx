import {StyleSheet, Text, View} from 'react-native';
import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {ActivityCounts, ActivityPicture} from '@/app/cells/parts/ActivityPicture';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {getRoutes, open, pop} from '@/app/router';
import type {ActivityGroup} from './activitySections';

interface ActivityCellProps {
  group: ActivityGroup;
  cover?: string;
  /** The last row of its section. */
  isLast: boolean;
}

const PAGE = 'ACTIVITY_PRACTICE_DETAILS';

function handleActivityDetail({id: groupId = '', subType: groupType}: ActivityGroup) {
  const from = calcuStatFromParam('activity', {source: 'find', subSource: '', objectId: groupId});
  const activity = {groupId, groupType, from};
  // the user came here from an activity's page: return to it and show the new activity there
  if (getRoutes().at(-2)?.routeName === PAGE) pop({refresh: activity});
  else open(PAGE, activity);
}

export const ActivityCell = ({group, cover, isLast}: ActivityCellProps) => {
  const isShort = group.activityType === 'leaving_message';
  return (
    <View style={styles.cell}>
      <ActivityPicture cover={cover} onPress={() => handleActivityDetail(group)}>
        <View style={styles.line}>
          <View style={[styles.tag, isShort && styles.shortTag]}>
            <Text style={styles.tagText}>{isShort ? '短评' : '长文'}</Text>
          </View>
          <Text numberOfLines={1} style={styles.name}>
            {group.name}
          </Text>
        </View>
        {!isShort && <ActivityCounts articleCnt={atLeastZero(group.articleCnt)} joinCnt={atLeastZero(group.joinCnt)} />}
      </ActivityPicture>
      {isLast && <View style={styles.end} />}
    </View>
  );
};

const ROUND = 5;

const styles = StyleSheet.create({
  cell: {alignItems: 'center', paddingBottom: 8, backgroundColor: Colors.white},
  end: {alignSelf: 'stretch', height: 12, marginTop: 8, marginBottom: -8, backgroundColor: Colors.bgColor},
  line: {flexDirection: 'row', alignItems: 'center', gap: 8},
  tag: {
    width: 40,
    height: 17,
    alignItems: 'center',
    justifyContent: 'center',
    borderTopLeftRadius: ROUND,
    borderBottomRightRadius: ROUND,
    backgroundColor: '#7FD982',
  },
  shortTag: {backgroundColor: '#FDC64E'},
  tagText: {fontSize: Sizes.font11, lineHeight: 15, color: Colors.white},
  name: {
    flexShrink: 1,
    maxWidth: (2 / 3) * PAGE_WIDTH,
    fontSize: Sizes.font17,
    lineHeight: 24,
    fontWeight: 'bold',
    color: Colors.white,
    textShadowColor: 'rgba(0, 0, 0, 0.4)',
    textShadowOffset: {width: 0, height: 1},
    textShadowRadius: 3,
  },
});
