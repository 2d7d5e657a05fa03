import type {RootState} from '@/packages/common/state';
import {activeUserId, isSuperAdmin, isUserLogined} from '@/packages/user/selectors/session';
import {isGroupAdmin, isGroupOwner} from '../model/group/selectors/members';

/** Who looks at a page of a group, and what he is there. */
export function groupRoles(state: RootState, groupId?: string) {
  const activeUser = activeUserId(state);
  return {
    activeUserId: activeUser,
    isUserLogined: isUserLogined(state),
    isGroupOwner: isGroupOwner(state, groupId ?? '', activeUser),
    isGroupAdmin: isGroupAdmin(state, groupId ?? '', activeUser),
    isSysAdmin: isSuperAdmin(state, activeUser),
  };
}

/** The same where whoever may do everything counts as the owner. */
export function raisedGroupRoles(state: RootState, groupId?: string) {
  const roles = groupRoles(state, groupId);
  return roles.isSysAdmin ? {...roles, isGroupOwner: true, isGroupAdmin: true} : roles;
}
