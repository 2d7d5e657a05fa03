import {cleanInput, codeNumber, collapseSpaces, type InputType, removeSpace} from './inputText';

test.each<[InputType | undefined, string, string]>([
  ['nickname', 'a b', 'ab'],
  ['nickname', 'a\nb', 'a\nb'],
  ['nickname', 'a\n b', 'ab'],
  ['phone', ' 138 0013\t8000 ', '13800138000'],
  ['phone', '\u202d+86 138 0013 8000\u202c', '13800138000'],
  ['password', 'se cret', 'secret'],
  ['inviteCode', 'ab-12_c 春', 'AB12_C'],
  ['class_number', '12a3', '123'],
  [undefined, ' as typed ', ' as typed '],
  ['input_money', '007', '7'],
  ['input_money', '.5', '5'],
  ['input_money', '.', ''],
  ['input_money', '..5', '.5'],
  ['input_money', '00', '0'],
  ['input_money', '0.5', '0.5'],
  ['input_money', '12.', '12.'],
  ['input_money', '1.2.3', '1.23'],
  ['input_money', '¥12.345', '12.34'],
  ['input_money', '0005.678', '5.67'],
  ['input_money', '999.999', '999.99'],
  ['input_money', '1000', '999.99'],
])('a field of type %s changes %j to %j', (type, typed, expected) => {
  expect(cleanInput(typed, type)).toBe(expected);
});

test('texts are cut between whole characters, and stored without spaces but with line breaks', () => {
  expect(codeNumber('春😀夏', 2)).toBe('春😀');
  for (const parse of [removeSpace, collapseSpaces]) {
    expect(parse(' 春 眠\u3000不觉晓\n处处 ')).toBe('春眠不觉晓\n处处');
  }
  expect(collapseSpaces(' 带 Unit 3  (a b) 的 书 \n Good luck! ')).toBe('带Unit 3 (a b)的书\nGood luck!');
});
