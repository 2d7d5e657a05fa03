import type {AnswerOf, FunctionName} from '../contract';
import {type Exactly, type ParamsFor, runCloudFunc} from './run';

/** Makes a function that calls a cloud function. `parse` may convert the response. */
export const createCloudCall =
  <N extends FunctionName, R = AnswerOf<N>>(
    cloudFuncName: N,
    parse: (answer: AnswerOf<N>, params: ParamsFor<N>) => R = answer => answer as unknown as R,
  ) =>
  async <P extends ParamsFor<N>>(params: Exactly<P, ParamsFor<N>>): Promise<R> =>
    parse(await runCloudFunc<N, P>(cloudFuncName, params), params);

/** Like `createCloudCall`, for read-only functions, whose responses the request cache may keep. */
export const createCacheableCall = <N extends FunctionName, R = AnswerOf<N>>(
  cloudFuncName: N,
  parse?: (answer: AnswerOf<N>, params: ParamsFor<N>) => R,
) => Object.assign(createCloudCall(cloudFuncName, parse), {cloudFuncName});
