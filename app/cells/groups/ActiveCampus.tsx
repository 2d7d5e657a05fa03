import {memo} from 'react';
import {Image, StyleSheet, Text, View} from 'react-native';
import {RightDivider} from '@/app/components/Divider';
import type {PassedProps} from '@/app/components/lists/cell';
import {RoundAvatar} from '@/app/components/RoundAvatar';
import {RowBody, TouchRow} from '@/app/components/rows/TouchRow';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {SchoolApproveMedium} from '@/app/img';
import {open} from '@/app/router';
import {plain} from '@/packages/common/plain';
import {ActivityScore} from '../parts/ActivityScore';
import {atLeastZero, type GroupRowFields} from './GroupRow';

interface ActiveCampusProps {
  group?: GroupRowFields;
  rankValue?: number;
  passedProps?: Partial<PassedProps>;
}

export const ActiveCampus = memo(function ActiveCampus({rankValue, passedProps = {}, ...given}: ActiveCampusProps) {
  const group = plain<GroupRowFields>(given.group) ?? {};
  const {id: groupId, name, coverImage, status, articleCnt, memberCnt} = group;
  const press = () => {
    if (!groupId) return;
    open('CAMPUS_DETAIL', {groupId, comeFrom: 'find', from: calcuStatFromParam('school', passedProps.from)});
  };
  return (
    <View style={styles.block}>
      <TouchRow
        changeUnderlayColor
        underlayColor={Colors.bgColorF5}
        customAnalPayload={{event: '发现-校园-点击活跃学校'}}
        onPress={press}
        style={styles.row}
      >
        <View>
          <RoundAvatar uri={coverImage} size={40} />
          {status === 'recognized' && <Image source={SchoolApproveMedium} style={styles.badge} />}
        </View>
        <RowBody style={styles.texts}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <Text numberOfLines={1} style={styles.counts}>
            {atLeastZero(articleCnt)}篇作品 • {atLeastZero(memberCnt)}位校友
          </Text>
        </RowBody>
        <ActivityScore value={rankValue} />
      </TouchRow>
      {!passedProps.isLastRow && <RightDivider />}
    </View>
  );
});
export default ActiveCampus;

const styles = StyleSheet.create({
  block: {backgroundColor: Colors.white},
  row: {minHeight: 72, flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 15, paddingVertical: 10},
  badge: {position: 'absolute', right: 0, bottom: 0, width: 14, height: 14},
  texts: {flex: 1, gap: 4},
  name: {fontSize: Sizes.font15, lineHeight: 21, fontWeight: 'bold', color: Colors.mainTextColor},
  counts: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
});
