import {mkdirSync, readdirSync, rmSync, writeFileSync} from 'node:fs';
import {join} from 'node:path';
import {fileURLToPath} from 'node:url';
import {Resvg} from '@resvg/resvg-js';
import {backgrounds} from './backgrounds';
import {controls} from './controls';
import {editing} from './editing';
import {firstRun} from './firstRun';
import {illustrations} from './illustrations';
import {appIcons} from './launch';
import {messages} from './messages';
import {exportNameFor} from './names';
import {indexHtml} from './page';
import {people} from './people';
import {groupAndRankingIcons} from './places';
import {encodePng} from './png';
import type {Drawing} from './shapes';
import {drawSheets} from './sheet';

const root = fileURLToPath(new URL('../../', import.meta.url));
const folder = join(root, 'app/img');
const groups: Record<string, Record<string, Drawing>> = {
  controls,
  editing,
  backgrounds,
  illustrations,
  people,
  places: groupAndRankingIcons,
};

function render({width, height, content}: Drawing, scale: number): Buffer {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${content}</svg>`;
  const image = new Resvg(svg, {font: {loadSystemFonts: false}, fitTo: {mode: 'zoom', value: scale}}).render();
  return encodePng(undoPremultiplying(image.pixels), image.width, image.height);
}

/** Undoes the premultiplied alpha of the renderer, which PNG files don't use. */
function undoPremultiplying(pixels: Buffer): Buffer {
  for (let n = 0; n < pixels.length; n += 4) {
    const alpha = pixels[n + 3];
    if (alpha === 0 || alpha === 255) continue;
    for (let part = n; part < n + 3; part++) pixels[part] = Math.min(255, Math.round((pixels[part] * 255) / alpha));
  }
  return pixels;
}

/** Writes a picture in its normal size and three times as large (`@3x`). Returns both file names. */
function write(place: string, file: string, picture: Drawing): string[] {
  writeFileSync(join(place, `${file}.png`), render(picture, 1));
  writeFileSync(join(place, `${file}@3x.png`), render(picture, 3));
  return [`${file}.png`, `${file}@3x.png`];
}

/** Writes pictures into the folder of the only scenes that show them. */
function drawBeside(scenes: string, drawings: Record<string, Drawing>) {
  const place = join(root, 'app/scenes', scenes, 'img');
  mkdirSync(place, {recursive: true});
  for (const [file, picture] of Object.entries(drawings)) write(place, file, picture);
}

function drawAll() {
  const pictures = Object.values(groups).flatMap(group => Object.entries(group));
  const files = new Set<string>();
  for (const [file, picture] of pictures) {
    for (const name of write(folder, file, picture)) {
      if (files.has(name)) throw new Error(`Two pictures are called ${name}`);
      files.add(name);
    }
  }
  for (const name of readdirSync(folder)) {
    if (name.endsWith('.png') && !files.has(name)) rmSync(join(folder, name));
  }
  const table = pictures
    .map(([file]) => [exportNameFor(file), file])
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([name, file]) => `export const ${name} = picture(require('./${file}.png'));`);
  const head = "// Written by `npm run pictures`.\nimport {picture} from './picture';\n";
  writeFileSync(join(folder, 'index.ts'), `${head}\n${table.join('\n')}\n`);
  console.log(`${pictures.length} pictures written into app/img`);
}

/** Writes the app's icons, and the HTML page of the browser client with its splash screen. */
function drawLauncher() {
  mkdirSync(join(folder, 'launcher'), {recursive: true});
  for (const [name, [picture, scale]] of Object.entries(appIcons)) {
    writeFileSync(join(folder, 'launcher', `${name}.png`), render(picture, scale));
  }
  mkdirSync(join(root, 'public'), {recursive: true});
  writeFileSync(join(root, 'public/index.html'), indexHtml);
}

// `npm run pictures -- --sheet FOLDER` only draws overviews of all pictures into FOLDER, and leaves the app unchanged.
const sheetAt = process.argv.indexOf('--sheet');
if (sheetAt > 0) drawSheets({...groups, firstRun, messages}, process.argv[sheetAt + 1] ?? '.');
else {
  drawAll();
  drawBeside('Guide', firstRun);
  drawBeside('Message', messages);
  drawLauncher();
}
