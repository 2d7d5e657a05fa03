import {lookupSelector, memoized} from '@/packages/common/memoized';
import {GroupMember} from '../../records/group/GroupMember';
import {groupSlice} from './slice';

/** An empty membership, for a user whose membership isn't stored. */
const emptyMember = memoized((_state, userId?: string) => new GroupMember({userId}));

export const getGroupMemberById = lookupSelector(
  (state, groupId?: string, userId?: string): GroupMember =>
    (groupId && userId && groupSlice(state).groupMembById.get(groupId)?.get(userId)) || emptyMember(state, userId),
);
