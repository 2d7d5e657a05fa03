import {type Control, controlRoutes, createControl} from './control';
import {createDatabase, type Database} from './database';
import type {RequestBodies} from './door/accepted';
import {admit} from './door/admit';
import {CloudError, fail} from './errors';
import {createFileStore, keepInFile, readFromFile} from './files';
import {mediaRoutes} from './media';
import {tellOfRewards} from './notices/rewards';
import {webPages} from './pages/routes';
import {userOfSession} from './people/sessions';
import {pictureRoutes} from './pictures';
import {createLine, type Line} from './realtime/line';
import {HERE} from './rest/addresses';
import {classRoutes} from './rest/classes';
import {fileRoutes, storageRoutes} from './rest/files';
import {functionRoutes} from './rest/functions';
import {mailPages, mailRoutes} from './rest/mails';
import {plainValue} from './rest/objects';
import {paymentRoutes} from './rest/payments';
import {type Call, Content, createRouter} from './rest/routes';
import {serviceRoutes} from './rest/service';
import {userRoutes} from './rest/users';
import {type SituationName, situations} from './situations';
import {catchUp} from './situations/comingDays';
import {today} from './times';

export interface BackendRequest {
  method: string;
  /** With the query. */
  path: string;
  headers?: Record<string, string | string[] | undefined>;
  /** The text that was sent, or the fields of an upload. */
  body?: string | UploadForm;
  /** The address by which the caller reaches the backend. */
  origin: string;
  isLocal: boolean;
  /** Where in the network it comes from. */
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
  /** A page of ours, with scripts. */
  mayRun?: boolean;
}

export interface Backend {
  request(request: BackendRequest): Promise<BackendResponse>;
  db: Database;
  control: Control;
  /** Chats and notices, live. */
  line: Line;
  /** Writes what isn't written yet. */
  close(): void;
}

export interface BackendOptions {
  situation?: SituationName;
  /** Where links in mails lead; without it wherever the request went, which its sender can make up. */
  url?: string;
  /** Keeps the data here; what it holds already goes before the situation. */
  file?: string;
  /** Prints no text messages. */
  quiet?: boolean;
}

type Inner = Parameters<Call['answer']>[0];
const SENDS = ['POST', 'PUT'];
const SERVICE = '/1.1/';

export function createBackend({situation = 'school', url, file, quiet}: BackendOptions = {}): Backend {
  const db = createDatabase();
  const files = createFileStore(file && `${file}.uploads`);
  const line = createLine(db);
  tellOfRewards(db);
  const control = createControl(db, line, begin);
  const write = file ? keepInFile(db, file) : () => {};
  const tell = (text: string) => void (quiet || console.log(text));

  const service = createRouter({
    ...userRoutes,
    ...classRoutes,
    ...fileRoutes,
    ...functionRoutes,
    ...serviceRoutes,
    ...mailRoutes,
  });
  const others = createRouter({
    ...storageRoutes,
    ...mailPages,
    ...webPages,
    ...pictureRoutes,
    ...mediaRoutes,
    ...paymentRoutes,
    ...controlRoutes(control),
  });

  function begin(name: string) {
    if (!Object.hasOwn(situations, name)) fail(101, `No situation named ${name}`);
    line.turn('open');
    db.load({});
    files.clear();
    situations[name as SituationName](db);
  }

  /** Up to which it has brought all days. */
  let day = '';
  if (!file || !readFromFile(db, file)) {
    begin(situation);
    day = today();
  }

  /** At its start, and with the first request of each new day. Who comes then has nothing to do with its faults. */
  function keepUp() {
    if (!file || day === today()) return;
    day = today();
    try {
      catchUp(db);
    } catch (error) {
      console.error(`What ${day} brings`, error);
    }
  }
  keepUp();

  async function answer(request: BackendRequest, {method, path, query = {}, body}: Inner): Promise<unknown> {
    const isService = path.startsWith(SERVICE);
    const found = (isService ? service : others)(method, isService ? path.slice(SERVICE.length) : path);
    if (!found) fail(404, `${method} ${path}`);
    // only uploads come as forms, which may be too large to note
    if (isService && request.body && typeof request.body !== 'string') fail(403);
    const token = header(request, 'x-lc-session');
    const me = userOfSession(db, token);
    const call: Call = {
      db,
      me,
      requireMe: () => me ?? fail(206),
      token,
      params: found.params,
      query,
      body,
      answer: inner => answer(request, {...inner, method: inner.method.toUpperCase()}),
      tell,
      files,
      home: url ?? request.origin,
      isLocal: request.isLocal,
      address: request.address,
    };
    const isTyped = isService && SENDS.includes(method);
    const handle = () =>
      found.handler(isTyped ? {...call, body: admit(found.route as keyof RequestBodies, body || {})} : call);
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
    line,
    close: write,
    async request(request) {
      const {method, origin} = request;
      const address = HERE + request.path;
      const {pathname, searchParams} = new URL(URL.canParse(address) ? address : HERE);
      const sent = {
        method: method.toUpperCase(),
        path: pathname,
        query: Object.fromEntries(
          [...searchParams].map(([name, value]) => [name, name === 'where' ? read(value) : value]),
        ),
        body: typeof request.body === 'string' ? read(request.body.replaceAll(origin, HERE)) : request.body,
      };
      keepUp();
      try {
        const data = await answer(request, sent);
        if (!(data instanceof Content)) return json(200, data, origin);
        return {status: 200, type: data.type, body: data.data, mayRun: data.mayRun};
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
  body: JSON.stringify(data).replaceAll(HERE, origin),
});

/** JSON in the service's notation, else the text itself. */
function read(text: string): unknown {
  try {
    return JSON.parse(text, plainValue);
  } catch {
    return text;
  }
}

const header = ({headers = {}}: BackendRequest, wanted: string) =>
  Object.entries(headers).find(([name]) => name.toLowerCase() === wanted)?.[1] as string | undefined;

const isFunction = (path: string) => path.startsWith(`${SERVICE}functions/`);

/** A function by its name, the rest by method and path; codes in a path are left out. */
function nameOf(method: string, path: string, params: Record<string, string>): string {
  if (isFunction(path)) return params.name;
  if (path === `${SERVICE}stats/open/collect`) return 'stats';
  const shown = path.slice(SERVICE.length - 1);
  return `${method} ${params.code ? shown.replace(/\/[^/]*$/, '') : shown}`;
}
