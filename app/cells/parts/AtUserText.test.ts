import {splitAtMentions} from './AtUserText';

jest.mock('@/app/router', () => ({open: jest.fn()}));

const lime = {id: 'u1', nickname: '青柠'};
const link = {text: '@青柠 ', user: lime};

test.each([
  ['谢谢 @青柠 和@书虫 。', ['谢谢 ', link, '和@书虫 。']],
  ['谢谢@青柠', ['谢谢@青柠']],
  ['@青柠，你好 ', ['@青柠，你好 ']],
  ['@青柠 \n\n　第二行', [link, '\n\n　第二行']],
  ['a@b.cn\n@同学们  \n你好', ['a@b.cn\n@同学们\n你好']],
  ['@青柠\u3000　你', [link, '你']],
  ['@书虫@青柠 ', ['@书虫', link]],
  ['', []],
])('the mentions in %j are found', (content, expected) => {
  const shown = splitAtMentions(content, [{id: 'u0', nickname: '青柠'}, lime]);
  expect(shown.map(({text, user}) => (user ? {text, user} : text))).toEqual(expected);
});

test('a long text of "@" signs is parsed in linear time', () => {
  const begin = Date.now();
  splitAtMentions('@'.repeat(300_000), [lime]);
  expect(Date.now() - begin).toBeLessThan(5000);
});
