import type AV from 'leancloud-storage/core';
import {loadOnce} from '../useLoaded';

type Library = typeof AV;

export interface BackendSettings {
  appId: string;
  appKey: string;
  /** Address of the backend application, without a trailing slash. */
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

/** How requests leave the program. Tests hand over a backend in the same process. */
export interface Transport {
  request(url: string, options?: RequestOptions): Promise<CloudResponse>;
  upload(
    url: string,
    file: {field: string; data: unknown; name: string},
    options?: RequestOptions,
  ): Promise<CloudResponse>;
}

/**
 * The library writes the signed-in user with his session token into its storage in the clear, so it gets one that
 * lives in memory; the session comes back from the protected storage.
 */
const memory = new Map<string, string>();
const memoryStorage = {
  getItem: (key: string) => memory.get(key) ?? null,
  setItem: (key: string, value: string) => void memory.set(key, value),
  removeItem: (key: string) => void memory.delete(key),
  clear: () => memory.clear(),
};

// It is large, and the first screen does without it.
const load = () => import('leancloud-storage/core');

let whenFree: Promise<void> | undefined;
let prepare: ((AV: Library) => void) | undefined;
let isInitialised = false;

/** Says how the backend library reaches the backend, and what goes before loading it. */
export function initLibrary(settings: BackendSettings, transport: Transport, after?: Promise<void>) {
  whenFree = after;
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
let next: ((AV: Library) => void) | undefined;

/** The backend library, if somebody has loaded it already. */
export const loadedLibrary = () => loaded;

/** What the library does before anybody uses it again; a later word takes the place of the last one. */
export function beforeNextUse(work?: (AV: Library) => void) {
  next = work;
}

/** The backend library; loaded when it is first asked for. */
export async function library(): Promise<Library> {
  await whenFree;
  const {default: AV} = await loadOnce(load);
  prepare?.(AV);
  prepare = undefined;
  loaded = AV;
  next?.(AV);
  next = undefined;
  return AV;
}
