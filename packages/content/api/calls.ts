import {runCloudFunc} from '@/packages/common/cloud/run';
import type {AnswerOf, FunctionName, ParamsOf} from '@/packages/common/contract';

type Sent<N extends FunctionName> = ParamsOf<N> & {[name: string]: any};

/** A call of a cloud function; its answer comes as it is, or as `parse` makes it. */
export const calling =
  <N extends FunctionName, R = AnswerOf<N>>(
    cloudFuncName: N,
    parse: (answer: AnswerOf<N>, params: Sent<N>) => R = answer => answer as unknown as R,
  ) =>
  async (params: Sent<N>): Promise<R> =>
    parse(await runCloudFunc(cloudFuncName, params), params);

/** A call whose answers the request cache may keep. */
export const reading = <N extends FunctionName, R = AnswerOf<N>>(
  cloudFuncName: N,
  parse?: (answer: AnswerOf<N>, params: Sent<N>) => R,
) => Object.assign(calling(cloudFuncName, parse), {cloudFuncName});
