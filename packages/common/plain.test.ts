import {List, Map, OrderedMap, Record} from 'immutable';
import {plain} from './plain';

const Person = Record({name: '', groups: List<string>(), info: Map<string, unknown>()});

test('the unchanged parts of a record are converted to the same objects as before', () => {
  const first = new Person({name: '小满', groups: List(['g1']), info: Map({time: 1})});
  const before = plain(first);
  expect(before).toEqual({name: '小满', groups: ['g1'], info: {time: 1}});
  expect(plain(first)).toBe(before);

  const after = plain(first.set('name', '谷雨'));
  expect(after.name).toBe('谷雨');
  expect(after.groups).toBe(before.groups);
  expect(after.info).toBe(before.info);
});

test('maps keep their order, plain values are returned as they are', () => {
  expect(
    Object.keys(
      plain(
        OrderedMap([
          ['b', 1],
          ['a', 2],
        ]),
      ),
    ),
  ).toEqual(['b', 'a']);
  const object = {a: 1};
  expect(plain(object)).toBe(object);
  expect(plain(undefined)).toBeUndefined();
});
