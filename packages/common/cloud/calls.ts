import type {AnswerOf, FunctionName} from '../contract';
import {type Exactly, type ParamsFor, runCloudFunc} from './run';

/** A call of a cloud function; its answer comes as it is, or as `parse` makes it. */
export const calling =
  <N extends FunctionName, R = AnswerOf<N>>(
    cloudFuncName: N,
    parse: (answer: AnswerOf<N>, params: ParamsFor<N>) => R = answer => answer as unknown as R,
  ) =>
  async <P extends ParamsFor<N>>(params: Exactly<P, ParamsFor<N>>): Promise<R> =>
    parse(await runCloudFunc<N, P>(cloudFuncName, params), params);

/** A call whose answers the request cache may keep. */
export const reading = <N extends FunctionName, R = AnswerOf<N>>(
  cloudFuncName: N,
  parse?: (answer: AnswerOf<N>, params: ParamsFor<N>) => R,
) => Object.assign(calling(cloudFuncName, parse), {cloudFuncName});
