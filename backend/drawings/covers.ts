import {drawTextLine} from './letters';
import {type Motif, motifOf, sceneOf} from './motifs';
import {type Drawing, gradient, pickByNumber} from './shapes';

const WIDTH = 800;
const HEIGHT = 400;

const withSky = (top: string, bottom: string, content: string): Drawing => ({
  width: WIDTH,
  height: HEIGHT,
  content: `${gradient('sky', top, bottom)}
    <rect width="${WIDTH}" height="${HEIGHT}" fill="url(#sky)"/>${content}`,
});

const moved = (x: number, content: string, scale = 1) =>
  `<g transform="translate(${x} 0) scale(${scale} 1)">${content}</g>`;

/** Draws a cover, twice as wide as high. The numbers choose its colours, its variant and whether it is mirrored. */
export function drawCover(motif: Motif, [hue, mirror, variant]: number[]): Drawing {
  const {colours, draw} = sceneOf(motif);
  const [top, bottom, near, far] = pickByNumber(colours, hue);
  const scene = draw(near, far, variant % 2 === 1);
  return withSky(top, bottom, mirror % 2 ? moved(WIDTH, scene, -1) : scene);
}

const SCENE_OFFSET = 218;
const FONT_SIZE = 47;
const LINE_HEIGHT = 70;

/**
 * Draws a cover with a title, which continues on a new line after each blank. The scene moves to the right, and a
 * mirrored copy fills the left.
 */
export function drawBanner(title: string, [hue]: number[]): Drawing {
  const {colours, draw} = sceneOf(motifOf(title) ?? 'books');
  const [top, bottom, near, far] = pickByNumber(colours, hue);
  const scene = draw(near, far);
  const lines = title.replace('： ', ' ').split(' ');
  const first = HEIGHT / 2 - ((lines.length - 1) * LINE_HEIGHT) / 2 + FONT_SIZE * 0.36;
  const words = lines.map((line, n) =>
    drawTextLine(line, 40, first + n * LINE_HEIGHT, {size: FONT_SIZE, colour: '#fff', isBold: true}),
  );
  return withSky(
    top,
    bottom,
    `${moved(SCENE_OFFSET, scene)}${moved(SCENE_OFFSET, scene, -1)}
    <linearGradient id="shade" x2=".76"><stop offset=".3" stop-color="${near}"/><stop offset=".62" stop-color="${near}" stop-opacity=".86"/><stop offset="1" stop-color="${near}" stop-opacity="0"/></linearGradient>
    <rect width="${WIDTH}" height="${HEIGHT}" fill="url(#shade)"/>${words.join('')}`,
  );
}
