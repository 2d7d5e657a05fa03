import {changeText, findMentions, insertMention, isInsideMention} from './mentionRules';

const ming = {id: '1', nickname: '小明'};
const dots = {id: '2', nickname: 'a.c'};
const both = [ming, dots];
const namesOf = ({activeUsers}: {activeUsers: readonly {nickname?: string}[]}) =>
  activeUsers.map(user => user.nickname);

test.each([
  ['a text without mentions stays the same', '你好', '你好 ', '你好 ', []],
  ['one space remains after a mention', '@小明 ', '@小明   ', '@小明 ', ['小明']],
  ['a line break after a mention remains', '@小明 ', '@小明  \n\n　好', '@小明 \n\n　好', ['小明']],
  ['spaces and line breaks after other names remain', '', 'a@b.cn\n@同学们\n\n  好', 'a@b.cn\n@同学们\n\n  好', []],
  ['of two mentions pasted at once the second is plain', '', '@小明 早，@小明 晚', '@小明 早，@小明 晚', ['小明']],
  ['a repeated mention is removed, wherever it is', '你好@小明 ', '@小明 你好@小明 ', '你好@小明 ', ['小明']],
  [
    'the same name elsewhere remains after an edit',
    '说：@小明同学你好@小明 啊',
    '说：@小明同学你好@小明 ',
    '说：@小明同学你好@小明 ',
    ['小明'],
  ],
  ['the same name elsewhere remains when the mention is deleted', '@小明同学@小明 ', '@小明同学@小明', '@小明同学', []],
  ['a mention is deleted as a whole', '你好@小明 吗', '你明 吗', '你吗', []],
  ['a character before a mention is not part of it', '@@小明 好', '@小明 好', '@小明 好', ['小明']],
  ['a second identical mention is removed', '@小明 ', '@小明 @小明 ', '@小明 ', ['小明']],
  ['deleting the space after a mention deletes the mention', '你好@小明 ', '你好@小明', '你好', []],
  ['deleting the space between two mentions deletes the first one', '@小明 @a.c ', '@小明@a.c ', '@a.c ', ['a.c']],
  ['a mention whose name is changed becomes plain text', '@小明 在吗', '@小大明 在吗', '@小大明 在吗', []],
  ['names are not used as patterns', '@a.c ', '@abc 好的', '@abc 好的', []],
  ['the text before the last @ is plain', '', 'x@y@小明 ', 'x@y@小明 ', ['小明']],
  ['e-mail addresses stay the same', 'a@b.cn，', 'a@b.cn', 'a@b.cn', []],
])('%s', (_, before, typed, content, names) => {
  const text = changeText(findMentions(before, both), typed);
  expect({content: text.content, names: namesOf(text)}).toEqual({content, names});
  expect(text.ranges.map(range => text.content.slice(...range))).toEqual(names.map(name => `@${name} `));
});

test('after a mention is deleted, typing it by hand gives plain text', () => {
  const gone = changeText(findMentions('@小明 ', [ming]), '');
  expect(namesOf(changeText(gone, '@小明 '))).toEqual([]);
  expect(namesOf(insertMention(gone, ming, 0))).toEqual(['小明']);
});

test('a chosen user is inserted at the cursor, and only once', () => {
  const text = insertMention(findMentions('你好吗'), ming, 2);
  expect(text.content).toBe('你好@小明 吗');
  expect(insertMention(text, {...ming}, 0)).toBe(text);
  expect([2, 3, 5, 6].map(at => isInsideMention(text, at))).toEqual([false, true, true, false]);
});

test.each([
  ['@小明 好', '@小明  好', 4],
  ['你好@小明 吗', '你好@明 吗', 2],
  ['你好@小明 吗', '你好@小明吗', 2],
  ['你好', '你们好', 2],
])('after the edit from "%s" to "%s" the cursor is at %s', (before, after, cursor) =>
  expect(changeText(findMentions(before, both), after).cursor).toBe(cursor),
);

const PARTS = ['啊', '小', '明', '@', ' ', '\n', '@小明', '@小明 ', 'a.c', '@a.c ', '，@b.cn\n'];

test('random typing, deleting and pasting changes nothing but mentions', () => {
  for (let seed = 1; seed <= 500; seed += 1) {
    let state = seed;
    const below = (limit: number) => {
      state = (state * 48271) % 2147483647;
      return state % limit;
    };
    let text = findMentions('', [] as typeof both);
    for (let step = 0; step < 15; step += 1) {
      const old = text;
      const {content, ranges} = old;
      const start = below(content.length + 1);
      if (below(4) === 0) {
        text = insertMention(old, both[below(2)], start);
        continue;
      }
      const end = below(2) ? start : Math.min(content.length, start + below(5));
      const added = end > start && below(2) ? '' : PARTS[below(PARTS.length)];
      const plain = content.slice(0, start) + added + content.slice(end);
      text = changeText(old, plain);
      // if two neighbouring letters are equal, either may be the deleted one
      const allowed = [plain, ...both.map(({nickname}) => withoutRepeated(plain, `@${nickname} `, start, added))];
      const gone = content.length - plain.length;
      for (let at = 0; gone > 0 && at + gone <= content.length; at += 1) {
        if (content.slice(0, at) + content.slice(at + gone) !== plain) continue;
        const broken = ranges.filter(range => range[0] < at + gone && range[1] > at);
        const from = Math.min(at, ...broken.map(range => range[0]));
        allowed.push(content.slice(0, from) + content.slice(Math.max(at + gone, ...broken.map(range => range[1]))));
      }
      const told = JSON.stringify({seed, step, content, start, end, added, becomes: text.content});
      expect([told, allowed.map(oneBlank).includes(oneBlank(text.content))]).toEqual([told, true]);
      expect(text.ranges.map(range => text.content.slice(...range))).toHaveLength(text.activeUsers.length);
      expect(text.pieces.map(piece => piece.text).join('')).toBe(text.content);
    }
  }
});

/** The expected text if an edit has added `mention` at `start` although the text already contained it. */
function withoutRepeated(text: string, mention: string, start: number, added: string) {
  const at = text.indexOf(mention, Math.max(start - mention.length + 1, 0));
  return added && at >= 0 && at <= start ? text.slice(0, at) + text.slice(at + mention.length) : text;
}

const oneBlank = (text: string) => text.replace(/(@小明|@a\.c) +/g, '$1 ');
