import {readFileSync} from 'node:fs';
import {letterOutline} from './letters';

export interface Drawing {
  width: number;
  height: number;
  content: string;
}

/** One colour, or several that run from top to bottom. */
export type Fill = string | string[];

type Weight = 'regular' | 'bold' | 'fill' | 'duotone';

const iconFolder = new URL('../../node_modules/@phosphor-icons/core/assets/', import.meta.url);
const iconPaths = new Map<string, string>();

function pathsOf(name: string, weight: Weight): string {
  const file = weight === 'regular' ? `regular/${name}` : `${weight}/${name}-${weight}`;
  let paths = iconPaths.get(file);
  if (paths === undefined) {
    paths = readFileSync(new URL(`${file}.svg`, iconFolder), 'utf8').replace(/^<svg[^>]*>|<\/svg>$/g, '');
    iconPaths.set(file, paths);
  }
  return paths;
}

function paint(fill: Fill): {definition: string; value: string} {
  if (typeof fill === 'string') return {definition: '', value: fill};
  const id = `g${fill.join('').replace(/\W/g, '')}`;
  const stops = fill.map((colour, n) => `<stop offset="${n / (fill.length - 1)}" stop-color="${colour}"/>`).join('');
  return {
    definition: `<linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1">${stops}</linearGradient>`,
    value: `url(#${id})`,
  };
}

function filled(shape: string, fill: Fill): string {
  const {definition, value} = paint(fill);
  return `${definition}<${shape} fill="${value}"/>`;
}

export const drawing = (width: number, height: number, ...content: string[]): Drawing => ({
  width,
  height,
  content: content.join(''),
});

export const box = (x: number, y: number, width: number, height: number, radius: number, fill: Fill) =>
  filled(`rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}"`, fill);

export const dot = (x: number, y: number, radius: number, fill: Fill) =>
  filled(`circle cx="${x}" cy="${y}" r="${radius}"`, fill);

export const oval = (x: number, y: number, across: number, down: number, fill: Fill) =>
  filled(`ellipse cx="${x}" cy="${y}" rx="${across}" ry="${down}"`, fill);

export const shape = (path: string, fill: Fill) => filled(`path d="${path}"`, fill);

export const stroke = (path: string, colour: string, width: number, more = '') =>
  `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`;

export const withOpacity = (opacity: number, ...content: string[]) => `<g opacity="${opacity}">${content.join('')}</g>`;

export const rotated = (angle: number, x: number, y: number, ...content: string[]) =>
  `<g transform="rotate(${angle} ${x} ${y})">${content.join('')}</g>`;

/** An icon of the Phosphor set, centred on x, y. */
export function icon(name: string, weight: Weight, colour: string, x: number, y: number, size: number): string {
  const left = x - size / 2;
  const top = y - size / 2;
  return `<g transform="translate(${left} ${top}) scale(${size / 256})" fill="${colour}">${pathsOf(name, weight)}</g>`;
}

/** A cloud with a flat foot, its middle at x, y. */
export const cloud = (x: number, y: number, width: number, colour: string) =>
  `<path transform="translate(${x - width / 2} ${y - width * 0.3}) scale(${width / 100})" d="M18 60A18 18 0 0 1 16 24A26 26 0 0 1 62 14A22 22 0 0 1 80 60Z" fill="${colour}"/>`;

/** Chinese words, centred on x, y. */
export function words(text: string, colour: string, x: number, y: number, size: number, heavy = 0): string {
  const scale = size / 1000;
  const left = x - (text.length * size) / 2;
  const top = y - size / 2;
  const edge = heavy ? ` stroke="${colour}" stroke-width="${heavy}" stroke-linejoin="round"` : '';
  const letters = [...text].map(
    (letter, n) => `<path transform="translate(${n * 1000} 0)" d="${letterOutline(letter)}"/>`,
  );
  return `<g transform="translate(${left} ${top}) scale(${scale})" fill="${colour}"${edge}>${letters.join('')}</g>`;
}

const lone =
  (weight: Weight) =>
  (name: string, colour: string, size = 24): Drawing =>
    drawing(size, size, icon(name, weight, colour, size / 2, size / 2, size));

/**
 * Pictures of a single icon: with thin lines, with bold lines (for small sizes), filled (for the selected state) and
 * two-toned.
 */
export const thinIcon = lone('regular');
export const boldIcon = lone('bold');
export const filledIcon = lone('fill');
export const twoToneIcon = lone('duotone');

/** An arrow head that fills its picture, for rows and links with little room. */
export function arrow(way: 'up' | 'down' | 'left' | 'right', colour: string, size = 12): Drawing {
  return drawing(size, size, icon(`caret-${way}`, 'bold', colour, size / 2, size / 2, size * 1.35));
}

/** A solid icon on a round ground. */
export const iconOnDisc = (
  name: string,
  ground: Fill,
  size: number,
  colour = '#ffffff',
  weight: Weight = 'fill',
): Drawing =>
  drawing(
    size,
    size,
    dot(size / 2, size / 2, size / 2, ground),
    icon(name, weight, colour, size / 2, size / 2, size * 0.58),
  );

/** Text on a pill, with an optional icon in front. */
export function pill(
  text: string,
  look: {
    width?: number;
    height: number;
    ground: Fill;
    colour?: string;
    icon?: string;
    radius?: number;
  },
): Drawing {
  const {height, ground, colour = '#ffffff'} = look;
  const usual = Math.round(height * (height > 22 ? 0.46 : 0.6));
  // a long text gets smaller letters, so that some space remains at both ends
  const widest = look.width ? Math.floor((look.width - height / 2) / (text.length + (look.icon ? 1.25 : 0))) : usual;
  const size = Math.min(usual, widest);
  const mark = look.icon ? size * 1.25 : 0;
  const width = look.width ?? Math.round(text.length * size + mark + height * 0.8);
  const radius = look.radius ?? height / 2;
  const left = (width - mark - text.length * size) / 2;
  return drawing(
    width,
    height,
    box(0, 0, width, height, radius, ground),
    look.icon ? icon(look.icon, 'bold', colour, left + size * 0.5, height / 2, size * 1.05) : '',
    words(text, colour, left + mark + (text.length * size) / 2, height / 2, size, 12),
  );
}

const wordMarkPath =
  'M0 0L32 100L65 24L98 100L130 0M234 0H166V100H234M166 50H224M268 0L350 100M350 0L268 100M384 100L431 0L478 100M402 66H460';

/** The name WEXA, about 4.8 times as wide as it is high. */
export const wordMark = (x: number, y: number, height: number, colour: string) =>
  `<g transform="translate(${x} ${y}) scale(${height / 100})">${stroke(wordMarkPath, colour, 17)}</g>`;

/** The logo: a nib on a blue sheet. */
export const logo = (x: number, y: number, size: number, ground: Fill = ['#5ca8f4', '#2B95FE'], colour = '#ffffff') =>
  box(x, y, size, size, size * 0.26, ground) + icon('pen-nib', 'fill', colour, x + size / 2, y + size / 2, size * 0.62);
