import {type AccountChange, BATCH, type PlainAction, type Reducer} from './actions';
import type {RootState} from './state';

export type SliceReducers = {[K in keyof RootState]?: Reducer<RootState[K]>};

/** The id of the signed-in user, or else of a user who has just registered; undefined for a visitor. */
export const accountIdOf = ({user}: Partial<RootState>): string | undefined => user?.activeUser ?? user?.registeredUser;

export interface StateAtStart {
  /** The state when the action began. */
  state: RootState;
  getState: () => RootState;
}

/** Whether the same user is still signed in. */
export const isSameUser = ({getState, state}: StateAtStart) => accountIdOf(getState()) === accountIdOf(state);

/** Throws if the user who began the action has signed out: the backend would attribute the request to the next user. */
export function requireSameUser(atStart: StateAtStart) {
  if (!isSameUser(atStart)) throw new Error('The user has signed out');
}

/**
 * The root reducer, in the application and in tests. An action with an error changes nothing; the actions of a batch
 * are reduced in order. If an action changes the account (a login, a logout, an ended session, a restore), the data of
 * the previous user is removed before the action is reduced.
 */
export function combineSlices(slices: SliceReducers): Reducer<RootState> {
  const entries = Object.entries(slices) as [keyof RootState, Reducer<any>][];

  /** Returns the same object if no slice has changed. */
  function reduceEach(state: RootState, reduceSlice: (reduce: Reducer<any>, slice: any) => unknown): RootState {
    let next: any;
    for (const [key, reduce] of entries) {
      const slice = reduceSlice(reduce, state[key]);
      if (slice === state[key] && key in state) continue;
      next ??= {...state};
      next[key] = slice;
    }
    return next ?? state;
  }

  function reduceOne(state: RootState, action: PlainAction): RootState {
    const user = slices.user ? slices.user(state.user, action) : state.user;
    const change = {previousUser: accountIdOf(state), nextUser: accountIdOf({user})};
    const isSameAccount = change.previousUser === change.nextUser;
    const cleaned = isSameAccount ? state : reduceEach(state, (reduce, slice) => afterChange(reduce, slice, change));
    return reduceEach(cleaned, (reduce, slice) =>
      isSameAccount && reduce === slices.user ? user : reduce(slice, action),
    );
  }

  const reduceBatch = (state: RootState, action: PlainAction): RootState =>
    action.type === BATCH ? action.payload.reduce(reduceBatch, state) : reduceOne(state, action);

  return (state, action) => {
    action.rootState = state;
    return action.error ? ({...state} as RootState) : reduceBatch(state ?? ({} as RootState), action);
  };
}

function afterChange(reduce: Reducer<any>, slice: any, change: AccountChange): unknown {
  const {ownership = {}} = reduce;
  if (slice === undefined) return undefined;
  if (typeof ownership === 'function') return ownership(slice, change);
  const {shared = {}, viewerSpecific = []} = ownership;
  const empty: any = reduce(undefined, {type: '@@EMPTY'});
  if (change.previousUser === undefined) {
    return viewerSpecific === true
      ? empty
      : viewerSpecific.reduce((left, field) => left.set(field, empty.get(field)), slice);
  }
  if (shared === true) return slice;
  return Object.entries(shared).reduce((kept, [field, part]) => {
    const value = slice.get(field);
    return kept.set(field, typeof part === 'function' ? part(value) : value);
  }, empty);
}
