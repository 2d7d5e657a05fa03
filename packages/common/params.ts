import type {CommonParams} from './contract';

/** The one object that an action takes: its own fields, paging and the like, and how it ended. */
export type ActionParams<T = {}> = T &
  CommonParams & {
    onSuccess?: (result?: any) => void;
    onFailed?: (error?: any) => void;
  };

/** A list of one parameter, which may be left out when nothing in it must be given. */
export type OneParam<P> = {} extends P ? [params?: P] : [params: P];
