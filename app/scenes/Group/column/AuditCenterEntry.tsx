import {Image, StyleSheet, Text, View} from 'react-native';
import {countOrDash} from '@/app/components/lists/countOrDash';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {ReviewCenter} from '@/app/img';
import {openAuditOf} from '../../Audit/openAuditOf';
import {cardShadow} from './column';

interface AuditCenterEntryProps {
  groupId: string;
  groupName?: string;
  groupType?: string;
  /** Number of articles waiting for review. */
  count?: number;
}

/** A link to a group's audit page, with the number of pending articles. */
export function AuditCenterEntry({groupId, groupName, groupType, count}: AuditCenterEntryProps) {
  const press = () => {
    if (groupId || groupName) openAuditOf({groupId, groupName, groupType});
  };
  return (
    <TouchButton changeOpacity onPress={press} buttonStyle={styles.button} style={styles.card}>
      <Image source={ReviewCenter} />
      <View style={styles.texts}>
        <Text style={styles.title}>文章审核中心</Text>
        <Text style={styles.count}>{countOrDash(count)}篇作品待审核</Text>
      </View>
    </TouchButton>
  );
}

const styles = StyleSheet.create({
  // no background, which would cover the shadow of the card above
  button: {paddingTop: 12, paddingHorizontal: 15},
  card: {height: 72, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 18, borderRadius: 6, ...cardShadow},
  texts: {marginLeft: 12, gap: 4},
  title: {fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
  count: {fontSize: Sizes.font11, color: Colors.text96},
});
