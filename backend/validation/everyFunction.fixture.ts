import {join} from 'node:path';
import type {Backend} from '../backend';
import {PROJECT_ROOT, readTypes} from './readTypes';
import type {Shape} from './shapes';

const contract = readTypes(join(PROJECT_ROOT, 'packages/common/contract/index.ts'), 'CloudFunctions');

/** All cloud functions of the contract, so that tests of every function include new ones automatically. */
export const FUNCTIONS = Object.entries(contract).map(([func, shape]) => {
  const {params, answer} = (shape as Extract<Shape, {fields: object}>).fields;
  return {func, params, answer};
});

interface About {
  userId: string;
  /** The value of all parameters whose name ends in "id", except `userId`. */
  id: string;
  /** The value of all other text parameters. */
  text?: string;
  /** Without optional parameters. */
  withoutOptional?: boolean;
}

/** Returns a plausible value for a shape. */
export function sampleValue(shape: Shape, about: About, name = ''): unknown {
  const inner = (one: Shape, field = name) => sampleValue(one, about, field);
  if (typeof shape === 'string') {
    const text = name === 'userId' ? about.userId : /id$/i.test(name) ? about.id : (about.text ?? 'x');
    return {any: 1, object: {}, text, number: 1, time: '2099-01-01T00:00:00.000Z'}[shape];
  }
  if ('is' in shape) return shape.is.find(value => value === 'feed') ?? shape.is[0];
  if ('oneOf' in shape) return inner(shape.oneOf[0]);
  if ('list' in shape) return [inner(shape.list)];
  if ('tuple' in shape) return shape.tuple.map(one => inner(one));
  const names = Object.keys(shape.fields).filter(field => !about.withoutOptional || !shape.optional.includes(field));
  return Object.fromEntries(names.map(field => [field, inner(shape.fields[field], field)]));
}

interface Answer {
  status: number;
  result?: unknown;
  code?: number;
  error?: string;
}

/** Sends a request directly, without the client library. */
export async function sendRequest(backend: Backend, route: string, body: unknown, token?: string): Promise<Answer> {
  const [method, path] = route.split(' ');
  const headers = {'X-LC-Session': token};
  const request = {method, path: `/1.1${path}`, headers, origin: 'http://backend.test', isLocal: false};
  const {status, body: answer} = await backend.request({...request, body: JSON.stringify(body)});
  return {status, ...JSON.parse(answer as string)};
}

export const callFunction = (backend: Backend, func: string, params: unknown, token?: string) =>
  sendRequest(backend, `POST /functions/${func}`, params, token);
