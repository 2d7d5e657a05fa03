import {join} from 'node:path';
import {escaped} from '../escaped';

/** Its letters are those of simplified Chinese, so that no machine needs a Chinese font of its own. */
export const FONT = {file: join(__dirname, 'font/serif.otf'), family: 'Noto Serif CJK SC'};

interface Look {
  size: number;
  colour: string;
  /** Where its x stands. */
  anchor?: 'start' | 'middle' | 'end';
  isBold?: boolean;
  /** Between the letters. */
  space?: number;
}

/** One line, its foot at y. */
export function written(text: string, x: number, y: number, look: Look): string {
  const {size, colour, anchor = 'start', isBold, space = 0} = look;
  // thin strokes would fade on small screens
  const edge = `stroke="${colour}" stroke-width="${size * (isBold ? 0.035 : 0.018)}" stroke-linejoin="round"`;
  return `<text x="${x}" y="${y}" font-size="${size}" letter-spacing="${space}" text-anchor="${anchor}" fill="${colour}" ${edge}>${escaped(text)}</text>`;
}

const END = /(?<=[，。；：！？…])(?![，。；：！？…”’）])/;

/** Lines of at most so many letters and a sign, which end where the text takes a breath, if they can. */
export function linesOf(text: string, most: number): string[] {
  const lines = [''];
  for (const piece of text.trim().split(END)) {
    const last = lines.length - 1;
    if (lengthOf(lines[last] + piece) <= most + 1) lines[last] += piece;
    else lines.push(...alike(piece, most));
  }
  return lines.map(line => line.trim()).filter(Boolean);
}

const lengthOf = (text: string) => [...text].length;

/** Lines about as long as each other; none begins with a sign. */
function alike(text: string, most: number): string[] {
  const lines = Math.ceil((lengthOf(text) - 1) / most);
  const length = Math.ceil(lengthOf(text) / lines);
  return text.match(new RegExp(`.{1,${length}}[，。；：！？…”’）]*`, 'gsu')) ?? [];
}
