import type {RootState} from '@/packages/common/state';
import {activeUserId, isSuperAdmin, isUserLogined} from '@/packages/user/selectors/session';
import {isGroupAdmin, isGroupOwner} from '../model/group/selectors/members';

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

/** Like `groupRoles`, but a SuperAdmin counts as the owner and an admin. */
export function effectiveGroupRoles(state: RootState, groupId?: string) {
  const roles = groupRoles(state, groupId);
  return roles.isSysAdmin ? {...roles, isGroupOwner: true, isGroupAdmin: true} : roles;
}
