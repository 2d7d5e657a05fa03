import {
  checkBlankSpace,
  constructData,
  generateUUID,
  getNumFromString,
  smallImage,
  thumbnailImageUrl,
  thumbnailImageWithoutHeight,
  trimString,
  truncate,
  urlRegExp,
} from './CommonUtils';

const blue = (text: string) => ({text, isBlue: true});

test.each([
  ['ab', 'xAbyab', [{text: 'x'}, blue('Ab'), {text: 'y'}, blue('ab')]],
  ['a', 'abc', [{text: ''}, blue('a'), {text: 'bc'}]],
  ['(', 'f(x)', [{text: 'f'}, blue('('), {text: 'x)'}]],
  ['.*', 'abc', [{text: 'abc'}]],
  ['', 'abc', [{text: 'abc'}]],
  ['', '', [{text: ''}]],
  ['a', undefined, [{text: ''}]],
])('constructData finds %j in %j', (key, text, parts) => {
  expect(constructData(key, text)).toEqual(parts);
});

test('thumbnails are twice the size given', () => {
  const url = 'https://a.cn/b.png';
  const cropped = `${url}?imageMogr2/thumbnail/!240x240r/gravity/Center/crop/240x240/interlace/1`;
  expect(smallImage(url)).toBe(cropped);
  expect(thumbnailImageUrl(url, 120, 120)).toBe(cropped);
  expect(thumbnailImageUrl(url, 412 / 3, 50, false)).toBe(`${url}?imageMogr2/thumbnail/275x100/interlace/1`);
  expect([smallImage(''), smallImage(url, 0, 50), smallImage(url, 50, -1), thumbnailImageUrl(url)]).toEqual([
    '',
    '',
    '',
    '',
  ]);
  expect(thumbnailImageWithoutHeight(url, 99.6)).toBe(`${url}?imageView/0/h/100/q/100/format/jpeg`);
  expect(thumbnailImageWithoutHeight(url, 0)).toBeUndefined();
});

test('urlRegExp finds addresses without the sentence around them', () => {
  const text = '看 http://a.cn/b?c=1, HTTPS://D.cn/e.\n(https://f.cn/#g)。ftp://h.cn';
  expect(text.match(urlRegExp())).toEqual(['http://a.cn/b?c=1', 'HTTPS://D.cn/e', 'https://f.cn/#g']);
});

test('texts are cut without splitting an emoji, and only spaces and line feeds count as blank', () => {
  expect(['abcdef', 'abc', '', undefined].map(text => trimString(text, 3))).toEqual(['abc...', 'abc', '', '']);
  expect(trimString('你好😀呀', 3)).toBe('你好😀...');
  expect([2, 3, 4].map(length => truncate('你好😀呀', length))).toEqual(['你好', '你好', '你好😀']);
  expect([' \n ', '', undefined, '\t', ' a'].map(checkBlankSpace)).toEqual([true, true, true, false, false]);
  expect([getNumFromString('第12期3'), getNumFromString('无')]).toEqual([123, Number.NaN]);
});

test('generateUUID gives a new version 4 id each time', () => {
  const ids = Array.from({length: 50}, generateUUID);
  for (const id of ids) expect(id).toMatch(/^[0-9a-f]{12}4[0-9a-f]{3}[89ab][0-9a-f]{15}$/);
  expect(new Set(ids).size).toBe(50);
});
