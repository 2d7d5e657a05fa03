import {join} from 'node:path';
import {escapeHtml} from '../escapeHtml';

/** A font with the simplified Chinese characters, because not every machine has one. */
export const FONT = {file: join(__dirname, 'font/serif.otf'), family: 'Noto Serif CJK SC'};

interface TextStyle {
  size: number;
  colour: string;
  /** Which part of the line is at `x`. */
  anchor?: 'start' | 'middle' | 'end';
  isBold?: boolean;
  /** The space between letters. */
  space?: number;
}

/** Draws one line of text, with its baseline at `y`. */
export function drawTextLine(text: string, x: number, y: number, style: TextStyle): string {
  const {size, colour, anchor = 'start', isBold, space = 0} = style;
  // thin strokes would fade on small screens
  const edge = `stroke="${colour}" stroke-width="${size * (isBold ? 0.035 : 0.018)}" stroke-linejoin="round"`;
  return `<text x="${x}" y="${y}" font-size="${size}" letter-spacing="${space}" text-anchor="${anchor}" fill="${colour}" ${edge}>${escapeHtml(text)}</text>`;
}

const LINE_END = /(?<=[，。；：！？…])(?![，。；：！？…”’）])/;

/** Splits a text into lines of about `most` characters. Lines end at punctuation where possible. */
export function splitIntoLines(text: string, most: number): string[] {
  const lines = [''];
  for (const piece of text.trim().split(LINE_END)) {
    const last = lines.length - 1;
    if (lengthOf(lines[last] + piece) <= most + 1) lines[last] += piece;
    else lines.push(...splitEvenly(piece, most));
  }
  return lines.map(line => line.trim()).filter(Boolean);
}

const lengthOf = (text: string) => [...text].length;

/** Splits a text into lines of similar length, none of which begins with punctuation. */
function splitEvenly(text: string, most: number): string[] {
  const lines = Math.ceil((lengthOf(text) - 1) / most);
  const length = Math.ceil(lengthOf(text) / lines);
  return text.match(new RegExp(`.{1,${length}}[，。；：！？…”’）]*`, 'gsu')) ?? [];
}
