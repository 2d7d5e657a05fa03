import type {CloudFunctions, CommonParams} from '@/packages/common/contract';
import type {Context} from '../context';

type Params<N extends keyof CloudFunctions> = CloudFunctions[N]['params'] & CommonParams;
type Answer<N extends keyof CloudFunctions> = CloudFunctions[N]['answer'];

export type AllHandlers = {
  [N in keyof CloudFunctions]: (params: Params<N>, context: Context) => Answer<N> | Promise<Answer<N>>;
};

/** The type of the handlers in each file of this folder: `{wexaFollow(params, context) {…}} satisfies Handlers`. */
export type Handlers = Partial<AllHandlers>;
