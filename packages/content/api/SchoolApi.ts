import {calling} from '@/packages/common/cloud/calls';
import type {ParamsFor} from '@/packages/common/cloud/run';

/** Without an area the provinces. */
export const getSchoolByParentCode = (params: ParamsFor<'wexaGetSchoolByParentCode'> = {}) =>
  calling('wexaGetSchoolByParentCode')(params);
export const getSchoolDetailByCode = calling('wexaGetSchoolDetailByCode');
export const getParentByMyCode = calling('wexaGetParentByMyCode');
export const searchSchool = calling('wexaSearchSchoolWithArea');
export const getHotSchool = calling('wexaGetHotSchool');
export const getRecommendClassSiteBySchool = calling('wexaGetRecommendClassSiteBySchool');
export const fetchRecommendUserForClassSite = calling('wexaFetchRecommendUserForClassSite');
