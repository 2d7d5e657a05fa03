import {createHash} from 'node:crypto';
import {Resvg} from '@resvg/resvg-js';
import {banner, cover, MOTIFS, type Motif, motifOf} from './covers';
import {HERE} from './rest/addresses';
import {Content, type Routes} from './rest/routes';

type Kind = 'girl' | 'boy' | 'medal' | 'banner' | 'cover' | Motif;

/** The address of a drawn picture, always the same one for a name. */
export const picture = (kind: Kind, name: string) => `${HERE}/pictures/${kind}/${encodeURIComponent(name)}.png`;

/** A cover that shows what a text is about. */
export const coverFor = (name: string, text = '', tags: string[] = []) =>
  picture(motifOf([name, ...tags].join(' '), text) ?? 'cover', name);

const drawn = new Map<string, Uint8Array>();

export const pictureRoutes: Routes = {
  'GET /pictures/:kind/:name'({params: {kind, name}}) {
    const key = `${kind}/${name}`;
    const known = drawn.get(key) ?? render(draw(kind, name));
    drawn.set(key, known);
    return new Content('image/png', known);
  },
};

function draw(kind: string, name: string): string {
  const numbers = numbersOf(name);
  if (kind === 'girl' || kind === 'boy') return head(numbers, kind === 'girl');
  if (kind === 'medal') return medal(numbers);
  if (kind === 'banner') return banner(name, numbers);
  const motif = MOTIFS.find(known => known === kind) ?? motifOf(name) ?? oneOf(MOTIFS, numbers[2]);
  return cover(motif, numbers);
}

const render = (svg: string) => new Resvg(svg, {font: {loadSystemFonts: false}}).render().asPng();

/** Numbers from 0 to 255 that a name always gives. */
const numbersOf = (name: string) => [...createHash('sha256').update(name).digest()];

const SKIES = [
  ['#8fd3f4', '#e0f3ff'],
  ['#fbc2a4', '#fff1e0'],
  ['#a8c0ff', '#eef1ff'],
  ['#9be0c8', '#effbf5'],
  ['#f6b8c8', '#fff0f4'],
  ['#c7b8ea', '#f5f0ff'],
];
const HILLS = ['#3f7cac', '#4f9d8f', '#6a6fb3', '#c27c5f', '#7a9e5e'];
const HAIR = ['#2b2b38', '#4a3428', '#6b4a35', '#22303f'];
const SKIN = ['#f7d9c4', '#f1c9ab', '#ffe3cf'];

const oneOf = <T>(list: T[], number: number) => list[number % list.length];

const gradient = ([top, bottom]: string[]) =>
  `<defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient></defs>`;

function medal([sky, ribbon]: number[]) {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="200" height="200">${gradient(oneOf(SKIES, sky))}
    <path fill="${oneOf(HILLS, ribbon)}" d="M62 108l-22 78 34-12 20 24 14-80zM138 108l22 78-34-12-20 24-14-80z"/>
    <circle cx="100" cy="82" r="70" fill="#e0a93b"/><circle cx="100" cy="82" r="58" fill="url(#sky)"/>
    <path fill="#e0a93b" d="M100 44l11 24 26 3-19 18 5 26-23-13-23 13 5-26-19-18 26-3z"/></svg>`;
}

function head([sky, hair, skin, shirt]: number[], longHair: boolean) {
  const locks = longHair ? '<path d="M54 92v62q0 10 14 10h64q14 0 14-10V92z"/>' : '';
  return `<svg xmlns="http://www.w3.org/2000/svg" width="200" height="200">${gradient(oneOf(SKIES, sky))}
    <path fill="url(#sky)" d="M0 0h200v200H0z"/>
    <g fill="${oneOf(HAIR, hair)}">${locks}<circle cx="100" cy="84" r="48"/></g>
    <path fill="${oneOf(HILLS, shirt)}" d="M30 200q4-52 70-52t70 52z"/>
    <path fill="${oneOf(SKIN, skin)}" d="M88 124h24v30q-12 10-24 0z"/>
    <ellipse cx="100" cy="98" rx="35" ry="38" fill="${oneOf(SKIN, skin)}"/>
    <path fill="${oneOf(HAIR, hair)}" d="M62 92q6-36 38-36t38 36q-24-2-38-18-12 16-38 18z"/>
    <g fill="#2b2b38"><circle cx="87" cy="100" r="3.5"/><circle cx="113" cy="100" r="3.5"/></g>
    <path d="M90 115q10 8 20 0" fill="none" stroke="#b5654a" stroke-width="3" stroke-linecap="round"/></svg>`;
}
