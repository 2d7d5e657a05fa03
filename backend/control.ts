import type {Database, TableName} from './database';
import {fail} from './errors';
import {hashPassword} from './people/passwords';
import {findOrCreateChat, postMessage, textMessage} from './realtime/conversations';
import type {RealtimeServer, RealtimeState} from './realtime/realtimeServer';
import type {Routes} from './rest/routes';

export interface PlannedAnswer {
  /** A cloud function, or a request such as "POST /login". */
  func: string;
  answer?: unknown;
  error?: {code: number; message: string};
  /** In milliseconds. Without `answer` and `error` the real response is delayed. */
  delay?: number;
  /** The response waits for this promise. Only for tests in the same process. */
  until?: Promise<unknown>;
  /** How many calls get this response; by default all, until another one is planned. */
  times?: number;
}

export interface CallRecord {
  n: number;
  func: string;
  /** Missing if they are longer than `MAX_PARAMS_LENGTH`. */
  params?: unknown;
  userId?: string;
  at: string;
}

type Fields = Record<string, any>;

/** Lets tests and developers control the backend and inspect its data, also over HTTP (`/control/…`). */
export interface BackendControl {
  seed(name: string): void;
  answer(planned: PlannedAnswer): void;
  calls(after?: number): CallRecord[];
  objects(className: string): Fields[];
  /** Updates the objects whose `objectId` exists, and creates the others. A user's password is given in plain text. */
  setObjects(className: string, objects: Fields[]): void;
  /** Sends a chat message; `from` and `to` are user ids or nicknames. */
  message(message: {from: string; to: string; text: string}): void;
  /** "cut" closes all realtime connections once; clients can reconnect. Any other state lasts until the next call. */
  realtime(state: RealtimeState | 'cut'): void;
}

export interface InternalControl extends BackendControl {
  record(call: Pick<CallRecord, 'func' | 'params' | 'userId'>): void;
  planned(func: string): PlannedAnswer | undefined;
}

const MAX_CALLS = 5000;
/** In characters. Longer parameters, such as whole articles, aren't recorded, because they would fill the memory. */
const MAX_PARAMS_LENGTH = 10 * 1024;

export function createControl(db: Database, realtime: RealtimeServer, begin: (seed: string) => void): InternalControl {
  // parameters are stored as text: parsed, they can take a hundred times the memory
  let calls: (Omit<CallRecord, 'params'> & {sent?: string})[] = [];
  let count = 0;
  const plans = new Map<string, PlannedAnswer>();

  return {
    seed(name) {
      begin(name);
      plans.clear();
      calls = [];
    },

    answer: plan => void plans.set(plan.func, {...plan}),

    planned(func) {
      const plan = plans.get(func);
      if (plan?.times !== undefined && --plan.times <= 0) plans.delete(func);
      return plan;
    },

    record({func, params, userId}) {
      const isLong = JSON.stringify(params).length > MAX_PARAMS_LENGTH;
      const sent = isLong ? undefined : JSON.stringify(withoutSecrets(params, func));
      calls.push({n: ++count, func, sent, userId, at: new Date().toISOString()});
      if (calls.length > MAX_CALLS) calls.shift();
    },

    calls: (after = 0) =>
      calls.filter(({n}) => n > after).map(({sent, ...call}) => ({...call, params: sent && JSON.parse(sent)})),

    objects: className => db.find(className as TableName).map(({password, ...row}: Fields) => row),

    setObjects(className, objects) {
      for (const {password, ...object} of objects) {
        const fields = password ? {...object, password: hashPassword(password)} : object;
        if (db.get(className as TableName, object.objectId)) db.update(className as TableName, object.objectId, fields);
        else db.create(className as TableName, fields as never);
      }
    },

    message({from, to, text}) {
      const [writer, reader] = [from, to].map(
        one => db.get('_User', one) ?? db.first('_User', {nickname: one}) ?? fail(101),
      );
      const chat = findOrCreateChat(db, [writer.objectId, reader.objectId]);
      postMessage(db, chat, {from: writer.objectId, content: textMessage(writer, text)});
    },

    realtime: state => (state === 'cut' ? realtime.disconnectAll() : realtime.setState(state)),
  };
}

const SECRET = /password|randCode|smsCode|accessToken|session_?token|^token$/i;

/** Removes passwords and tokens, and in calls about SMS codes also the field `code`. */
function withoutSecrets(value: unknown, func: string): unknown {
  if (Array.isArray(value)) return value.map(one => withoutSecrets(one, func));
  if (!value || typeof value !== 'object') return value;
  const isSecret = (name: string) => SECRET.test(name) || (name === 'code' && /sms/i.test(func));
  return Object.fromEntries(
    Object.entries(value)
      .filter(([name]) => !isSecret(name))
      .map(([name, field]) => [name, withoutSecrets(field, func)]),
  );
}

export function controlRoutes(control: BackendControl): Routes {
  const routes: Routes = {
    'POST /control/situation': ({body}) => control.seed(body.name),
    'POST /control/answer': ({body}) => control.answer(body),
    'GET /control/calls': ({query}) => control.calls(Number(query.after ?? 0)),
    'GET /control/objects': ({query}) => control.objects(query.class),
    'POST /control/objects': ({body}) => control.setObjects(body.class, body.objects),
    'POST /control/message': ({body}) => control.message(body),
    'POST /control/line': ({body}) => control.realtime(body.state),
  };
  return Object.fromEntries(
    Object.entries(routes).map(([route, handler]) => [
      route,
      call => (call.isLocal ? (handler(call) ?? {}) : fail(403)),
    ]),
  );
}
