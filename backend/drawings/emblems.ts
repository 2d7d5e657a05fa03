import {readFileSync} from 'node:fs';
import {join} from 'node:path';
import {type Drawing, gradient} from './shapes';

type Emblem = [icon: string, top: string, bottom: string];

/** The emblems of medals and of service desks. */
const EMBLEMS: Record<string, Emblem> = {
  笔耕不辍: ['pen-nib', '#6fb4f2', '#2f7fd0'],
  金牌点评: ['chat-centered-text', '#ffc46b', '#ee8a3c'],
  摆渡人: ['sailboat', '#63cdb8', '#24907f'],
  守夜灯: ['lighthouse', '#8d86e0', '#4a4799'],
  班级小助手: ['student', '#8fd08a', '#4f9f62'],
  专栏小助手: ['newspaper', '#6fb4f2', '#2f7fd0'],
  学校小助手: ['buildings', '#ffc46b', '#ee8a3c'],
  校园向导: ['compass', '#f49a8c', '#d95f5a'],
};
const OTHER: Emblem = ['star', '#ffd35c', '#e8a02c'];

const ICONS = join(__dirname, '../../node_modules/@phosphor-icons/core/assets/fill');

/** Draws a round emblem without a ribbon, since the client's pages set it into a medal. */
export function drawEmblem(name: string): Drawing {
  const [icon, top, bottom] = Object.hasOwn(EMBLEMS, name) ? EMBLEMS[name] : OTHER;
  const shape = readFileSync(join(ICONS, `${icon}-fill.svg`), 'utf8').replace(/^<svg[^>]*>|<\/svg>$/g, '');
  return {
    width: 200,
    height: 200,
    content: `${gradient('ground', top, bottom)}
    <circle cx="100" cy="100" r="98" fill="url(#ground)"/>
    <circle cx="100" cy="100" r="84" fill="none" stroke="#fff" stroke-opacity=".45" stroke-width="3"/>
    <g transform="translate(46 46) scale(.422)" fill="#fff">${shape}</g>`,
  };
}
