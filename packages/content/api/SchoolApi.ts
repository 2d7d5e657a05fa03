import {cloudCall} from '@/packages/common/cloud/calls';
import type {ParamsFor} from '@/packages/common/cloud/run';

/** Returns the areas below `parentCodes`; without it the provinces. */
export const getSchoolByParentCode = (params: ParamsFor<'wexaGetSchoolByParentCode'> = {}) =>
  cloudCall('wexaGetSchoolByParentCode')(params);
export const getSchoolDetailByCode = cloudCall('wexaGetSchoolDetailByCode');
/** Returns the area that contains the area with this `code`. */
export const getParentByMyCode = cloudCall('wexaGetParentByMyCode');
export const searchSchool = cloudCall('wexaSearchSchoolWithArea');
export const getHotSchool = cloudCall('wexaGetHotSchool');
export const getRecommendClassSiteBySchool = cloudCall('wexaGetRecommendClassSiteBySchool');
export const fetchRecommendUserForClassSite = cloudCall('wexaFetchRecommendUserForClassSite');
