import {existsSync, readdirSync, readFileSync} from 'node:fs';
import {join} from 'node:path';
import * as ImageAssets from '@/app/img';
import {picture} from '@/app/img/picture';

const table = readFileSync(join(__dirname, 'index.ts'), 'utf8');
const files = new Map(
  [...table.matchAll(/export const (\w+) = picture\(require\('\.\/(.+)\.png'\)\);/g)].map(m => [m[1], m[2]]),
);

/** Width and height, as the PNG's own header gives them. */
function sizeOf(file: string): number[] {
  const data = readFileSync(join(__dirname, file));
  return [data.readUInt32BE(16), data.readUInt32BE(20)];
}

it('gives each picture one name', () => {
  expect(Object.keys(ImageAssets).sort()).toEqual([...files.keys()].sort());
  const drawn = readdirSync(__dirname).filter(file => /^(?!.*@3x).*\.png$/.test(file));
  expect([...files.values()].map(file => `${file}.png`).sort()).toEqual(drawn.sort());
});

it('has every picture in both sizes', () => {
  const wrong = [...files.values()].filter(file => {
    if (!existsSync(join(__dirname, `${file}.png`)) || !existsSync(join(__dirname, `${file}@3x.png`))) return true;
    const [width, height] = sizeOf(`${file}.png`);
    return sizeOf(`${file}@3x.png`).join() !== [width * 3, height * 3].join();
  });
  expect(wrong).toEqual([]);
});

it.each([
  ['IconwexaNor', 'wexa_nor'],
  ['IconwexastarBg', 'wexastar_bg'],
  ['IconwexalCertification', 'wexal_certification'],
  ['Vipwexa', 'vip_wexa'],
  ['Icon201ArrowMore', '201_arrow_more'],
  ['IdentityGuest', 'Identity_guest'],
  ['ColumnUp', 'columnUp'],
  ['Mine', 'mine_'],
  ['No1', 'no_1'],
  ['QQ', 'QQ'],
  ['Steo1Bg', 'steo_1_bg'],
  ['SamllSearch', 'samll_search'],
])('names %s after %s.png', (name, file) => {
  expect(files.get(name)).toBe(file);
});

it('takes the sharp picture in the browser and leaves a phone its choice', () => {
  const address = {uri: '/assets/app/img/back.0a1b.png', width: 11, height: 20};
  expect(picture(address)).toEqual({...address, uri: '/assets/app/img/back.0a1b@3x.png'});
  expect(picture(7)).toBe(7);
});
