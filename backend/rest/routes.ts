import {unescape} from 'node:querystring';
import type {Context} from '../context';
import type {RequestBodies} from '../validation/requestTypes';

export interface Call<Body = any> extends Context {
  /** The session token as it was sent. */
  token?: string;
  /** The values of the `:name` parts of the route. */
  params: Record<string, string>;
  query: Record<string, any>;
  body: Body;
  /** Handles another request of the same caller, for `POST /batch`. */
  handleRequest(request: {method: string; path: string; query?: Record<string, any>; body?: unknown}): Promise<unknown>;
  files: FileStore;
  /** The backend's own address, for links in mails. */
  home: string;
  /** Sent by a program on this machine. */
  isLocal: boolean;
}

export interface FileStore {
  put(id: string, data: Uint8Array): void;
  get(id: string): Uint8Array | undefined;
  clear(): void;
}

/** Handlers by "METHOD /path". A part like `:name` matches any text between two slashes. */
export type Routes = Record<string, (call: Call) => unknown>;

/** The service's routes. `validateRequest` checks the body of a request before the handler gets it. */
export type ServiceRoutes = {[R in keyof RequestBodies]?: (call: Call<RequestBodies[R]>) => unknown} & {
  [R in `${'GET' | 'DELETE'} ${string}`]?: (call: Call) => unknown;
};

/** A response that isn't JSON. */
export class NonJsonResponse {
  constructor(
    readonly type: string,
    readonly data: Uint8Array | string,
    /** Allows scripts: only for the backend's own pages, never for uploads. */
    readonly allowsScripts = false,
  ) {}
}

interface Found {
  route: string;
  handler: (call: Call) => unknown;
  params: Record<string, string>;
}

export function createRouter(routes: Routes) {
  const table = Object.entries(routes).map(([route, handler]) => ({route, pieces: route.split(/[ /]+/), handler}));

  return (method: string, path: string): Found | undefined => {
    const asked = [method, ...path.split('/').filter(Boolean)];
    for (const {route, pieces, handler} of table) {
      if (pieces.length !== asked.length) continue;
      if (!pieces.every((piece, index) => piece.startsWith(':') || piece === asked[index])) continue;
      const params = pieces.flatMap((piece, index) =>
        piece.startsWith(':') ? [[piece.slice(1), unescape(asked[index])]] : [],
      );
      return {route, handler, params: Object.fromEntries(params)};
    }
    return undefined;
  };
}
