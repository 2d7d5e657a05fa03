import {type Drawing, gradient, pickByNumber} from './shapes';

const SKIES = [
  ['#8fd3f4', '#e0f3ff'],
  ['#fbc2a4', '#fff1e0'],
  ['#a8c0ff', '#eef1ff'],
  ['#9be0c8', '#effbf5'],
  ['#f6b8c8', '#fff0f4'],
  ['#c7b8ea', '#f5f0ff'],
];
const SHIRTS = ['#3f7cac', '#4f9d8f', '#6a6fb3', '#c27c5f', '#7a9e5e'];
const HAIR_COLOURS = ['#2b2b38', '#4a3428', '#6b4a35', '#22303f'];
const SKIN = ['#f7d9c4', '#f1c9ab', '#ffe3cf'];

/** The shape of the hair behind the face. */
const GIRLS_HAIR = [
  '<path d="M54 92v62q0 10 14 10h64q14 0 14-10V92z"/>',
  '<circle cx="100" cy="32" r="21"/>',
  '<path d="M50 84v36q0 16 16 16h68q16 0 16-16V84z"/>',
  '<path d="M128 52q44-8 46 34t-16 60q-2-36-26-50z"/>',
  '<path d="M58 96q-24 12-22 40t12 30q16-12 14-34zM142 96q24 12 22 40t-12 30q-16-12-14-34z"/>',
];
const BOYS_HAIR = [
  '',
  '<path d="M56 70l2-28 16 8 8-20 17 12 16-14 9 18 17-5 1 29z"/>',
  '<circle cx="60" cy="66" r="15"/><circle cx="74" cy="48" r="15"/><circle cx="96" cy="39" r="15"/><circle cx="118" cy="43" r="15"/><circle cx="136" cy="57" r="15"/><circle cx="145" cy="76" r="12"/>',
];
const FRINGES = [
  'M62 92q6-36 38-36t38 36q-24-2-38-18-12 16-38 18z',
  'M61 98q-2-44 39-44t39 44q-3-12-9-15H70q-6 3-9 15z',
  'M62 94q4-38 38-38t38 38q-40-2-56-22-6 16-20 22z',
];
const GLASSES = `<g fill="none" stroke="#4a4f5c" stroke-width="3"><circle cx="85" cy="101" r="11"/><circle cx="115" cy="101" r="11"/><path d="M96 100h8"/></g>`;

/**
 * The index in `numbers` that selects the hair behind the face. With 19, the first accounts that a user meets have
 * different hair.
 */
const HAIR_INDEX = 19;

export function drawPortrait(numbers: number[], isGirl: boolean): Drawing {
  const [hair, sky, skin, shirt, fringe, eyes] = numbers;
  const [top, bottom] = pickByNumber(SKIES, sky);
  return {
    width: 200,
    height: 200,
    content: `${gradient('sky', top, bottom)}
    <path fill="url(#sky)" d="M0 0h200v200H0z"/>
    <g fill="${pickByNumber(HAIR_COLOURS, hair)}">${pickByNumber(isGirl ? GIRLS_HAIR : BOYS_HAIR, numbers[HAIR_INDEX])}<circle cx="100" cy="84" r="48"/></g>
    <path fill="${pickByNumber(SHIRTS, shirt)}" d="M30 200q4-52 70-52t70 52z"/>
    <path fill="${pickByNumber(SKIN, skin)}" d="M88 124h24v30q-12 10-24 0z"/>
    <ellipse cx="100" cy="98" rx="35" ry="38" fill="${pickByNumber(SKIN, skin)}"/>
    <path fill="${pickByNumber(HAIR_COLOURS, hair)}" d="${pickByNumber(FRINGES, fringe)}"/>
    <g fill="#2b2b38"><circle cx="87" cy="100" r="3.5"/><circle cx="113" cy="100" r="3.5"/></g>
    <path d="M90 115q10 8 20 0" fill="none" stroke="#b5654a" stroke-width="3" stroke-linecap="round"/>${eyes % 4 ? '' : GLASSES}`,
  };
}
