import {drawCover} from './covers';
import {drawTextLine, splitIntoLines} from './letters';
import {MOTIFS, motifOf} from './motifs';
import {type Drawing, pickByNumber} from './shapes';

interface Texts {
  title: string;
  date: string;
  saying: string;
  author: string;
}

/** Phones show the page about 320 points wide, with up to three pixels per point. That is 1.5 times `WIDTH`. */
const SCALE = 1.5;
const WIDTH = 640;
const MIDDLE = WIDTH / 2;
const [TITLE, TITLE_LINE] = [44, 60];
const PICTURE = 292;
const [LETTER, LINE] = [32, 58];
const [INK, QUIET, PALE] = ['#384548', '#8a9498', '#c6d3dc'];

/** Draws the first page of a daily issue. Longer texts make it higher. */
export function drawDailyPage({title, date, saying, author}: Texts, turn: number): Drawing {
  const motif = motifOf(title, saying) ?? pickByNumber(MOTIFS, turn);
  const heading = splitIntoLines(title, 12);
  const lines = splitIntoLines(saying, 13);
  const dateAt = heading.length * TITLE_LINE + 32;
  const pictureAt = dateAt + 42;
  const textAt = pictureAt + PICTURE + 106;
  const end = textAt + (lines.length - 1) * LINE;
  const mark = {size: 92, colour: PALE, isBold: true};
  const content = [
    ...heading.map((line, n) =>
      drawTextLine(line, MIDDLE, 46 + n * TITLE_LINE, {
        size: TITLE,
        colour: INK,
        anchor: 'middle',
        isBold: true,
        space: 2,
      }),
    ),
    drawTextLine(date, MIDDLE, dateAt, {size: 23, colour: QUIET, anchor: 'middle', space: 2}),
    `<clipPath id="frame"><rect y="${pictureAt}" width="${WIDTH}" height="${PICTURE}" rx="14"/></clipPath>`,
    `<g clip-path="url(#frame)"><svg y="${pictureAt}" width="${WIDTH}" height="${PICTURE}" viewBox="0 0 800 400" preserveAspectRatio="xMidYMid slice">${drawCover(motif, [turn, 0, 0]).content}</svg></g>`,
    drawTextLine('“', -44, textAt + 24, mark),
    ...lines.map((line, n) =>
      drawTextLine(line, MIDDLE, textAt + n * LINE, {size: LETTER, colour: INK, anchor: 'middle', space: 2}),
    ),
    drawTextLine('”', WIDTH + 44, end + 62, {...mark, anchor: 'end'}),
    drawTextLine(author, MIDDLE, end + 66, {size: 24, colour: QUIET, anchor: 'middle', space: 2}),
  ];
  return {
    width: WIDTH * SCALE,
    height: (end + 90) * SCALE,
    content: `<g transform="scale(${SCALE})">${content.join('')}</g>`,
  };
}
