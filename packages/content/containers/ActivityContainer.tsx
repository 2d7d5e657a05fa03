import {Container, type ContainerProps, type ContainerSpec, type ProvidedProps} from '@/packages/common/Container';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {getUserEditorRole, havePostActivityIntoAllPagePerm} from '@/packages/user/selectors/permissions';
import {
  activeUserId,
  getUserDetailId,
  getUserPermissions,
  isSuperAdmin,
  isUserLogined,
} from '@/packages/user/selectors/session';
import * as activities from '../actions/activities';
import {publishComment} from '../actions/comments';
import {fetchGroupDetail} from '../actions/groupMaking';
import * as groups from '../model/group/selectors';
import {getPassPropValue} from '../model/utils/contentUtils';
import {activeUserProps} from './groupPeople';

export interface ActivityProps {
  groupId?: string;
}

export function mapStateToProps(state: RootState, own: ActivityProps) {
  const groupId: string = getPassPropValue(own, 'groupId') ?? '';
  const activeUser = activeUserId(state);
  return {
    userDetailId: getUserDetailId(state, activeUser),
    isUserLogined: isUserLogined(state),
    isGroupOwner: groups.isGroupOwner(state, groupId, activeUser),
    isGroupAdmin: groups.isGroupAdmin(state, groupId, activeUser),
    isGroupEditor: groups.isGroupEditor(state, groupId, activeUser),
    isGroupMember: groups.isGroupMember(state, groupId, activeUser),
    havePostActivityIntoAllPagePerm: havePostActivityIntoAllPagePerm(getUserPermissions(state, activeUser)),
    isSysAdmin: isSuperAdmin(state, activeUser),
    ...(activeUser && {...activeUserProps(state), userEditRole: getUserEditorRole(state, activeUser)}),
    activityInfo: groups.activityInfoById(state, groupId),
    myContributeList: groups.myContributeList(state, groupId),
    site: plain<groups.GroupInfo>(groups.getGroupInfoById(state, groupId)),
  };
}

export const mapDispatchToProps = {
  actions: {
    publishComment,
    fetchActivityInfo: activities.fetchActivityInfo,
    deleteActivity: activities.deleteActivity,
    deleteActivityRelatedFeed: activities.deleteActivityRelatedFeed,
    fetchMyContribute: activities.fetchMyContribute,
    fetchGroupDetail,
  },
} satisfies ContainerSpec<ActivityProps>;

const activity = {props: mapStateToProps, ...mapDispatchToProps} satisfies ContainerSpec<ActivityProps>;
export type ActivityProvidedProps = ProvidedProps<typeof activity>;

export const ActivityContainer = <View,>(own: ActivityProps & ContainerProps<View, typeof activity>) => (
  <Container spec={activity} {...own} />
);
