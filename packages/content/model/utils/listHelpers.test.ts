import {List} from 'immutable';
import {FeedRecordProps} from '../records/feed/Feed';
import {addPageToList, mergeListAndArray, mergeListAndArrayInTop, processList, transformObject} from './listHelpers';

test.each([
  ['a new value is appended', processList(List(['a', 'b']), 'c'), ['a', 'b', 'c']],
  ['a value that the list has stays where it is', processList(List(['a', 'b']), 'a'), ['a', 'b']],
  ['undefined is not added', processList(List(['a']), undefined), ['a']],
  ['new values are appended once', mergeListAndArray(List(['a', 'b']), ['b', 'c', 'd', 'c']), ['a', 'b', 'c', 'd']],
  ['a missing list counts as empty', mergeListAndArray(undefined, ['b', 'a']), ['b', 'a']],
  ['values can be put on top', mergeListAndArrayInTop(List(['a', 'b']), ['c', 'b']), ['c', 'b', 'a']],
  ['"pageLoad" replaces the list', addPageToList(List(['a', 'b']), ['b', 'c'], 'pageLoad'), ['b', 'c']],
  ['values that are no list are ignored', mergeListAndArray(List(['a']), {message: 'error'}), ['a']],
])('%s', (_what, list, values) => {
  expect(list.toArray()).toEqual(values);
});

test('the same list is returned if nothing has changed', () => {
  const stored = List(['a', 'b']);
  expect(processList(stored, 'b')).toBe(stored);
  expect(mergeListAndArray(stored, ['b', 'a'])).toBe(stored);
  expect(addPageToList(stored, ['a', 'b'], 'pageLoad')).toBe(stored);
});

test('transformObject returns only fields of the record that have a value', () => {
  const fields = transformObject(
    {id: 'f1', creator: {objectId: 'u1'}, title: undefined, cover: null, likeCount: 0, postedGroups: ['g1']},
    FeedRecordProps,
  );
  expect(fields).toEqual({id: 'f1', likeCount: 0, postedGroups: List(['g1'])});
});
