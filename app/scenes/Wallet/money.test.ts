import {formatYuan, recordPagingOptions} from './money';

const rows = (text: string) => [...text].map(name => ({name}));

test.each([
  ['abc', 'def', 'abcdef'],
  ['abc', 'cde', 'abcde'],
  ['abc', 'bcd', 'abcd'],
  ['aba', 'ac', 'abac'],
  ['abc', 'abc', 'abc'],
  ['', 'ab', 'ab'],
  ['ab', '', 'ab'],
])('the rows %s and the next page %s become %s, without duplicates after a new payment', (held, page, joined) => {
  expect(recordPagingOptions.join(rows(held), rows(page))).toEqual(rows(joined));
});

test('cents are written as yuan', () => {
  expect([12345, -300, 0, undefined].map(formatYuan)).toEqual(['123.45', '-3.00', '0.00', '–']);
});
