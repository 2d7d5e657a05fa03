import type AV from 'leancloud-storage/core';
import {loadOnce} from '../useLazyModule';

type Library = typeof AV;

export interface BackendSettings {
  appId: string;
  appKey: string;
  /** Without a trailing slash. */
  serverURL: string;
}

interface RequestOptions {
  method?: string;
  headers?: Record<string, string>;
  data?: unknown;
  onprogress?: (event: {loaded: number; total?: number; percent?: number}) => void;
}

export interface CloudResponse {
  status: number;
  ok: boolean;
  data: unknown;
  headers?: object;
}

/** Sends the library's requests. Tests pass a backend that runs in the same process. */
export interface Transport {
  request(url: string, options?: RequestOptions): Promise<CloudResponse>;
  upload(
    url: string,
    file: {field: string; data: unknown; name: string},
    options?: RequestOptions,
  ): Promise<CloudResponse>;
}

/**
 * The library stores the signed-in user and his session token unencrypted, so it gets a storage in memory. After a
 * restart the session comes from the protected storage.
 */
const memory = new Map<string, string>();
const memoryStorage = {
  getItem: (key: string) => memory.get(key) ?? null,
  setItem: (key: string, value: string) => void memory.set(key, value),
  removeItem: (key: string) => void memory.delete(key),
  clear: () => memory.clear(),
};

// Loaded late: the library is large, and the first screen doesn't need it.
const load = () => import('leancloud-storage/core');

let loadAfter: Promise<void> | undefined;
let prepare: ((AV: Library) => void) | undefined;
let isInitialised = false;

/** Sets how the library reaches the backend. The library isn't loaded before `after` has resolved. */
export function initLibrary(settings: BackendSettings, transport: Transport, after?: Promise<void>) {
  loadAfter = after;
  prepare = AV => {
    (AV as any).setAdapters({
      ...transport,
      storage: memoryStorage,
      platformInfo: {name: 'WEXA'},
      WebSocket: globalThis.WebSocket,
    });
    if (!isInitialised) AV.init(settings);
    isInitialised = true;
  };
}

let loaded: Library | undefined;
let pendingWork: ((AV: Library) => void) | undefined;

export const getLoadedLibrary = () => loaded;

/** Runs `work` before the library is used again, in place of any `work` that was set before. */
export function beforeNextUse(work?: (AV: Library) => void) {
  pendingWork = work;
}

/** The backend library, loaded by the first call. */
export async function library(): Promise<Library> {
  await loadAfter;
  const {default: AV} = await loadOnce(load);
  prepare?.(AV);
  prepare = undefined;
  loaded = AV;
  pendingWork?.(AV);
  pendingWork = undefined;
  return AV;
}
