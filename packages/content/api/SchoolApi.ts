import {createCloudCall} from '@/packages/common/cloud/calls';
import type {ParamsFor} from '@/packages/common/cloud/run';

/** Returns the areas below `parentCodes`; without it the provinces. */
export const getSchoolByParentCode = (params: ParamsFor<'wexaGetSchoolByParentCode'> = {}) =>
  createCloudCall('wexaGetSchoolByParentCode')(params);
export const getSchoolDetailByCode = createCloudCall('wexaGetSchoolDetailByCode');
/** Returns the area that contains the area with this `code`. */
export const getParentByMyCode = createCloudCall('wexaGetParentByMyCode');
export const searchSchool = createCloudCall('wexaSearchSchoolWithArea');
export const getHotSchool = createCloudCall('wexaGetHotSchool');
export const getRecommendClassSiteBySchool = createCloudCall('wexaGetRecommendClassSiteBySchool');
export const fetchRecommendUserForClassSite = createCloudCall('wexaFetchRecommendUserForClassSite');
