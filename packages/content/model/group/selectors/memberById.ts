import type {RootState} from '@/packages/common/state';
import {GroupMember} from '../../records/group/GroupMember';
import {slice} from './slice';

const CAPACITY = 500;
const strangers = new Map<string | undefined, GroupMember>();

/** Somebody without a membership; the same record each time, so that who shows it needn't draw again. */
function strangerOf(userId?: string): GroupMember {
  const known = strangers.get(userId) ?? new GroupMember({userId});
  if (strangers.size >= CAPACITY) strangers.clear();
  strangers.set(userId, known);
  return known;
}

export const getGroupMemberById = (state: RootState, groupId?: string, userId?: string): GroupMember =>
  (groupId && userId && slice(state).groupMembById.get(groupId)?.get(userId)) || strangerOf(userId);
