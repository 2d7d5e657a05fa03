import {LOCAL_STORAGE_PREFIX} from '@/app/environment';
import {keyValueStore} from '@/app/platform/keyValueStore';

type Callback<T = any> = (error?: unknown, result?: T) => void;

interface Request {
  key: string;
  callback?: Callback;
}

interface Write extends Request {
  value: any;
  serialize?: (value: any) => string;
}

interface Read extends Request {
  deserialize?: (text: string) => any;
}

const INVALID = 'Invalid Params';
const stored = (key: string) => LOCAL_STORAGE_PREFIX + key;

/** Passes the result or the error to the callback; never throws. */
function report(work: Promise<any>, callback?: Callback) {
  work.then(
    result => callback?.(undefined, result),
    error => callback?.(error),
  );
}

function serialized({key, value, callback, serialize = JSON.stringify}: Write): string | undefined {
  if (!key || !value) {
    callback?.(INVALID);
    return undefined;
  }
  try {
    const text = serialize(value);
    if (!text) callback?.(INVALID);
    return text;
  } catch (error) {
    callback?.(error);
    return undefined;
  }
}

function saveObjData(request: Write) {
  const value = serialized(request);
  if (value) saveStrData({...request, value});
}

function saveStrData({key, value, callback}: Write) {
  if (!key || !value) return callback?.(INVALID);
  report(keyValueStore.set(stored(key), value), callback);
}

/** Merges the fields of an object into the stored one, also in nested objects. Other stored fields stay. */
function mergeObjData(request: Write) {
  const text = serialized(request);
  if (!text) return;
  const merge = (before?: string) => (before ? JSON.stringify(deepMerge(JSON.parse(before), JSON.parse(text))) : text);
  report(keyValueStore.update(stored(request.key), merge), request.callback);
}

function deepMerge(before: any, more: any): any {
  if (!isObject(before) || !isObject(more)) return more;
  const merged = {...before};
  for (const [name, value] of Object.entries(more)) merged[name] = deepMerge(before[name], value);
  return merged;
}

const isObject = (value: unknown) => typeof value === 'object' && value !== null && !Array.isArray(value);

function getObjData({key, callback, deserialize = JSON.parse}: Read) {
  if (!key) return callback?.(INVALID);
  const read = keyValueStore.get(stored(key));
  report(
    read.then(text => (text === undefined ? undefined : deserialize(text))),
    callback,
  );
}

function getStrData({key, callback}: Request) {
  if (!key) return callback?.(INVALID);
  report(keyValueStore.get(stored(key)), callback);
}

function deleteData({key, callback}: Request) {
  if (key) report(keyValueStore.remove([stored(key)]), callback);
}

function clearAllData() {
  const ours = keyValueStore.keys().then(keys => keys.filter(key => key.includes(LOCAL_STORAGE_PREFIX)));
  report(ours.then(keyValueStore.remove));
}

/** Stores page data and cached responses on the device, separately from the Redux store. */
export const LocalStorage = {
  saveObjData,
  mergeObjData,
  saveStrData,
  getObjData,
  getStrData,
  deleteData,
  clearAllData,
};
