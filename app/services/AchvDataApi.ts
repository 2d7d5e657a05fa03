import type {FunctionName} from '@/packages/common/contract';
import {CachedCloudCall, runCloudFunc} from './cloud';

type Params = {noCache?: boolean; [name: string]: any};

/** Reads a block of a page, from the local cache unless the caller wants it fresh. */
const read = (name: FunctionName, {noCache, ...params}: Params): Promise<any> =>
  noCache ? runCloudFunc(name, params as any) : CachedCloudCall(name, params as any);

const dataOf = (answer: any) => answer?.data ?? {};

export const fetchFindIndexAchvData = ({userId, noCache}: Params = {}) =>
  read('wexaFetchFindIndexAchvData', {userId, noCache}).then(dataOf);

export const fetchCampusSquareAchvData = ({groupId, noCache}: Params = {}) =>
  read('wexaFetchCampusSquareAchvData', {groupId, noCache});

export {removeCache} from './cloud';
