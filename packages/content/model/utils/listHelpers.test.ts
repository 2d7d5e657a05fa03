import {List} from 'immutable';
import {FeedRecordProps} from '../records/feed/Feed';
import {mergeListAndArray, mergeListAndArrayInTop, pageList, processList, transformObject} from './listHelpers';

test.each([
  ['one new value goes last', processList(List(['a', 'b']), 'c'), ['a', 'b', 'c']],
  ['a held value keeps its place', processList(List(['a', 'b']), 'a'), ['a', 'b']],
  ['no value adds nothing', processList(List(['a']), undefined), ['a']],
  ['many values, each once', mergeListAndArray(List(['a', 'b']), ['b', 'c', 'd', 'c']), ['a', 'b', 'c', 'd']],
  ['into no list', mergeListAndArray(undefined, ['b', 'a']), ['b', 'a']],
  ['on top', mergeListAndArrayInTop(List(['a', 'b']), ['c', 'b']), ['c', 'b', 'a']],
  ['a replacing page', pageList(List(['a', 'b']), ['b', 'c'], 'pageLoad'), ['b', 'c']],
  ['no list at all', mergeListAndArray(List(['a']), {message: 'error'}), ['a']],
])('%s', (_what, list, values) => {
  expect(list.toArray()).toEqual(values);
});

test('what changes nothing gives the same list back', () => {
  const stored = List(['a', 'b']);
  expect(processList(stored, 'b')).toBe(stored);
  expect(mergeListAndArray(stored, ['b', 'a'])).toBe(stored);
  expect(pageList(stored, ['a', 'b'], 'pageLoad')).toBe(stored);
});

test('only fields of the record that hold something are merged', () => {
  const fields = transformObject(
    {id: 'f1', creator: {objectId: 'u1'}, title: undefined, cover: null, likeCount: 0, postedGroups: ['g1']},
    FeedRecordProps,
  );
  expect(fields).toEqual({id: 'f1', likeCount: 0, postedGroups: List(['g1'])});
});
