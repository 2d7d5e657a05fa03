import {StyleSheet, Text, View} from 'react-native';
import {atLeastZero} from '@/app/cells/groups/GroupRow';
import {TouchButton} from '@/app/components/TouchButton';
import {calcuStatFromParam} from '@/app/constants/attribution';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import type {OwnSchool} from '../../Find/useCampusSquare';
import {openClasses} from '../../Mine/mineLists';

interface MyCampusCardProps extends Pick<ActiveUserProvidedProps, 'activeUserId' | 'activeUserDetail'> {
  data?: OwnSchool;
  groupName?: string;
}

export function MyCampusCard({data, groupName, activeUserId, activeUserDetail}: MyCampusCardProps) {
  const {groupId, name = groupName, articCnt, memberCnt, statData} = data ?? {};
  const {liveness, livenessRank} = statData?.monthly ?? {};
  const objectId = activeUserId;
  const openSchool = () => {
    const from = calcuStatFromParam('school', {source: 'schoolSquare', subSource: 'mySchool', objectId});
    if (groupId) open('CAMPUS_DETAIL', {groupId, groupName: name, from});
  };
  const openOwnClasses = () =>
    openClasses(
      {activeUserId, activeUserDetail},
      {
        from: {source: 'schoolDetail', subSource: '', objectId},
        desc: '你看起来还没找到组织',
        barColor: Colors.navBarColorGreen,
      },
    );
  return (
    <View style={styles.card}>
      <View style={styles.line}>
        <View style={styles.texts}>
          <Text style={styles.small}>我的学校</Text>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <Text style={styles.small}>
            {atLeastZero(articCnt)}篇作品 • {atLeastZero(memberCnt)}位校友
          </Text>
        </View>
        <View style={styles.liveness}>
          <Text style={styles.small}>学校活跃度</Text>
          <Text style={styles.number}>{atLeastZero(liveness)}</Text>
          <Text style={styles.small}>本月第{atLeastZero(livenessRank) || ''}名</Text>
        </View>
      </View>
      <View style={styles.line}>
        <Way text="前往我的学校" onPress={openSchool} />
        <Way text="前往我的班级" onPress={openOwnClasses} />
      </View>
    </View>
  );
}

const Way = ({text, onPress}: {text: string; onPress: () => void}) => (
  <TouchButton changeOpacity onPress={onPress} buttonStyle={styles.way} style={styles.button}>
    <Text style={styles.buttonText}>{text}</Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  card: {gap: 15, padding: 15, backgroundColor: Colors.white},
  line: {flexDirection: 'row', alignItems: 'center', gap: 12},
  texts: {flex: 1, gap: 6},
  small: {fontSize: Sizes.font12, lineHeight: 17, color: Colors.text75},
  name: {fontSize: Sizes.font18, lineHeight: 24, fontWeight: 'bold', color: Colors.mainTextColor},
  liveness: {
    minWidth: 84,
    minHeight: 84,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: 4,
    borderColor: Colors.greyEE,
    boxShadow: '0 2px 6px rgba(56, 69, 72, 0.1)',
  },
  number: {fontSize: Sizes.font24, lineHeight: 32, fontWeight: 'bold', color: Colors.mainTextColor},
  way: {flex: 1},
  button: {
    minHeight: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 4,
    borderColor: Colors.mainColor,
  },
  buttonText: {fontSize: Sizes.font14, color: Colors.mainColor},
});
