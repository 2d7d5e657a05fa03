import {memberSortByRule, sortBy} from './SortUtils';

test('objects are sorted by a field in both directions; without the field their order stays', () => {
  const times: {end?: number}[] = [{end: 5}, {end: 9}, {end: 0}];
  expect([...times].sort(sortBy('end')).map(({end}) => end)).toEqual([0, 5, 9]);
  expect([...times].sort(sortBy('end', false)).map(({end}) => end)).toEqual([9, 5, 0]);
  expect(sortBy<{end?: number}>('end')({}, {end: 1})).toBe(0);
});

const member = (name: string, count: number, role = {}) => ({
  name,
  membInfo: role,
  detailInfo: {likeDegree: count, articleCount: -count, wordCount: count},
});
const few = member('few', 3);
const many = member('many', 10, {isAdmin: true});
const some = member('some', 7, {isOwner: true, isAdmin: true});

test.each([
  ['rule_default', [some, many, few]],
  ['rule_like', [many, some, few]],
  ['rule_article_descending', [few, some, many]],
  ['rule_article_ascending', [many, some, few]],
  ['rule_word_descending', [many, some, few]],
  ['rule_word_ascending', [few, some, many]],
  ['rule_comment', [few, many, some]],
])('memberSortByRule applies %s, and ignores an unknown rule', (rule, sorted) => {
  const members = [few, many, some];
  expect(memberSortByRule(members, rule)).toBe(members);
  expect(members).toEqual(sorted);
});
