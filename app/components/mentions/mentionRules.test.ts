import {changeText, insertMention, isInsideMention, lengthBehindEdit, mentionText} from './mentionRules';

const ming = {id: '1', nickname: '小明'};
const dots = {id: '2', nickname: 'a.c'};
const both = [ming, dots];
const namesOf = ({activeUsers}: {activeUsers: readonly {nickname?: string}[]}) =>
  activeUsers.map(user => user.nickname);

test.each([
  ['a text without mentions stays', '你好', '你好 ', '你好 ', []],
  ['one blank stays behind a mention', '@小明 ', '@小明   ', '@小明 ', ['小明']],
  ['a line break behind it too', '@小明 ', '@小明 \n好', '@小明 好', ['小明']],
  ['a second identical mention vanishes', '@小明 ', '@小明 @小明 ', '@小明 ', ['小明']],
  ['without its blank a mention goes', '你好@小明 ', '你好@小明', '你好', []],
  ['also between two others', '@小明 @a.c ', '@小明@a.c ', '@a.c ', ['a.c']],
  ['a changed name is plain text', '@小明 在吗', '@小大明 在吗', '@小大明 在吗', []],
  ['names are no patterns', '@a.c ', '@abc 好的', '@abc 好的', []],
  ['what stands before the last @ is plain', '', 'x@y@小明 ', 'x@y@小明 ', ['小明']],
  ['mail addresses that nobody chose stay', 'a@b.cn，', 'a@b.cn', 'a@b.cn', []],
])('%s', (_, before, typed, content, names) => {
  const text = changeText(mentionText(before, both), typed);
  expect({content: text.content, names: namesOf(text)}).toEqual({content, names});
  expect(text.ranges.map(range => text.content.slice(...range))).toEqual(names.map(name => `@${name} `));
});

test('a mention typed by hand counts only while its user is active', () => {
  const gone = changeText(mentionText('@小明 ', [ming]), '');
  expect(namesOf(changeText(gone, '@小明 '))).toEqual([]);
  expect(namesOf(insertMention(gone, ming, 0))).toEqual(['小明']);
});

test('somebody chosen stands where the cursor was, once', () => {
  const text = insertMention(mentionText('你好吗'), ming, 2);
  expect(text.content).toBe('你好@小明 吗');
  expect(insertMention(text, {...ming}, 0)).toBe(text);
  expect([2, 3, 5, 6].map(at => isInsideMention(text, at))).toEqual([false, true, true, false]);
});

test.each([
  ['@小明 好', '@小明  好', 1],
  ['a@小明 好', 'a@小明好', 1],
  ['啊啊啊', '啊啊', 0],
  ['', '好', 0],
])('behind the edit from "%s" to "%s"', (before, after, length) =>
  expect(lengthBehindEdit(before, after)).toBe(length),
);
