import {calling, reading} from '@/packages/common/cloud/calls';
import {count, take} from '@/packages/common/kinds';

export const followGroup = calling('wexaFollowGroup', ({point}) => ({point: take(count, point)}));
export const unfollowGroup = calling('wexaUnfollowGroup');
export const followGroupByGroupId = calling('wexaFollowGroupByGroupId');
export const unfollowGroupByGroupId = calling('wexaUnfollowGroupByGroupId');

/** How many requests wait for the user's decision. */
export const fetchUserApprovingCount = reading('wexaFetchGroupWhichCanManage');
