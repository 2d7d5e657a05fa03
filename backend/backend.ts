import {type BackendControl, controlRoutes, createControl} from './control';
import {createDatabase, type Database} from './database';
import {CloudError, fail} from './errors';
import {autosaveToFile, createFileStore, loadFromFile} from './files';
import {mediaRoutes} from './media';
import {enableRewardNotices} from './notices/rewards';
import {webPages} from './pages/routes';
import {activeUserOfSession} from './people/sessions';
import {pictureRoutes} from './pictures';
import {createRealtimeServer, type RealtimeServer} from './realtime/realtimeServer';
import {ORIGIN_PLACEHOLDER} from './rest/addresses';
import {fileRoutes, storageRoutes} from './rest/files';
import {functionRoutes} from './rest/functions';
import {mailPages, mailRoutes} from './rest/mails';
import {objectRoutes} from './rest/objectRoutes';
import {plainValue} from './rest/objects';
import {paymentRoutes} from './rest/payments';
import {type Call, createRouter, NonJsonResponse} from './rest/routes';
import {serviceRoutes} from './rest/service';
import {userRoutes} from './rest/users';
import {type SeedName, seeds} from './seeds';
import {addMissingDays} from './seeds/laterDays';
import {today} from './times';
import type {RequestBodies} from './validation/requestTypes';
import {validateRequest} from './validation/validateRequest';

export interface BackendRequest {
  method: string;
  /** Includes the query string. */
  path: string;
  headers?: Record<string, string | string[] | undefined>;
  /** The raw text, or the fields of a multipart form. */
  body?: string | UploadForm;
  /** The address under which the caller reaches the backend, like "http://localhost:8700". */
  origin: string;
  isLocal: boolean;
  /** The caller's IP address; missing for calls in the same process. */
  address?: string;
}

export interface UploadForm {
  file?: {name: string; data: Uint8Array};
  [field: string]: unknown;
}

export interface BackendResponse {
  status: number;
  type: string;
  body: string | Uint8Array;
  /** Set only for the backend's own pages. Uploads must not run scripts. */
  allowsScripts?: boolean;
}

export interface Backend {
  request(request: BackendRequest): Promise<BackendResponse>;
  db: Database;
  control: BackendControl;
  /** The realtime connections, which deliver chats and notices. */
  realtime: RealtimeServer;
  /** Writes changes that aren't in `file` yet. */
  close(): void;
}

export interface BackendOptions {
  seed?: SeedName;
  /** The backend's address for links in mails. The default is the request's Host header, which a sender can forge. */
  url?: string;
  /** Stores the data in this file. If the file exists already, its data is loaded instead of `seed`. */
  file?: string;
  /** Doesn't print text messages and mails to the terminal. */
  quiet?: boolean;
}

type InnerRequest = Parameters<Call['handleRequest']>[0];
const METHODS_WITH_BODY = ['POST', 'PUT'];
const SERVICE = '/1.1/';

