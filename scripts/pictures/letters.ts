import {existsSync, readFileSync, writeFileSync} from 'node:fs';
import {fileURLToPath} from 'node:url';
import {Resvg} from '@resvg/resvg-js';

// The outlines of Chinese letters, on a square of 1000 units. They are taken from WenQuanYi Micro Hei (Apache License
// 2.0), so that the pictures come out the same on machines without a Chinese font.
const file = fileURLToPath(new URL('letters.json', import.meta.url));
const outlines: Record<string, string> = existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {};

/**
 * Returns a letter's outline as an SVG path. If `letters.json` lacks the letter, the outline is read from the installed
 * font and added to the file.
 */
export function letterOutline(letter: string): string {
  outlines[letter] ??= takeFromFont(letter);
  return outlines[letter];
}

function takeFromFont(letter: string): string {
  const text = `<text x="0" y="880" font-size="1000" font-family="WenQuanYi Micro Hei">${letter}</text>`;
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="1000" height="1000">${text}</svg>`;
  const path = /<path[^>]* d="([^"]+)"/.exec(new Resvg(svg, {font: {loadSystemFonts: true}}).toString())?.[1];
  if (!path) throw new Error(`No installed font has the letter ${letter}; install WenQuanYi Micro Hei`);
  const short = path.replace(/-?\d+\.\d+/g, number => String(Math.round(Number(number)))).replace(/ ?([A-Z]) ?/g, '$1');
  writeFileSync(file, `${JSON.stringify({...outlines, [letter]: short}, null, 2)}\n`);
  return short;
}
