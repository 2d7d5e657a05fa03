import {memo} from 'react';
import {StyleSheet, Text} from 'react-native';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {InviteRecord} from '@/packages/common/contract/invites';
import {getOwnValue} from '@/packages/common/getOwnValue';
import {PersonRow, profileOpener} from './PersonRow';
import type {CardPassedProps} from './UserCard';

interface InviteRecordProps {
  status?: string;
  beInvitedUser?: {nickname?: string; gender?: number; detail?: {userId?: string; avatar?: string}};
  passedProps?: CardPassedProps;
}

const states: Record<InviteRecord['status'], string> = {info_completed: '已注册并完善资料', registed: '已注册'};

const InviteRecordCell = memo(({status, beInvitedUser = {}, passedProps = {}}: InviteRecordProps) => {
  const {detail, ...user} = beInvitedUser;
  return (
    <PersonRow
      user={{...user, avatar: detail?.avatar}}
      size={46}
      right={<Text style={styles.state}>{getOwnValue(states, status)}</Text>}
      analPayload={passedProps.analPayload}
      onPress={profileOpener(detail?.userId, passedProps.from)}
      divider={passedProps.isLastRow ? 'full' : 'indented'}
    />
  );
});
export default InviteRecordCell;

const styles = StyleSheet.create({state: {fontSize: Sizes.font12, color: Colors.text75}});
