import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {activeUserId, isSuperAdmin} from '@/packages/user/selectors/session';
import {type GroupInfo, getGroupById} from '../model/group/selectors/groups';
import {isGroupAdmin} from '../model/group/selectors/members';

export interface GroupContextProps {
  groupId?: string;
  /** True if the page has already found out that the user is an admin. Otherwise it is read from the store. */
  isGroupAdmin?: boolean;
}

/** The id of the current user. With a `groupId`, also the group and the user's roles in it. */
export function viewerProps(state: RootState, {groupId, isGroupAdmin: isKnownAdmin}: GroupContextProps) {
  const viewer = activeUserId(state);
  if (!groupId) return {activeUserId: viewer};
  return {
    activeUserId: viewer,
    groupInfo: plain<GroupInfo>(getGroupById(state, groupId)),
    isGroupAdmin: isKnownAdmin || isGroupAdmin(state, groupId, viewer),
    isSysAdmin: isSuperAdmin(state, viewer),
  };
}
