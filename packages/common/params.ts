import type {CommonParams} from './contract';

/** The parameter of an action: its own fields, the common ones and the callbacks. */
export type ActionParams<T = {}> = T &
  CommonParams & {
    onSuccess?: (result?: any) => void;
    onFailed?: (error?: any) => void;
  };

/** An argument list with one parameter, which is optional if all its fields are. */
export type OneParam<P> = {} extends P ? [params?: P] : [params: P];
