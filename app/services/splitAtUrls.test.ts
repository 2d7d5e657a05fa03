import {splitAtUrls} from './splitAtUrls';

test('only addresses at the beginning of a text are links, however many follow', () => {
  const text = `看 https://a.cn/b。${'https://c.cn '.repeat(16_000)}`;
  const parts = splitAtUrls(text);
  expect(parts.slice(0, 3)).toEqual([{text: '看 '}, {text: 'https://a.cn/b', isAddress: true}, {text: '。'}]);
  expect(parts.length).toBeLessThan(1000);
  expect(parts.map(part => part.text).join('')).toBe(text);
});
