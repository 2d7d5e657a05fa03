import type {ClassName, Database} from './database';
import {fail} from './errors';
import {hashPassword} from './people/passwords';
import {chatOf, post, textMessage} from './realtime/conversations';
import type {Line, LineState} from './realtime/line';
import type {Routes} from './rest/routes';

export interface PlannedAnswer {
  /** A cloud function, or a request such as "POST /login". */
  func: string;
  answer?: unknown;
  error?: {code: number; message: string};
  /** Milliseconds; alone it delays the real answer. */
  delay?: number;
  /** In tests: comes no earlier than this. */
  until?: Promise<unknown>;
  /** How many calls get this; without it all, until something else is planned. */
  times?: number;
}

export interface CallRecord {
  n: number;
  func: string;
  /** Absent when it is long. */
  params?: unknown;
  userId?: string;
  at: string;
}

type Fields = Record<string, any>;

/** How tests and developers steer the backend and look into it. */
export interface Control {
  situation(name: string): void;
  answer(planned: PlannedAnswer): void;
  calls(after?: number): CallRecord[];
  objects(className: string): Fields[];
  /** Changes stored objects, and makes those that are new. A user's password is given as he types it. */
  setObjects(className: string, objects: Fields[]): void;
  /** Somebody writes to somebody; both are known by id or name. */
  message(message: {from: string; to: string; text: string}): void;
  /** "cut" ends all connections, and clients may come back at once. The other states last until the next one. */
  line(state: LineState | 'cut'): void;
}

export interface Steering extends Control {
  record(call: Pick<CallRecord, 'func' | 'params' | 'userId'>): void;
  planned(func: string): PlannedAnswer | undefined;
}

const KEPT_CALLS = 5000;
/** Thousands of articles, or of refused attempts, would fill the memory. */
const LONGEST_NOTED = 10 * 1024;

export function createControl(db: Database, line: Line, begin: (situation: string) => void): Steering {
  // parsed, what is sent can take a hundred times its room
  let calls: (Omit<CallRecord, 'params'> & {sent?: string})[] = [];
  let count = 0;
  const plans = new Map<string, PlannedAnswer>();

  return {
    situation(name) {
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
      const isLong = JSON.stringify(params).length > LONGEST_NOTED;
      const sent = isLong ? undefined : JSON.stringify(withoutSecrets(params, func));
      calls.push({n: ++count, func, sent, userId, at: new Date().toISOString()});
      if (calls.length > KEPT_CALLS) calls.shift();
    },

    calls: (after = 0) =>
      calls.filter(({n}) => n > after).map(({sent, ...call}) => ({...call, params: sent && JSON.parse(sent)})),

    objects: className => db.find(className as ClassName).map(({password, ...row}: Fields) => row),

    setObjects(className, objects) {
      for (const {password, ...object} of objects) {
        const fields = password ? {...object, password: hashPassword(password)} : object;
        if (db.get(className as ClassName, object.objectId)) db.update(className as ClassName, object.objectId, fields);
        else db.create(className as ClassName, fields as never);
      }
    },

    message({from, to, text}) {
      const [writer, reader] = [from, to].map(
        one => db.get('_User', one) ?? db.first('_User', {nickname: one}) ?? fail(101),
      );
      const chat = chatOf(db, [writer.objectId, reader.objectId]);
      post(db, chat, {from: writer.objectId, content: textMessage(writer, text)});
    },

    line: state => (state === 'cut' ? line.cut() : line.turn(state)),
  };
}

const SECRET = /password|randCode|smsCode|accessToken|session_?token|^token$/i;

/** Also a plain `code` where the call is about text messages. */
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

export function controlRoutes(control: Control): Routes {
  const routes: Routes = {
    'POST /control/situation': ({body}) => control.situation(body.name),
    'POST /control/answer': ({body}) => control.answer(body),
    'GET /control/calls': ({query}) => control.calls(Number(query.after ?? 0)),
    'GET /control/objects': ({query}) => control.objects(query.class),
    'POST /control/objects': ({body}) => control.setObjects(body.class, body.objects),
    'POST /control/message': ({body}) => control.message(body),
    'POST /control/line': ({body}) => control.line(body.state),
  };
  return Object.fromEntries(
    Object.entries(routes).map(([route, handler]) => [
      route,
      call => (call.isLocal ? (handler(call) ?? {}) : fail(403)),
    ]),
  );
}
