import {memo, type ReactNode} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {ActivityDetail} from './activityDetailProps';

interface ActivityFactsProps extends Pick<ActivityDetail, 'activityType' | 'creator' | 'isGlobal' | 'publishGroups'> {
  activeUserId?: string;
}

const NAMELESS = '没有名字你要上天吗';

type PublishGroup = NonNullable<ActivityDetail['publishGroups']>[number];

export const ActivityFacts = memo((props: ActivityFactsProps) => {
  const {activityType, creator, isGlobal, publishGroups = [], activeUserId} = props;
  const openCreator = () => open('PERSONAL_PROFILE', {userId: creator?.id, from: ''});
  return (
    <View style={styles.block}>
      <Fact label="活动类型：">
        <Text style={styles.value}>{activityType?.label ?? ''}</Text>
      </Fact>
      <Fact label="发起人：">
        {creator?.id && (
          <TouchButton changeOpacity onPress={openCreator} buttonStyle={styles.link}>
            <Text style={[styles.value, styles.person]}>{creator.nickname || NAMELESS}</Text>
          </TouchButton>
        )}
      </Fact>
      <Fact label="活动范围：">
        <View style={styles.places}>
          {isGlobal && <Chip name="全平台" onPress={() => open('ACTIVITY_SPECIAL_BANNER')} />}
          {publishGroups.map(group => (
            <Chip
              key={`${group.subType}_${group.groupId}`}
              name={group.name}
              onPress={() => openGroup(group, activeUserId)}
            />
          ))}
        </View>
      </Fact>
    </View>
  );
});

const APPROVED = {source: 'approveCenter', subSource: ''};

function openGroup({subType: groupType = '', groupId = '', name}: PublishGroup, activeUserId?: string) {
  const origin = (kind: string) => calcuStatFromParam(kind, {source: '', subSource: '', objectId: activeUserId});
  if (groupType.startsWith('plate')) {
    open('PLATE_HOME_VIEW', {groupId, plateName: name, groupType, from: calcuStatFromParam(groupType, APPROVED)});
  } else if (groupType.startsWith('interest')) {
    open('GROUP_DETAIL_VIEW', {groupId, groupType, from: calcuStatFromParam('column', APPROVED)});
  } else if (groupType.startsWith('campus')) open('CAMPUS_DETAIL', {groupId, from: origin('school')});
  else if (groupType.startsWith('classSite')) {
    open('GROUP_DETAIL_VIEW', {groupId, groupType, from: origin('classSite')});
  }
}

const Fact = ({label, children}: {label: string; children: ReactNode}) => (
  <View style={styles.fact}>
    <Text style={styles.label}>{label}</Text>
    {children}
  </View>
);

const Chip = ({name, onPress}: {name: string; onPress: () => void}) => (
  <TouchButton changeOpacity onPress={onPress} hitSlop={4} buttonStyle={styles.link} style={styles.chip}>
    <Text numberOfLines={1} style={styles.chipText}>
      {name}
    </Text>
  </TouchButton>
);

const LINE = 24;

const styles = StyleSheet.create({
  block: {gap: 10, paddingHorizontal: 15, paddingVertical: 16, backgroundColor: Colors.white},
  fact: {flexDirection: 'row', minHeight: LINE},
  label: {minWidth: 76, fontSize: Sizes.font14, lineHeight: LINE, color: Colors.text75},
  value: {flexShrink: 1, fontSize: Sizes.font14, lineHeight: LINE, color: Colors.mainTextColor},
  person: {color: Colors.mainColor},
  link: {maxWidth: '100%', flexShrink: 1},
  places: {flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: 8},
  chip: {
    height: LINE,
    justifyContent: 'center',
    paddingHorizontal: 10,
    borderRadius: 12,
    backgroundColor: Colors.blueF5,
  },
  chipText: {fontSize: Sizes.font12, color: Colors.mainColor},
});
