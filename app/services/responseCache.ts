import type {Exactly, ParamsFor} from '@/packages/common/cloud/run';
import type {AnswerOf, FunctionName} from '@/packages/common/contract';
import {isSameUser} from '@/packages/common/slices';
import {runCloudFunc} from './cloud';
import {captureState, currentAccount} from './currentStore';
import {LocalStorage} from './LocalStorage';

interface Entry {
  status: 'ready' | 'fetching';
  data?: any;
  expiredAt?: number;
}

const LIFETIME = 120_000;
const LONGEST_FETCH = 300_000;
/** The error for a call that is refused because, according to the cache, the same request is already running. */
export const ALREADY_FETCHING = {code: -10000, message: 'fetching is already ongoing'};

const OBJECT = '[object Object]';
const valueText = (value: unknown) =>
  Array.isArray(value) ? value.join(',') : typeof value === 'object' ? OBJECT : String(value);

/** Calls have the same key if they differ only in platform, version or empty fields. */
const cacheKey = (name: string, params: object) =>
  name +
  Object.entries(params)
    .filter(([field, value]) => value && typeof value !== 'function' && field !== 'platform' && field !== 'version')
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([, value]) => valueText(value))
    .join('') +
  // each user has entries of his own, because a response may contain private data
  (currentAccount() ?? '');

const readEntry = (key: string) =>
  new Promise<Entry | undefined>(resolve => {
    LocalStorage.getObjData({key, callback: (_error, entry) => resolve(entry ?? undefined)});
  });

function isValid({status, expiredAt = 0}: Entry) {
  const left = expiredAt - Date.now();
  // more than `LIFETIME` is left if the device's clock was set back
  if (status === 'ready') return left >= 0 && left <= LIFETIME;
  return status === 'fetching' && -left <= LONGEST_FETCH;
}

/**
 * Caches responses on the device for two minutes. While an expired response is being fetched again, further calls fail
 * with `ALREADY_FETCHING`. `keyedBy` replaces `params` in the cache key if different calls would get the same key.
 */
export async function CachedCloudCall<N extends FunctionName, P extends ParamsFor<N>>(
  name: N,
  params: Exactly<P, ParamsFor<N>>,
  keyedBy: object = params,
): Promise<AnswerOf<N> & {fromCache?: true}> {
  const key = cacheKey(name, keyedBy);
  const atStart = captureState();
  const setStatus = (status: Entry['status']) => LocalStorage.mergeObjData({key, value: {status}});
  const entry = await readEntry(key);
  if (entry && isValid(entry) && entry.status === 'ready') {
    const kept = Array.isArray(entry.data) ? [...entry.data] : {...entry.data};
    return Object.assign(kept, {fromCache: true} as const);
  }
  try {
    if (entry && isValid(entry)) throw ALREADY_FETCHING;
    setStatus('fetching');
    const data = await runCloudFunc<N, P>(name, params);
    // if the user has signed out meanwhile, the cache was cleared, and his data must not be stored again
    if (!data || !isSameUser(atStart)) return data;
    // replace the whole entry: merging would keep fields that the backend no longer sends
    LocalStorage.saveObjData({key, value: {status: 'ready', data, expiredAt: Date.now() + LIFETIME}});
    return data;
  } catch (error) {
    setStatus('ready');
    throw error;
  }
}

export const removeCache = (name: FunctionName, params: object = {}) =>
  LocalStorage.deleteData({key: cacheKey(name, params)});
