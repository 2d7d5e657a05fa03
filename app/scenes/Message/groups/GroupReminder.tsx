import {StyleSheet, Text} from 'react-native';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {parseTimeForMsg} from '@/app/services/times';
import {openAuditOf} from '../../Audit/openAuditOf';
import {goGroupDetailPage} from './goGroupDetailPage';
import type {DetailProps} from './SocialNotifyDetailView';

interface Reminder {
  text: string;
  /** Set for announcements only. */
  time?: string;
  onPress: () => void;
}

const names: {[kind: string]: string} = {campus: '学校', plate: '版块', interest: '专栏'};

/** The entries above the notices: pending applications, and a new announcement. */
export function getGroupReminders(props: DetailProps): Reminder[] {
  const {title, groupId, SocialType, joinGroupAPCount, contributeAPCount, hasBroadcast} = props;
  const entries: Reminder[] = [];
  if (SocialType !== 'classSite' && SocialType !== 'plate' && contributeAPCount > 0) {
    entries.push({
      text: `有${contributeAPCount}条新的投稿申请，快去审核吧`,
      onPress: () => openAuditOf({groupType: SocialType, groupId, groupName: title}),
    });
  }
  if (SocialType === 'classSite' && joinGroupAPCount > 0) {
    entries.push({
      text: `有${joinGroupAPCount}条新的加入申请，快去审核吧`,
      onPress: () => open('MEMBER_REVIEW', {groupId}),
    });
  }
  if (hasBroadcast) {
    entries.push({
      text: `该${names[SocialType] ?? '班级'}发布了一条新的公告，去看看吧`,
      time: props.broadcastLastApplicationTime,
      onPress: () => goGroupDetailPage({groupId, title, SocialType}),
    });
  }
  return entries;
}

export const GroupReminder = ({text, time, onPress}: Reminder) => (
  <TouchButton changeOpacity onPress={onPress} style={[styles.band, Boolean(time) && styles.announcement]}>
    {time && <Text style={styles.time}>{parseTimeForMsg(time)}</Text>}
    <Text style={styles.text}>{text}</Text>
  </TouchButton>
);

const styles = StyleSheet.create({
  band: {paddingHorizontal: 15, paddingVertical: 14, backgroundColor: Colors.bgColorF5},
  announcement: {backgroundColor: Colors.yellowF9},
  time: {marginBottom: 4, fontSize: Sizes.font12, color: Colors.text75},
  text: {fontSize: Sizes.font14, lineHeight: 21, color: Colors.text7FB},
});
