import {type Drawing, gradient, oneOf} from './shapes';

const SKIES = [
  ['#8fd3f4', '#e0f3ff'],
  ['#fbc2a4', '#fff1e0'],
  ['#a8c0ff', '#eef1ff'],
  ['#9be0c8', '#effbf5'],
  ['#f6b8c8', '#fff0f4'],
  ['#c7b8ea', '#f5f0ff'],
];
const SHIRTS = ['#3f7cac', '#4f9d8f', '#6a6fb3', '#c27c5f', '#7a9e5e'];
const HAIR = ['#2b2b38', '#4a3428', '#6b4a35', '#22303f'];
const SKIN = ['#f7d9c4', '#f1c9ab', '#ffe3cf'];

export function head([hair, sky, skin, shirt]: number[], longHair: boolean): Drawing {
  const locks = longHair ? '<path d="M54 92v62q0 10 14 10h64q14 0 14-10V92z"/>' : '';
  const [top, bottom] = oneOf(SKIES, sky);
  return {
    width: 200,
    height: 200,
    content: `${gradient('sky', top, bottom)}
    <path fill="url(#sky)" d="M0 0h200v200H0z"/>
    <g fill="${oneOf(HAIR, hair)}">${locks}<circle cx="100" cy="84" r="48"/></g>
    <path fill="${oneOf(SHIRTS, shirt)}" d="M30 200q4-52 70-52t70 52z"/>
    <path fill="${oneOf(SKIN, skin)}" d="M88 124h24v30q-12 10-24 0z"/>
    <ellipse cx="100" cy="98" rx="35" ry="38" fill="${oneOf(SKIN, skin)}"/>
    <path fill="${oneOf(HAIR, hair)}" d="M62 92q6-36 38-36t38 36q-24-2-38-18-12 16-38 18z"/>
    <g fill="#2b2b38"><circle cx="87" cy="100" r="3.5"/><circle cx="113" cy="100" r="3.5"/></g>
    <path d="M90 115q10 8 20 0" fill="none" stroke="#b5654a" stroke-width="3" stroke-linecap="round"/>`,
  };
}
