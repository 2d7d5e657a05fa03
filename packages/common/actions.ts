import type {RootState} from './state';

/**
 * What each type of action carries. Every family adds its own beside its reducer (`declare module`); what several
 * slices answer stands in `sharedActions.ts`.
 */
export interface ActionPayloads {
  WEXA_APP_RESET: Record<string, never>;
  REHYDRATE: Restored | undefined;
}

/** The saved slices, by key; absent on a first run. */
export type Restored = Record<string, any>;

export type ActionType = keyof ActionPayloads;

export interface PlainAction<T extends string = string> {
  type: T;
  payload?: any;
  error?: unknown;
  meta?: unknown;
  /** The state before the action, so that a slice can read its neighbours. Actions inside a batch have none. */
  rootState?: RootState;
}

export interface ActionOf<T extends ActionType> extends PlainAction<T> {
  payload: ActionPayloads[T];
}

/** Returned by an action creator, run by the store. */
export type Thunk<R = unknown> = (dispatch: Dispatch, getState: () => RootState) => R;

export interface Dispatch {
  <R>(thunk: Thunk<R>): R;
  <A extends PlainAction>(action: A): A;
}

export const REHYDRATE = 'REHYDRATE';
export const BATCH = 'BATCHING_REDUCER.BATCH';

export const action = <T extends ActionType>(type: T, payload: ActionPayloads[T]): ActionOf<T> => ({type, payload});

/** Several actions that the store reduces in order, in one step. */
export const batchActions = (actions: PlainAction[]) => ({type: BATCH, meta: {batch: true}, payload: actions});

/** Who was signed in, and who is now; nobody is undefined. */
export interface AccountChange {
  left?: string;
  came?: string;
}

/** What becomes of a slice when the account changes. */
export type Ownership<S> =
  | {
      /**
       * What stays on the device when somebody leaves: all, or these fields, whole or the part that a function gives.
       * Everything else was his, and goes.
       */
      shared?: true | {[F in keyof S]?: true | ((value: S[F]) => S[F])};
      /** How he stands to things. It goes also when a visitor signs in, who keeps what he read. */
      standing?: true | (keyof S)[];
    }
  | ((state: S, change: AccountChange) => S);

export interface Reducer<S> {
  (state: S | undefined, action: PlainAction): S;
  /** Unless this says otherwise, all of the slice belongs to whoever is signed in, and is emptied when he leaves. */
  ownership?: Ownership<S>;
}

export type Handlers<S> = {
  [T in ActionType]?: (state: S, payload: ActionPayloads[T], action: ActionOf<T>) => S;
};

/** A slice's reducer from one handler for each type of action that it answers. */
export function createReducer<S>(initial: () => S, handlers: Handlers<S>): Reducer<S> {
  const first = initial();
  const table = new Map(Object.entries(handlers)) as Map<string, (state: S, payload: any, action: any) => S>;
  return (state = first, given) => {
    const handle = table.get(given.type);
    return handle ? handle(state, given.payload, given) : state;
  };
}
