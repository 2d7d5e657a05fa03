import {StyleSheet, Text} from 'react-native';
import {type AnalyticsPayload, TouchButton} from '@/app/components/TouchButton';
import {getGroupTypeNameWithSymbol} from '@/app/constants/GroupTypeNames';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {DynamicGroup} from './dynamic';
import {openGroup} from './openDynamic';

export const GroupTag = ({group, analPayload}: {group: DynamicGroup; analPayload?: AnalyticsPayload}) => (
  <TouchButton changeOpacity analPayload={analPayload} onPress={() => openGroup(group)} buttonStyle={styles.tag}>
    <Text numberOfLines={1} style={styles.text}>
      {`${getGroupTypeNameWithSymbol(group.subType)}${group.name ?? ''}`}
    </Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  tag: {alignSelf: 'flex-start', maxWidth: '100%', marginTop: 12, borderRadius: 4, backgroundColor: Colors.bgColorF9},
  text: {paddingHorizontal: 8, fontSize: Sizes.font12, lineHeight: 24, color: Colors.mainColor},
});
