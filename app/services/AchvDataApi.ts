import type {FunctionName} from '@/packages/common/contract';
import {CachedCloudCall, runCloudFunc} from './cloud';

type Params = {noCache?: boolean; [name: string]: any};

/** Reads a block of a page, from the local cache unless the caller wants it fresh. */
const read = (name: FunctionName, {noCache, ...params}: Params, keyedBy: object = params): Promise<any> =>
  noCache ? runCloudFunc(name, params as any) : CachedCloudCall(name, params as any, keyedBy);

const dataOf = (answer: any) => answer?.data ?? {};

export const fetchUserAchvData = ({userId, noCache}: Params) =>
  read('wexaFetchUserAchvDatas', {userId, noCache}).then(answer => answer ?? {});

export const fetchFindIndexAchvData = ({userId, noCache}: Params = {}) =>
  read('wexaFetchFindIndexAchvData', {userId, noCache}).then(dataOf);

export const fetchFindHomeAchvData = (params: Params) => read('wexaFetchFindHomeAchvData', params).then(dataOf);

/** `content` is an object, which a key of the cache would not tell from another one. */
export const fetchFindHomeRecommendData = (params: Params) =>
  read('wexaFetchFindHomeRecommendData', params, {...params, content: JSON.stringify(params.content)}).then(dataOf);

export const fetchFindRankAchvData = (params: Params) => read('wexaFetchFindRankAchvData', params).then(dataOf);

export const fetchCampusRankData = ({groupId, schoolCode, from, noCache}: Params = {}) =>
  read('wexaFetchCampusRankData', {groupId, schoolCode, from, noCache});

export const fetchCampusSquareAchvData = ({groupId, noCache}: Params = {}) =>
  read('wexaFetchCampusSquareAchvData', {groupId, noCache});

export const fetchRecommendBanners = (params: Params = {}): Promise<any> =>
  (params.noCache ? runCloudFunc : CachedCloudCall)('wexaFetchRecommendBanners', {...params} as any);

export {removeCache} from './cloud';
