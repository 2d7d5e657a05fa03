import type {Exactly, ParamsFor} from '@/packages/common/cloud/run';
import type {AnswerOf, FunctionName} from '@/packages/common/contract';
import {isHere} from '@/packages/common/slices';
import {runCloudFunc} from './cloud';
import {begin, currentAccount} from './currentStore';
import {LocalStorage} from './LocalStorage';

interface Entry {
  status: 'ready' | 'fetching';
  data?: any;
  expiredAt?: number;
}

const LIFETIME = 120_000;
const LONGEST_FETCH = 300_000;
/** Refuses a call that is said to be under way. */
export const BUSY = {code: -10000, message: 'fetching is already ongoing'};

const OBJECT = '[object Object]';
const valueText = (value: unknown) =>
  Array.isArray(value) ? value.join(',') : typeof value === 'object' ? OBJECT : String(value);

/** The same for calls that differ only in platform and version, or in a field that is empty in one of them. */
const cacheKey = (name: string, params: object) =>
  name +
  Object.entries(params)
    .filter(([field, value]) => value && typeof value !== 'function' && field !== 'platform' && field !== 'version')
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([, value]) => valueText(value))
    .join('') +
  // an answer may say how its reader stands to things
  (currentAccount() ?? '');

const readEntry = (key: string) =>
  new Promise<Entry | undefined>(resolve => {
    LocalStorage.getObjData({key, callback: (_error, entry) => resolve(entry ?? undefined)});
  });

function isValid({status, expiredAt = 0}: Entry) {
  const left = expiredAt - Date.now();
  // more is left than ever was when the device's clock has been set back
  if (status === 'ready') return left >= 0 && left <= LIFETIME;
  return status === 'fetching' && -left <= LONGEST_FETCH;
}

/**
 * Answers from the local storage for two minutes; a second call while one is under way is refused. `keyedBy` stands in
 * for the parameters where these don't tell two calls apart.
 */
export async function CachedCloudCall<N extends FunctionName, P extends ParamsFor<N>>(
  name: N,
  params: Exactly<P, ParamsFor<N>>,
  keyedBy: object = params,
): Promise<AnswerOf<N> & {fromCache?: true}> {
  const key = cacheKey(name, keyedBy);
  const begun = begin();
  const setStatus = (status: Entry['status']) => LocalStorage.mergeObjData({key, value: {status}});
  const entry = await readEntry(key);
  if (entry && isValid(entry) && entry.status === 'ready') {
    const kept = Array.isArray(entry.data) ? [...entry.data] : {...entry.data};
    return Object.assign(kept, {fromCache: true} as const);
  }
  try {
    if (entry && isValid(entry)) throw BUSY;
    setStatus('fetching');
    const data = await runCloudFunc<N, P>(name, params);
    // who asked may have left, with all that was kept for him
    if (!data || !isHere(begun)) return data;
    // the whole entry: merged into the old answer, fields that the backend dropped would stay for ever
    LocalStorage.saveObjData({key, value: {status: 'ready', data, expiredAt: Date.now() + LIFETIME}});
    return data;
  } catch (error) {
    setStatus('ready');
    throw error;
  }
}

export const removeCache = (name: FunctionName, params: object = {}) =>
  LocalStorage.deleteData({key: cacheKey(name, params)});
