import {cacheableCall, cloudCall} from '@/packages/common/cloud/calls';

export const fetchUserTimelineDatas = cacheableCall('wexaFetchUserTimelineDatas');
export const fetchUserPersonalTimelineDatas = cacheableCall('wexaFetchUserPersonalTimelineDatas');
export const fetchTimelineDetail = cacheableCall('wexaFetchTimelineDetail');
export const likeTimeline = cloudCall('wexaLikeTimeline');
export const unlikeTimeline = cloudCall('wexaUnlikeTimeline');
export const delelteTimeline = cloudCall('wexaDeleteTimeline');
export const fetchTimelineComments = cacheableCall('wexaFetchTimelineComments');
export const fetchFeedRepostRecords = cacheableCall('wexaFetchFeedRepostRecords');
