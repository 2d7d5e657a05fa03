import {is, isImmutable} from 'immutable';

export {shallowEqual as isObjEqual} from 'react-redux';

type Values = Record<string, any>;
type Compared = Values | null | undefined;

const isPlain = (value: any) => Array.isArray(value) || [Object.prototype, null].includes(Object.getPrototypeOf(value));

function isDeepEqual(a: any, b: any): boolean {
  if (is(a, b)) return true;
  if (!a || !b || typeof a !== 'object' || typeof b !== 'object' || isImmutable(a) || isImmutable(b)) return false;
  if (!isPlain(a) || !isPlain(b) || Array.isArray(a) !== Array.isArray(b)) return false;
  const keys = Object.keys(a);
  return (
    keys.length === Object.keys(b).length &&
    // `_owner` of a React element refers back to the element, so comparing it would never end.
    keys.every(key => key === '_owner' || (Object.hasOwn(b, key) && isDeepEqual(a[key], b[key])))
  );
}

const isChanged = (old: Values, next: Values, key: string) =>
  old[key] !== next[key] && !isDeepEqual(old[key], next[key]);

const withoutFunctions = (props: Values) => Object.keys(props).filter(key => typeof props[key] !== 'function');

/**
 * Returns whether something has changed, despite its name: components use the result to decide whether to re-render.
 */
export function isPropsEqual(props: Compared, state?: Compared, newProps?: Compared, newState?: Compared): boolean {
  const [old, next, oldState, nextState] = [props ?? {}, newProps ?? {}, state ?? {}, newState ?? {}];
  return (
    Object.keys(old).length !== Object.keys(next).length ||
    withoutFunctions(next).some(key => isChanged(old, next, key)) ||
    Object.keys(nextState).some(key => isChanged(oldState, nextState, key))
  );
}

/**
 * Like `isPropsEqual`, but a new key always counts as a change, and so does an immutable collection that was replaced
 * by an equal one.
 */
export function hasPropsOrStateChanged(
  props: Compared,
  state?: Compared,
  newProps?: Compared,
  newState?: Compared,
): boolean {
  const [old, next, oldState, nextState] = [props ?? {}, newProps ?? {}, state ?? {}, newState ?? {}];
  const isOtherCollection = (key: string) =>
    old[key] !== next[key] && (isImmutable(old[key]) || isImmutable(next[key]));
  return (
    withoutFunctions(next).some(key => !Object.hasOwn(old, key) || isOtherCollection(key)) ||
    Object.keys(nextState).some(key => !Object.hasOwn(oldState, key)) ||
    isPropsEqual(props, state, newProps, newState)
  );
}
