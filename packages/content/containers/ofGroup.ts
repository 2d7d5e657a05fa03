import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {activeUserId, isSuperAdmin} from '@/packages/user/selectors/session';
import {type GroupInfo, getGroupById} from '../model/group/selectors/groups';
import {isGroupAdmin} from '../model/group/selectors/members';

export interface OfGroup {
  groupId?: string;
  /** For pages that know it; else the group's roles tell. */
  isGroupAdmin?: boolean;
}

/** Who looks at a list, and, in a group, what he is there. */
export function viewerProps(state: RootState, {groupId, isGroupAdmin: isKnownAdmin}: OfGroup) {
  const viewer = activeUserId(state);
  if (!groupId) return {activeUserId: viewer};
  return {
    activeUserId: viewer,
    groupInfo: plain<GroupInfo>(getGroupById(state, groupId)),
    isGroupAdmin: isKnownAdmin || isGroupAdmin(state, groupId, viewer),
    isSysAdmin: isSuperAdmin(state, viewer),
  };
}
