import {memoized} from '@/packages/common/memoized';
import type {RootState} from '@/packages/common/state';
import {activeUserId} from '@/packages/user/selectors/session';
import type {ApplyStatus} from '../../records/group/GroupState';
import {type GroupInfo, groupBaseInfoById} from './groups';
import {groupSlice} from './slice';

const managedBy = (state: RootState, userId?: string) =>
  userId ? groupSlice(state).userManageGroups.get(userId) : undefined;

/** Reads the groups that a user manages from the store, without a request. */
export const fetchUserManageGroups = memoized((state, userId?: string): (GroupInfo & {verifingCount?: number})[] =>
  (managedBy(state, userId)?.groupList ?? [])
    .filter(({isOnlyCounted}) => !isOnlyCounted)
    .map(({id, verifingCount}) => ({...groupBaseInfoById(state, id), verifingCount}))
    .filter(({id}) => id),
);

/** Reads from the store whether the current user gets a button for the groups that he manages. */
export const fetchIsShowManageButton = (state: RootState): boolean =>
  managedBy(state, activeUserId(state))?.isShowButton ?? false;

/** The number of open requests to the columns and plates that the current user manages. */
export const getUserApprovingCount = (state: RootState): number => groupSlice(state).feedApprovingCnt;

/** Returns undefined until the number is loaded. */
export const getGroupApprovingCount = (state: RootState, userId: string | undefined, groupId: string) =>
  managedBy(state, userId)?.groupList?.findLast(({id}) => id === groupId)?.verifingCount;

export const getGroupFeedApplyStatus = (state: RootState, groupId: string, feedId?: string): ApplyStatus | undefined =>
  feedId ? groupSlice(state).groupFeedsApplyStatuses.get(groupId)?.get(feedId) : undefined;
