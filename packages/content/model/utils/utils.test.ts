import {generateUUID, getPagingMode, getPassPropValue, isCommonOriginalFeed} from './contentUtils';
import {getFormatTime} from './dateFormat';
import {isContained, sortStatusList} from './statusListSort';

test.each([
  [undefined, '2021-03-05 09:04:07'],
  ['yyyy.MM.dd', '2021.03.05'],
  ['yy-M-d h:m', '21-3-5 9:4'],
  ['q SSS dd dd', '1 8SS 05 dd'],
])('the pattern %s formats a time as %s', (pattern, text) => {
  const date = new Date(2021, 2, 5, 9, 4, 7, 8);
  expect(getFormatTime(date, pattern)).toBe(text);
  expect(date.Format(pattern)).toBe(text);
});

test('a missing time is formatted as an empty string', () => expect(getFormatTime(undefined)).toBe(''));

test('rows are sorted by the chosen key and order', () => {
  const rows = [
    {id: 'a', score: 0, createdAt: '2026-01-01', feed: {readCount: 5}},
    {id: 'b', score: 0, createdAt: '2026-01-03', feed: {readCount: 1}},
    {id: 'c', score: 2, createdAt: '2026-01-02', feed: {}},
  ];
  const order = (...by: [string?, string?]) => sortStatusList([...rows], ...by).map(({id}) => id);
  expect(order('score')).toEqual(['c', 'b', 'a']);
  expect(order('分数', 'asc')).toEqual(['a', 'b', 'c']);
  expect(order('阅读量')).toEqual(['a', 'b', 'c']);
  expect(order('别的', 'asc')).toEqual(['b', 'c', 'a']);
});

test('a wanted label may be only a part of a label in the list', () => {
  expect(isContained(['ab', 'c'], ['b'])).toBe(true);
  expect(isContained(['a'], ['a', 'a'])).toBe(false);
  expect(isContained(undefined, [])).toBe(false);
});

test('a prop comes from the props, else from `params` if there are any, else from the state of the location', () => {
  expect(getPassPropValue({feedId: '', params: {feedId: 'x'}}, 'feedId')).toBe('x');
  expect(getPassPropValue({params: {}, location: {state: {feedId: 'x'}}}, 'feedId')).toBeUndefined();
  expect(getPassPropValue({location: {state: {feedId: 'x'}}}, 'feedId')).toBe('x');
});

test.each([
  [{category: 'originalFeed', subCategory: 'homework', privacy: false}, true],
  [{category: 'originalFeed', subCategory: 'homework'}, false],
  [{category: 'reprintFeed'}, false],
  [{}, true],
])('%j counts as an original article: %s', (feed, expected) => expect(isCommonOriginalFeed(feed)).toBe(expected));

test('ids have 32 digits, and the paging mode depends on the platform', () => {
  expect(generateUUID()).toMatch(/^[\da-f]{12}4[\da-f]{3}[89ab][\da-f]{15}$/);
  expect([getPagingMode({platform: 'web'}), getPagingMode({platform: 'android'}), getPagingMode()]).toEqual([
    'pageLoad',
    'pullLoad',
    'pullLoad',
  ]);
});
