import type {CommonParams} from '@/packages/common/contract';
import type {Context} from '../context';
import {fail} from '../errors';
import {functions} from '../functions';
import type {Routes} from './routes';

type AnyHandler = (params: CommonParams, context: Context) => unknown;

export const functionRoutes: Routes = {
  async 'POST /functions/:name'(call) {
    const {name} = call.params;
    if (!Object.hasOwn(functions, name)) fail(1, `No cloud function named ${name}`);
    const handler = functions[name as keyof typeof functions] as AnyHandler;
    return {result: await handler(call.body ?? {}, call)};
  },
};
