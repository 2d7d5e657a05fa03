import {Container, type ContainerProps, type ContainerSpec} from '@/packages/common/Container';
import type {RawNotice} from '@/packages/common/contract/groupShapes';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {activeUserId, isSuperAdmin, isUserLogined} from '@/packages/user/selectors/session';
import * as GroupActions from '../actions/groupActions';
import {getGroupById} from '../model/group/selectors/groups';
import {isGroupAdmin, isGroupOwner} from '../model/group/selectors/members';
import {getPassPropValue} from '../model/utils/contentUtils';
import {activeUserProps} from './groupPeople';

export interface GroupNoticeProps {
  groupId?: string;
}

export function mapStateToProps(state: RootState, own: GroupNoticeProps) {
  const groupId: string = getPassPropValue(own, 'groupId') ?? '';
  const activeUser = activeUserId(state);
  return {
    notices: plain<RawNotice[]>(getGroupById(state, groupId).groupNotices),
    isUserLogined: isUserLogined(state),
    isGroupOwner: isGroupOwner(state, groupId, activeUser),
    isGroupAdmin: isGroupAdmin(state, groupId, activeUser),
    ...(activeUser && {...activeUserProps(state), isSysAdmin: isSuperAdmin(state, activeUser)}),
  };
}

export const mapDispatchToProps = {
  injectedActions: 'none',
  actions: {...GroupActions, fetchDatas: GroupActions.fetchGroupNotice},
} satisfies ContainerSpec<GroupNoticeProps>;

const groupNotice = {
  props: mapStateToProps,
  injectedProps: 'none',
  ...mapDispatchToProps,
} satisfies ContainerSpec<GroupNoticeProps>;

/** Provides the short notices of a group. */
export const GroupNoticeContainer = <View,>(own: GroupNoticeProps & ContainerProps<View, typeof groupNotice>) => (
  <Container spec={groupNotice} {...own} />
);
