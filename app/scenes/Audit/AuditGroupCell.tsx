import {Image, StyleSheet, Text, View} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {getGroupTypeName} from '@/app/constants/GroupTypeNames';
import {PLATE} from '@/app/constants/GroupTypes';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ArrowRightGrey} from '@/app/img';
import {open} from '@/app/router';
import type {UserManageGroupProvidedProps} from '@/packages/content/containers/UserManageGroupContainer';

type ManagedGroup = UserManageGroupProvidedProps['groups'][number];

export function AuditGroupCell({group}: {group: ManagedGroup}) {
  const {id: groupId = '', name: groupName, subType: groupType = '', verifingCount} = group;
  return (
    <TouchButton
      changeOpacity
      onPress={() => open('AUDIT_HOME', {groupId, groupName, groupType, group})}
      buttonStyle={styles.place}
      style={styles.card}
    >
      <View style={[styles.badge, groupType === PLATE && styles.plate]}>
        <Text style={styles.kind}>{getGroupTypeName(groupType)}</Text>
      </View>
      <Text numberOfLines={1} style={styles.name}>
        {groupName}
      </Text>
      <Text style={styles.count}>{`待审核 ${verifingCount || 0}篇`}</Text>
      <Image source={ArrowRightGrey} style={styles.arrow} />
    </TouchButton>
  );
}

const styles = StyleSheet.create({
  place: {marginHorizontal: 15},
  card: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 15,
    paddingVertical: 12,
    borderRadius: 6,
    backgroundColor: Colors.white,
  },
  badge: {paddingHorizontal: 6, paddingVertical: 2, borderRadius: 3, backgroundColor: Colors.navBarColorBlue},
  plate: {backgroundColor: Colors.navBarColorBrown},
  kind: {fontSize: Sizes.font11, color: Colors.white},
  name: {flex: 1, fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
  count: {fontSize: Sizes.font13, color: Colors.text75},
  arrow: {width: 10, height: 10},
});
