import letters from '@/scripts/pictures/letters.json';
import {motifOf} from './covers';
import {BANNERS} from './situations/banners';

it.each([
  ['修月亮的人', '', 'night'],
  ['最后一班地铁 开往海底', '', 'sea'],
  ['致香樟 书信', '海，海，海', 'letter'],
  ['一天', '我们坐在路边等车，后来下了雨。', 'street'],
  ['一天', '', undefined],
])('knows what %s is about', (name, text, motif) => {
  expect(motifOf(name, text)).toBe(motif);
});

it('has every letter of the banners drawn beforehand', () => {
  expect([...BANNERS.join('')].filter(letter => letter !== ' ' && !(letter in letters))).toEqual([]);
});
