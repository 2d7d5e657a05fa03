import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';
import {count, parse} from '@/packages/common/schemas';

export const followGroup = createCloudCall('wexaFollowGroup', ({point}) => ({point: parse(count, point)}));
export const unfollowGroup = createCloudCall('wexaUnfollowGroup');
export const followGroupByGroupId = createCloudCall('wexaFollowGroupByGroupId');
export const unfollowGroupByGroupId = createCloudCall('wexaUnfollowGroupByGroupId');

/** The number of requests that the user can decide on. */
export const fetchUserApprovingCount = createCacheableCall('wexaFetchGroupWhichCanManage');
