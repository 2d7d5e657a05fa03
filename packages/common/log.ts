import {createReducer} from './actions';

export interface LogEntry {
  at: string;
  level: 'fatal' | 'error';
  message: string;
  params?: unknown;
  error?: unknown;
  /** How many times in a row this entry was logged; missing means once. */
  times?: number;
}

interface Log {
  entries: LogEntry[];
}

declare module './actions' {
  interface ActionPayloads {
    LOG_ADD: LogEntry;
  }
}

declare module './state' {
  interface RootState {
    LOG: Log;
  }
}

export const logReducerKey = 'LOG';
const CAPACITY = 200;
const MAX_TEXT_LENGTH = 500;
const MAX_DEPTH = 4;

export const logReducer = createReducer<Log>(() => ({entries: []}), {
  LOG_ADD: (log, entry) => ({entries: append(log.entries, entry)}),
  REHYDRATE: (log, restored) => {
    const saved = restored?.[logReducerKey]?.entries;
    return Array.isArray(saved) ? {entries: [...saved, ...log.entries].slice(-CAPACITY)} : log;
  },
});
logReducer.ownership = {shared: true};

function append(entries: LogEntry[], entry: LogEntry): LogEntry[] {
  const last = entries.at(-1);
  const repeated = last && JSON.stringify({...last, at: 0, times: 0}) === JSON.stringify({...entry, at: 0, times: 0});
  if (repeated) return [...entries.slice(0, -1), {...entry, times: (last.times ?? 1) + 1}];
  return [...entries, entry].slice(-CAPACITY);
}

const entry = (fields: Omit<LogEntry, 'at'>) => ({
  type: 'LOG_ADD' as const,
  payload: {at: new Date().toISOString(), ...fields},
});

/** Returns the action that logs an uncaught error. */
export const fatal = (error: unknown, isFatal?: boolean) =>
  entry({level: 'fatal', message: isFatal ? '未处理的严重错误' : '未处理的错误', error: describeError(error)});

/** Returns the action that logs the failed operation `message`. `params` and `failure` are JSON strings. */
export const error = (message: string, params?: string, _separator?: string, failure?: string) =>
  entry({
    level: 'error',
    message: mask(message),
    params: withoutTexts(parse(params)),
    error: describeError(parse(failure)),
  });

function parse(text?: string): unknown {
  try {
    return text === undefined ? undefined : JSON.parse(text);
  } catch {
    return undefined;
  }
}

const SECRET_FIELD = /code$|password|pwd|token|phone|mobile|email|openid|unionid/i;
const IDENTIFYING_FIELD = /(^id|Ids?|^type|Type|^platform|^version|^source|^subSource|Status|Mode)$/;

/**
 * Keeps only the ids, numbers and flags of parameters. The log is saved and may be sent to the developers, so it must
 * hold no texts, names, phone numbers, passwords, codes or tokens.
 */
function withoutTexts(value: unknown, key = '', depth = 0): unknown {
  if (typeof value === 'boolean') return value;
  if (SECRET_FIELD.test(key)) return undefined;
  if (typeof value === 'number') return isPhoneNumber(String(value)) ? undefined : value;
  if (typeof value === 'string') {
    return IDENTIFYING_FIELD.test(key) && /^[\w.-]{1,64}$/.test(value) && !isPhoneNumber(value) ? value : undefined;
  }
  if (!value || typeof value !== 'object' || depth > MAX_DEPTH) return undefined;
  if (Array.isArray(value)) return value.slice(0, 20).map(item => withoutTexts(item, key, depth + 1) ?? null);
  const kept = Object.entries(value)
    .map(([name, field]) => [name, withoutTexts(field, name, depth + 1)])
    .filter(([, field]) => field !== undefined);
  return kept.length ? Object.fromEntries(kept) : undefined;
}

const isPhoneNumber = (text: string) => /^(\+?86)?1\d{10}$/.test(text);

function describeError(failure: unknown): unknown {
  if (!failure) return undefined;
  if (typeof failure !== 'object') return mask(String(failure));
  const {code, errCode, name, message, msg, stack} = failure as Record<string, unknown>;
  const number = typeof code === 'number' ? code : errCode;
  return {
    ...(typeof number === 'number' && {code: number}),
    ...(typeof name === 'string' && name !== 'Error' && {name: mask(name)}),
    message: mask(String(message ?? msg ?? '')),
    ...(typeof stack === 'string' && {stack: mask(stack)}),
  };
}

/** Hides what an error text may quote: tokens in web addresses, e-mail addresses, phone numbers and codes. */
export const mask = (text: string) =>
  text
    .slice(0, MAX_TEXT_LENGTH)
    .replace(/([?&][\w-]+=)[^&\s)]+/g, '$1…')
    .replace(/[\w.+-]+@[\w-]+\.[\w.]+/g, '…')
    .replace(/\b[a-z0-9]{25,}\b/gi, '…')
    .replace(/\d{6,}/g, '…');
