import {StyleSheet, Text, View} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import {transDateToUi} from '@/app/services/times';
import type {EducationRecord} from '@/packages/user/records/UserState';

interface EducationCellProps {
  record: EducationRecord;
  userType?: string;
}

const LONGEST_CLASS = 5;

export function EducationCell({record, userType = ''}: EducationCellProps) {
  const {beginTime, endTime, period = '', classNo = '', isDefault, schoolName} = record;
  const years = beginTime ? `${transDateToUi(beginTime)} - ${endTime ? transDateToUi(endTime) : ''} ` : '';
  const isLong = isDefault && classNo.length > LONGEST_CLASS;
  return (
    <View style={styles.cell}>
      <View style={styles.line}>
        <Text numberOfLines={1} style={styles.time}>
          {years + period + (isLong ? `${classNo.slice(0, LONGEST_CLASS)}...` : classNo)}
        </Text>
        {isDefault && (
          <Text style={styles.mark}>{['normal', 'teacher'].includes(userType) ? '当前所在学校' : '当前展示学校'}</Text>
        )}
      </View>
      <Text numberOfLines={1} style={styles.school}>
        {schoolName}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  cell: {paddingVertical: 10, gap: 4, borderTopWidth: StyleSheet.hairlineWidth, borderColor: Colors.BrColor},
  line: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 10},
  time: {flexShrink: 1, fontSize: Sizes.font13, lineHeight: 18, color: Colors.text75},
  mark: {fontSize: Sizes.font12, lineHeight: 18, color: Colors.mainColor},
  school: {fontSize: Sizes.font15, lineHeight: 21, color: Colors.mainTextColor},
});
