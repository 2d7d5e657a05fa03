import type {Context} from '../context';
import {fail} from '../errors';
import {functions} from '../functions';
import {validateRequest} from '../validation/validateRequest';
import type {ServiceRoutes} from './routes';

type Name = keyof typeof functions;
type AnyHandler = (params: unknown, context: Context) => unknown;

export const functionRoutes = {
  async 'POST /functions/:name'(call) {
    const name = call.params.name as Name;
    if (!Object.hasOwn(functions, name)) fail(1, `No cloud function named ${name}`);
    const handler = functions[name] as AnyHandler;
    return {result: await handler(validateRequest(name, call.body), call)};
  },
} satisfies ServiceRoutes;
