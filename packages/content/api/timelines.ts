import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';

export const fetchUserTimelineDatas = createCacheableCall('wexaFetchUserTimelineDatas');
export const fetchUserPersonalTimelineDatas = createCacheableCall('wexaFetchUserPersonalTimelineDatas');
export const fetchTimelineDetail = createCacheableCall('wexaFetchTimelineDetail');
export const likeTimeline = createCloudCall('wexaLikeTimeline');
export const unlikeTimeline = createCloudCall('wexaUnlikeTimeline');
export const delelteTimeline = createCloudCall('wexaDeleteTimeline');
export const fetchTimelineComments = createCacheableCall('wexaFetchTimelineComments');
export const fetchFeedRepostRecords = createCacheableCall('wexaFetchFeedRepostRecords');
