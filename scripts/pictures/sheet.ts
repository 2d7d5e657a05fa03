import {mkdirSync, writeFileSync} from 'node:fs';
import {join} from 'node:path';
import {Resvg} from '@resvg/resvg-js';
import type {Drawing} from './shapes';

const COLUMNS = 12;
const PER_SHEET = 96;

/** Draws overviews of pictures with their names, on a grey that shows both white and dark ones. */
export function drawSheets(groups: Record<string, Record<string, Drawing>>, folder: string) {
  mkdirSync(folder, {recursive: true});
  for (const [group, pictures] of Object.entries(groups)) {
    const small = Object.entries(pictures).filter(([, picture]) => picture.width <= 90 && picture.height <= 90);
    const large = Object.entries(pictures).filter(([, picture]) => picture.width > 90 || picture.height > 90);
    for (let n = 0; n < small.length; n += PER_SHEET) {
      drawSheet(join(folder, `${group}-${n / PER_SHEET + 1}.png`), small.slice(n, n + PER_SHEET), 104, COLUMNS);
    }
    for (let n = 0; n < large.length; n += 30) {
      drawSheet(join(folder, `${group}-large-${n / 30 + 1}.png`), large.slice(n, n + 30), 240, 6);
    }
  }
}

function drawSheet(file: string, pictures: [string, Drawing][], cell: number, columns: number) {
  const rows = Math.ceil(pictures.length / columns);
  const cells = pictures.map(([name, {width, height, content}], n) => {
    const scale = Math.min((cell - 12) / width, (cell - 24) / height, 2);
    const left = (n % columns) * cell;
    const top = Math.floor(n / columns) * cell;
    const x = (cell - width * scale) / 2;
    const y = (cell - 14 - height * scale) / 2;
    return `<g transform="translate(${left} ${top})">
      <rect x="1" y="1" width="${cell - 2}" height="${cell - 2}" fill="#c9d0d6"/>
      <rect x="1" y="1" width="${cell / 2}" height="${cell - 16}" fill="#bcc4cb"/>
      <svg x="${x}" y="${y}" width="${width * scale}" height="${height * scale}" viewBox="0 0 ${width} ${height}">${content}</svg>
      <text x="${cell / 2}" y="${cell - 5}" font-size="${Math.min(cell > 200 ? 11 : 9, (cell * 1.5) / (name.length + 8))}" text-anchor="middle" font-family="DejaVu Sans">${name} ${width}x${height}</text></g>`;
  });
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${columns * cell}" height="${rows * cell}">${cells.join('')}</svg>`;
  writeFileSync(file, new Resvg(svg, {font: {loadSystemFonts: true}, background: '#ffffff'}).render().asPng());
}
