import type {CloudFunctions, CommonParams} from '@/packages/common/contract';
import type {Context} from '../context';

type Params<N extends keyof CloudFunctions> = CloudFunctions[N]['params'] & CommonParams;
type Answer<N extends keyof CloudFunctions> = CloudFunctions[N]['answer'];

/** For every served function: its parameters and the context in, the answer out. */
export type AllHandlers = {
  [N in keyof CloudFunctions]: (params: Params<N>, context: Context) => Answer<N> | Promise<Answer<N>>;
};

/** What each file beside this one gives: `{wexaFollow(params, context) {…}} satisfies Handlers`. */
export type Handlers = Partial<AllHandlers>;