export function createBackend({seed = 'school', url, file, quiet}: BackendOptions = {}): Backend {
  const db = createDatabase();
  const files = createFileStore(file && `${file}.uploads`);
  const realtime = createRealtimeServer(db);
  enableRewardNotices(db);
  const control = createControl(db, realtime, loadSeed);
  const writeNow = file ? autosaveToFile(db, file) : () => {};
  const tell = (text: string) => void (quiet || console.log(text));

  const service = createRouter({
    ...userRoutes,
    ...objectRoutes,
    ...fileRoutes,
    ...functionRoutes,
    ...serviceRoutes,
    ...mailRoutes,
  });
  const otherRoutes = createRouter({
    ...storageRoutes,
    ...mailPages,
    ...webPages,
    ...pictureRoutes,
    ...mediaRoutes,
    ...paymentRoutes,
    ...controlRoutes(control),
  });

  function loadSeed(name: string) {
    if (!Object.hasOwn(seeds, name)) fail(101, `No sample data named ${name}`);
    realtime.setState('open');
    db.load({});
    files.clear();
    seeds[name as SeedName](db);
  }

  /** The last day whose sample data has been added, like "2026-03-01". */
  let lastDay = '';
  if (!file || !loadFromFile(db, file)) {
    loadSeed(seed);
    lastDay = today();
  }

  /**
   * Adds the sample data of new days, at the start and with the first request of a day. An error must not fail that
   * request.
   */
  function addNewDays() {
    if (!file || lastDay === today()) return;
    lastDay = today();
    try {
      addMissingDays(db);
    } catch (error) {
      console.error(`The sample data of ${lastDay} couldn't be added`, error);
    }
  }
  addNewDays();

  async function answer(request: BackendRequest, {method, path, query = {}, body}: InnerRequest): Promise<unknown> {
    const isService = path.startsWith(SERVICE);
    const found = (isService ? service : otherRoutes)(method, isService ? path.slice(SERVICE.length) : path);
    if (!found) fail(404, `${method} ${path}`);
    // only uploads may send forms, and their routes aren't part of the service
    if (isService && request.body && typeof request.body !== 'string') fail(403);
    const token = header(request, 'x-lc-session');
    const me = activeUserOfSession(db, token);
    const call: Call = {
      db,
      me,
      requireMe: () => me ?? fail(206),
      token,
      params: found.params,
      query,
      body,
      handleRequest: inner => answer(request, {...inner, method: inner.method.toUpperCase()}),
      printMessage: tell,
      files,
      home: url ?? request.origin,
      isLocal: request.isLocal,
      address: request.address,
    };
    const isTyped = isService && METHODS_WITH_BODY.includes(method);
    const handle = () =>
      found.handler(isTyped ? {...call, body: validateRequest(found.route as keyof RequestBodies, body || {})} : call);
    if (!isService || found.route === 'POST /batch') return handle();

    const func = nameOf(method, path, found.params);
    control.record({func, params: typeof body === 'object' ? {...query, ...body} : query, userId: me?.objectId});
    const plan = control.planned(func);
    if (plan?.until) await plan.until;
    if (plan?.delay) await new Promise(resolve => setTimeout(resolve, plan.delay));
    if (plan?.error) fail(plan.error.code, plan.error.message);
    if (plan && 'answer' in plan) return isFunction(path) ? {result: plan.answer} : plan.answer;
    return handle();
  }

  return {
    db,
    control,
    realtime,
    close: writeNow,
    async request(request) {
      const {method, origin} = request;
      const address = ORIGIN_PLACEHOLDER + request.path;
      const {pathname, searchParams} = new URL(URL.canParse(address) ? address : ORIGIN_PLACEHOLDER);
      const sent = {
        method: method.toUpperCase(),
        path: pathname,
        query: Object.fromEntries(
          [...searchParams].map(([name, value]) => [name, name === 'where' ? parseText(value) : value]),
        ),
        body:
          typeof request.body === 'string'
            ? parseText(request.body.replaceAll(origin, ORIGIN_PLACEHOLDER))
            : request.body,
      };
      addNewDays();
      try {
        const data = await answer(request, sent);
        if (!(data instanceof NonJsonResponse)) return json(200, data, origin);
        return {status: 200, type: data.type, body: data.data, allowsScripts: data.allowsScripts};
      } catch (error) {
        if (error instanceof CloudError) return json(error.code === 404 ? 404 : 400, refusal(error), origin);
        console.error(`${method} ${pathname}`, error);
        return json(500, {code: 1, error: '服务器出错了'}, origin);
      }
    },
  };
}

const refusal = ({code, message}: CloudError) => ({code, error: message});

const json = (status: number, data: unknown, origin: string): BackendResponse => ({
  status,
  type: 'application/json; charset=utf-8',
  body: JSON.stringify(data).replaceAll(ORIGIN_PLACEHOLDER, origin),
});

/** Parses JSON, converting pointers and dates with `plainValue`; returns other text unchanged. */
function parseText(text: string): unknown {
  try {
    return JSON.parse(text, plainValue);
  } catch {
    return text;
  }
}

const header = ({headers = {}}: BackendRequest, wanted: string) =>
  Object.entries(headers).find(([name]) => name.toLowerCase() === wanted)?.[1] as string | undefined;

const isFunction = (path: string) => path.startsWith(`${SERVICE}functions/`);

/** Returns the recorded name of a call: the cloud function, or method and path. SMS codes are removed from the path. */
function nameOf(method: string, path: string, params: Record<string, string>): string {
  if (isFunction(path)) return params.name;
  if (path === `${SERVICE}stats/open/collect`) return 'stats';
  const shown = path.slice(SERVICE.length - 1);
  return `${method} ${params.code ? shown.replace(/\/[^/]*$/, '') : shown}`;
}
