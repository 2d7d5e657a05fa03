import {createHash} from 'node:crypto';
import {Resvg} from '@resvg/resvg-js';
import type {Database} from './database';
import {drawBanner, drawCover} from './drawings/covers';
import {drawEmblem} from './drawings/emblems';
import {FONT} from './drawings/letters';
import {buildingMotifFor, MOTIFS, type Motif, motifOf} from './drawings/motifs';
import {drawPortrait} from './drawings/portraits';
import {type Drawing, pickByNumber} from './drawings/shapes';
import {ORIGIN_PLACEHOLDER} from './rest/addresses';
import {NonJsonResponse, type Routes} from './rest/routes';
import {requireIssue, titlePageOfIssue} from './writing/dailies';

type Kind = 'girl' | 'boy' | 'medal' | 'banner' | 'cover' | Motif;

/** The URL of a generated picture, always the same for a name. */
export const pictureUrl = (kind: Kind, name: string) =>
  `${ORIGIN_PLACEHOLDER}/pictures/${kind}/${encodeURIComponent(name)}.png`;

/** Returns the URL of a cover whose subject is chosen by the words of the name, the tags and the text. */
export const coverUrlFor = (name: string, text = '', tags: string[] = []) =>
  pictureUrl(buildingMotifFor(name) ?? motifOf([name, ...tags].join(' '), text) ?? 'cover', name);

const rendered = new Map<string, Uint8Array>();

export const pictureRoutes: Routes = {
  'GET /pictures/:kind/:file'({params: {kind, file}, query, db}) {
    const drawing = draw(db, kind, file);
    const sizeParam = Object.keys(query)[0]?.match(SIZE_PARAM)?.[0] ?? '';
    const key = sizeParam + drawing.content;
    const known = rendered.get(key) ?? render(drawing, sizeParam);
    rendered.set(key, known);
    return new NonJsonResponse('image/png', known);
  },
};

function draw(db: Database, kind: string, file: string): Drawing {
  const numbers = numbersOf(file);
  const name = file.replace(/\.png$/, '');
  if (kind === 'girl' || kind === 'boy') return drawPortrait(numbers, kind === 'girl');
  if (kind === 'medal') return drawEmblem(name);
  if (kind === 'banner') return drawBanner(name, numbers);
  if (kind === 'daily') return titlePageOfIssue(db, requireIssue(db, name));
  return drawCover(MOTIFS.find(known => known === kind) ?? motifOf(name) ?? pickByNumber(MOTIFS, numbers[2]), numbers);
}

/**
 * The size in a picture's URL, in the notation of the service's file storage. With "!" the picture fills the size and
 * is cropped.
 */
const SIZE_PARAM = /^imageMogr2\/thumbnail\/(!?)(\d+)x(\d+)/;
const MAX_SIDE = 2000;

const font = {loadSystemFonts: false, fontFiles: [FONT.file], defaultFontFamily: FONT.family};

function render({width, height, content}: Drawing, sizeParam: string): Uint8Array {
  const [, fills, ...numbers] = sizeParam.match(SIZE_PARAM) ?? [];
  const [targetWidth = width, targetHeight = height] = numbers.map(number =>
    Math.min(Math.max(Number(number), 1), MAX_SIDE),
  );
  const scale = Math[fills ? 'max' : 'min'](targetWidth / width, targetHeight / height);
  const [scaledWidth, scaledHeight] = [width, height].map(length => Math.max(Math.round(length * scale), 1));
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${scaledWidth}" height="${scaledHeight}" viewBox="0 0 ${width} ${height}">${content}</svg>`;
  // crop after rendering, because the renderer crashes on shapes far outside the picture
  const left = Math.floor((scaledWidth - targetWidth) / 2);
  const top = Math.floor((scaledHeight - targetHeight) / 2);
  const crop = fills ? {left, top, right: left + targetWidth, bottom: top + targetHeight} : undefined;
  return new Resvg(svg, {font, crop}).render().asPng();
}

/** Numbers from 0 to 255, always the same for a name. */
const numbersOf = (name: string) => [...createHash('sha256').update(name).digest()];
