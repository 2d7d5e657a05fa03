import {assignStatFromParam, calcuStatFromParam, concatUrlParam, parseFeedFromParam} from './attribution';

test.each([
  ['feed', 'plateDetail', 'weeklyHot', 'F', '6-3-F'],
  ['feed', 'message', 'comment', 'F', '14-0-F'],
  ['feed', 'ranking', 'rankByLikeCount', '', '4-0'],
  ['user', 'ranking', 'rankByLikeCount', '', '4-8'],
  ['user', 'ranking', 'rankByLikeDegree', '', '4-8'],
  ['user', 'classSiteDetail', 'allHot', '', '9-7'],
  ['user', 'classSiteDetail', 'classStar', '', '9-9'],
  ['user', 'classSiteDetail', 'rankByReadCount', '', '9-20'],
  ['plate', 'ranking', '', 'P', 'P'],
  ['plate', 'ranking', '', '', ''],
  ['school', undefined, undefined, undefined, ''],
  ['group', 'message', '', 'G', 'G'],
])('a %s opened from %s, %s, with the object %s has the code "%s"', (kind, source, subSource, objectId, code) => {
  expect(calcuStatFromParam(kind, {source, subSource, objectId})).toBe(code);
  expect(assignStatFromParam(kind, source, subSource, objectId)).toBe(code);
});

test.each([
  ['6-3', 'plateDetail', 'weeklyHot', undefined],
  ['6-3-F', 'plateDetail', 'weeklyHot', 'F'],
  ['8-6', 'schoolDetail', 'rankByLikeDegree', undefined],
  ['14-0-F', 'message', undefined, 'F'],
  ['2-3', 'mine', 'fav', undefined],
  ['2-4', 'mine', undefined, undefined],
  ['18-1', '18-1', undefined, undefined],
  ['5f1c', '5f1c', undefined, undefined],
])('the code %s means the source %s, the list %s and the object %s', (code, source, subSource, objectId) => {
  expect(parseFeedFromParam(code)).toEqual({source, subSource, objectId});
});

test('concatUrlParam adds a parameter to an address with and without a query', () => {
  expect(concatUrlParam('https://a.cn/b', 'c=1')).toBe('https://a.cn/b?c=1');
  expect(concatUrlParam('https://a.cn/b?d=2', 'c=1')).toBe('https://a.cn/b?d=2&c=1');
});
