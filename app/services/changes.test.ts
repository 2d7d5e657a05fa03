import {List} from 'immutable';
import {createElement} from 'react';
import {hasPropsOrStateChanged, isObjEqual, isPropsEqual} from './changes';

const shared = {name: 'a'};

test.each<[string, any, any, any, any, boolean, boolean]>([
  ['nothing given', undefined, null, undefined, null, false, false],
  ['a new function', {a: 1, f: () => 1}, {}, {a: 1, f: () => 2}, {}, false, false],
  ['equal nested values', {a: {b: [1, {c: 2}]}}, {}, {a: {b: [1, {c: 2}]}}, {}, false, false],
  ['another nested value', {a: {b: [1, {c: 2}]}}, {}, {a: {b: [1, {c: 3}]}}, {}, true, true],
  ['one prop more', {a: 1}, {}, {a: 1, b: undefined}, {}, true, true],
  ['one prop for another', {a: undefined}, {}, {b: undefined}, {}, false, true],
  ['another state', shared, {open: false}, shared, {open: true}, true, true],
  ['a new key in the state', shared, {}, shared, {open: undefined}, false, true],
  ['an equal collection', {a: List([1])}, {}, {a: List([1])}, {}, false, true],
  ['another collection', {a: List([1])}, {}, {a: List([2])}, {}, true, true],
  ['an equal element', {a: createElement('b', {c: 1})}, {}, {a: createElement('b', {c: 1})}, {}, false, false],
  ['an array for an object', {a: []}, {}, {a: {}}, {}, true, true],
])(
  'isPropsEqual and hasPropsOrStateChanged compare %s',
  (_, props, state, newProps, newState, changed, strictlyChanged) => {
    expect(isPropsEqual(props, state, newProps, newState)).toBe(changed);
    expect(hasPropsOrStateChanged(props, state, newProps, newState)).toBe(strictlyChanged);
  },
);

test('isObjEqual compares one level', () => {
  expect(isObjEqual({a: 1, shared}, {a: 1, shared})).toBe(true);
  expect(isObjEqual({a: 1}, {a: 1, b: 2})).toBe(false);
  expect(isObjEqual({shared}, {shared: {...shared}})).toBe(false);
});
