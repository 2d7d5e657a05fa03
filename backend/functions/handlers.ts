import type {CommonParams} from '@/packages/common/contract';
import type {Context} from '../context';

type Functions<F> = {[N in keyof F]: {params: unknown; answer: unknown}};

/** A handler for every function of a family: the parameters and the context in, the answer out. */
export type Handlers<F extends Functions<F>> = {
  [N in keyof F]: (params: F[N]['params'] & CommonParams, context: Context) => F[N]['answer'] | Promise<F[N]['answer']>;
};
