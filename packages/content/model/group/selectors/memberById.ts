import {lookup, memoized} from '@/packages/common/memoized';
import {GroupMember} from '../../records/group/GroupMember';
import {slice} from './slice';

/** Somebody without a membership. */
const stranger = memoized((_state, userId?: string) => new GroupMember({userId}));

export const getGroupMemberById = lookup(
  (state, groupId?: string, userId?: string): GroupMember =>
    (groupId && userId && slice(state).groupMembById.get(groupId)?.get(userId)) || stranger(state, userId),
);
