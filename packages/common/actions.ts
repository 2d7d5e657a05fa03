import type {RootState} from './state';

/**
 * The payload of each action type. Each reducer's file adds its own types with `declare module`; those that reducers of
 * several packages handle are in `sharedActions.ts`.
 */
export interface ActionPayloads {
  WEXA_APP_RESET: Record<string, never>;
  REHYDRATE: RestoredState | undefined;
}

/** The saved slices by key; empty on the first app start. */
export type RestoredState = Record<string, any>;

export type ActionType = keyof ActionPayloads;

export interface PlainAction<T extends string = string> {
  type: T;
  payload?: any;
  error?: unknown;
  meta?: unknown;
  /** The whole state before the action, so that a reducer can read other slices. Missing in the actions of a batch. */
  rootState?: RootState;
}

export interface ActionOf<T extends ActionType> extends PlainAction<T> {
  payload: ActionPayloads[T];
}

export type Thunk<R = unknown> = (dispatch: Dispatch, getState: () => RootState) => R;

export interface Dispatch {
  <R>(thunk: Thunk<R>): R;
  <A extends PlainAction>(action: A): A;
}

export const REHYDRATE = 'REHYDRATE';
export const BATCH = 'BATCHING_REDUCER.BATCH';

export const action = <T extends ActionType>(type: T, payload: ActionPayloads[T]): ActionOf<T> => ({type, payload});

/** Combines several actions: the store reduces them in order and notifies its subscribers once. */
export const batchActions = (actions: PlainAction[]) => ({type: BATCH, meta: {batch: true}, payload: actions});

/** The ids of the users who were signed in before and after the change; undefined is a visitor. */
export interface AccountChange {
  previousUser?: string;
  nextUser?: string;
}

/** Which parts of a slice stay in the store when the account changes. A function computes the new slice instead. */
export type Ownership<S> =
  | {
      /**
       * What stays when a user signs out: the whole slice (`true`) or only the listed fields. A function returns the
       * part of a field's value that stays. All other fields are reset.
       */
      shared?: true | {[F in keyof S]?: true | ((value: S[F]) => S[F])};
      /**
       * Fields that depend on the viewer, such as follow states. They are reset also when a visitor signs in; the other
       * fields keep what the visitor loaded.
       */
      viewerSpecific?: true | (keyof S)[];
    }
  | ((state: S, change: AccountChange) => S);

export interface Reducer<S> {
  (state: S | undefined, action: PlainAction): S;
  /** Without it, the whole slice is reset when the user signs out. */
  ownership?: Ownership<S>;
}

export type Handlers<S> = {
  [T in ActionType]?: (state: S, payload: ActionPayloads[T], action: ActionOf<T>) => S;
};

export function createReducer<S>(initial: () => S, handlers: Handlers<S>): Reducer<S> {
  const first = initial();
  const table = new Map(Object.entries(handlers)) as Map<string, (state: S, payload: any, action: any) => S>;
  return (state = first, given) => {
    const handle = table.get(given.type);
    return handle ? handle(state, given.payload, given) : state;
  };
}
