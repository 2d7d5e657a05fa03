import {type AccountChange, BATCH, type PlainAction, type Reducer} from './actions';
import type {RootState} from './state';

export type Slices = {[K in keyof RootState]?: Reducer<RootState[K]>};

/** Who uses the device: the one who is signed in, or has just registered. */
export const accountOf = ({user}: Partial<RootState>): string | undefined => user?.activeUser ?? user?.registeredUser;

export interface Begun {
  /** As it was at the beginning. */
  state: RootState;
  getState: () => RootState;
}

/** Whether whoever began something still uses the device. */
export const isHere = ({getState, state}: Begun) => accountOf(getState()) === accountOf(state);

/** The backend takes everything as that of whoever is signed in, so nothing goes out once its sender has left. */
export function requireSender(begun: Begun) {
  if (!isHere(begun)) throw new Error('The sender has left');
}

/**
 * The reducer of the whole state, in the application and in tests. An action with an error changes nothing; a batch is
 * reduced as its actions, in order. Whatever it is that changes the account (a login, a logout, a refused session, a
 * restore): what belonged to the last one is gone before the action is reduced.
 */
export function combineSlices(slices: Slices): Reducer<RootState> {
  const entries = Object.entries(slices) as [keyof RootState, Reducer<any>][];

  /** The state itself when no slice changed. */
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
    const change = {left: accountOf(state), came: accountOf({user})};
    const isSameAccount = change.left === change.came;
    const open = isSameAccount ? state : reduceEach(state, (reduce, slice) => afterChange(reduce, slice, change));
    return reduceEach(open, (reduce, slice) =>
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
  const {shared = {}, standing = []} = ownership;
  const empty: any = reduce(undefined, {type: '@@EMPTY'});
  if (change.left === undefined) {
    return standing === true ? empty : standing.reduce((left, field) => left.set(field, empty.get(field)), slice);
  }
  if (shared === true) return slice;
  return Object.entries(shared).reduce((kept, [field, part]) => {
    const value = slice.get(field);
    return kept.set(field, typeof part === 'function' ? part(value) : value);
  }, empty);
}
