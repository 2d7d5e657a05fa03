import {cacheableCall, cloudCall} from '@/packages/common/cloud/calls';
import {count, parse} from '@/packages/common/schemas';

export const followGroup = cloudCall('wexaFollowGroup', ({point}) => ({point: parse(count, point)}));
export const unfollowGroup = cloudCall('wexaUnfollowGroup');
export const followGroupByGroupId = cloudCall('wexaFollowGroupByGroupId');
export const unfollowGroupByGroupId = cloudCall('wexaUnfollowGroupByGroupId');

/** The number of requests that the user can decide on. */
export const fetchUserApprovingCount = cacheableCall('wexaFetchGroupWhichCanManage');
