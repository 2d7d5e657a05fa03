import {Resvg} from '@resvg/resvg-js';
import {createBackend} from '../backend';
import {coverUrlFor} from '../pictures';
import {ORIGIN_PLACEHOLDER} from '../rest/addresses';
import {dailyIssue} from '../writing/dailies';
import {libraryCategories} from '../writing/library';
import {FONT, splitIntoLines} from './letters';
import {motifOf} from './motifs';

const backend = createBackend({quiet: true});
const {db} = backend;

it.each([
  ['修月亮的人', '', 'night'],
  ['最后一班地铁 开往海底', '车窗外，车厢里，一路都是车', 'sea'],
  ['一把钥匙', '星期一的第三个月，灯亮了', 'lamp'],
  ['致香樟 书信', '海，海，海', 'letter'],
  ['一天', '我们坐在路边等车，后来下了雨。', 'street'],
  ['一天', '', undefined],
])('the title "%s" with the text "%s" has the motif %s', (name, text, motif) => {
  expect(motifOf(name, text)).toBe(motif);
});

it('the categories of the library have different covers, and so have the classes of a year', () => {
  const kindOf = (address: string) => address.split('/').at(-2);
  const tiles = libraryCategories(db).map(({coverImage}) => kindOf(coverImage));
  expect(new Set(tiles).size).toBe(tiles.length);
  const classes = [1, 2, 3, 4, 5, 6].map(number => kindOf(coverUrlFor(`初中${number}班`)));
  expect(new Set(classes).size).toBe(6);
});

it.each([
  ['短句。', ['短句。']],
  ['一杆老秤，称过豆角，也称过想念。', ['一杆老秤，称过豆角，', '也称过想念。']],
  ['菜市场里有比课本更新鲜的形容词。', ['菜市场里有比课本', '更新鲜的形容词。']],
  ['', []],
])('the text "%s" is split into the lines %j', (text, lines) => {
  expect(splitIntoLines(text, 13)).toEqual(lines);
});

it('the font has every character in the pictures of the sample data', () => {
  const shown = [
    ...db
      .find('DailyReport')
      .flatMap(({title, description, creator}) => [title, description, db.getOrThrow('_User', creator).nickname]),
    ...[...db.find('Banner').map(({cover}) => cover), ...db.find('Group').map(({bannerImg}) => bannerImg ?? '')]
      .filter(address => address.includes('/banner/'))
      .map(address => decodeURIComponent(address.split('/').at(-1)!)),
  ];
  const letters = ['\ue000', ...new Set(shown.join('').replace(/\s/g, ''))];
  const texts = letters.map(letter => `<text y="80" font-size="80">${letter}</text>`).join('');
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="80" height="80">${texts}</svg>`;
  const font = {loadSystemFonts: false, fontFiles: [FONT.file], defaultFontFamily: FONT.family};
  const [missing, ...outlines] = [...new Resvg(svg, {font}).toString().matchAll(/ d="([^"]+)"/g)].map(
    ([, path]) => path,
  );
  expect(outlines).toHaveLength(letters.length - 1);
  expect(letters.slice(1).filter((_, place) => outlines[place] === missing)).toEqual([]);
});

/** The width and height of the picture at this path. */
async function sizeOf(path: string): Promise<number[]> {
  const answer = await backend.request({method: 'GET', path, origin: ORIGIN_PLACEHOLDER, isLocal: true});
  const png = Buffer.from(answer.body as Uint8Array);
  return [png.readUInt32BE(16), png.readUInt32BE(20)];
}

it.each([
  ['', [800, 400]],
  ['?imageMogr2/thumbnail/!750x750r/gravity/Center/crop/750x750/interlace/1', [750, 750]],
  ['?imageMogr2/thumbnail/200x200/interlace/1', [200, 100]],
  ['?imageMogr2/thumbnail/!99999x0r/', [2000, 1]],
  ['?something', [800, 400]],
])('a cover that is requested with the query "%s" has the size %j', async (query, size) => {
  expect(await sizeOf(`/pictures/sea/a.png${query}`)).toEqual(size);
});

it('a daily issue contains the size of its first page, which grows with the text', async () => {
  const [one, other] = ['短句。', '菜市场里有比课本更新鲜的形容词，'.repeat(4)].map(description => {
    const issue = db.update('DailyReport', db.find('DailyReport')[0].objectId, {description});
    const {url = '', width, height = 0} = dailyIssue({db}, issue).imageInfo;
    return {url, width, height};
  });
  expect(await sizeOf(other.url.replace(ORIGIN_PLACEHOLDER, ''))).toEqual([other.width, other.height]);
  expect(other.height).toBeGreaterThan(one.height);
});
