import {calling, reading} from '@/packages/common/cloud/calls';

export const fetchUserTimelineDatas = reading('wexaFetchUserTimelineDatas');
export const fetchUserPersonalTimelineDatas = reading('wexaFetchUserPersonalTimelineDatas');
export const fetchTimelineDetail = reading('wexaFetchTimelineDetail');
export const likeTimeline = calling('wexaLikeTimeline');
export const unlikeTimeline = calling('wexaUnlikeTimeline');
export const delelteTimeline = calling('wexaDeleteTimeline');
export const fetchTimelineComments = reading('wexaFetchTimelineComments');
export const fetchFeedRepostRecords = reading('wexaFetchFeedRepostRecords');
