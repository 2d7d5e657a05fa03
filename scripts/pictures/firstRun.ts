import {BLUE, GOLD, GREEN, GREY, INK, MIST, ORANGE, ROSE, SKY, VIOLET, WHITE} from './palette';
import {box, cloud, type Drawing, dot, drawing, icon, oval, shape, words} from './shapes';

const WIDTH = 339;
const HEIGHT = 240;

/**
 * The background of a page of the guide: a hill with its shadow. The app shows a moving picture over the hill's middle.
 */
const scene = (...content: string[]) =>
  drawing(
    WIDTH,
    HEIGHT,
    shape('M24 206C10 120 62 128 92 70C124 8 226 4 252 74C276 128 330 116 316 206Z', ['#dcedff', '#f6fbff']),
    cloud(58, 66, 50, '#d5e9fd') + cloud(290, 50, 40, '#e3f0fe'),
    oval(170, 208, 146, 12, '#dcebfa'),
    ...content,
    icon('star-four', 'fill', '#ffd98a', 40, 132, 14) + icon('star-four', 'fill', '#bfdffd', 304, 104, 12),
  );

const text = (title: string, more: string) =>
  drawing(WIDTH, 70, words(title, INK, WIDTH / 2, 18, 25, 14), words(more, GREY, WIDTH / 2, 54, 14));

const person = (name: string, colour: string, x: number, size: number) =>
  dot(x, 172, size / 2 + 6, WHITE) + dot(x, 172, size / 2, colour) + icon(name, 'fill', WHITE, x, 172, size * 0.64);

/** A speech bubble with its tip below. */
const bubble = (x: number, colour: string, name: string) =>
  box(x, 2, 61, 42, 14, colour) +
  shape(`M${x + 22} 43H${x + 39}L${x + 30} 54Z`, colour) +
  icon(name, 'fill', WHITE, x + 30.5, 23, 26);

const badge = (x: number, y: number, colour: string, name: string) =>
  dot(x, y, 24, colour) + icon(name, 'fill', WHITE, x, y, 28);

/** The pages of the guide for new users: each has a background, a text, and a moving picture (`_center`). */
export const firstRun: Record<string, Drawing> = {
  '1_img': scene(box(92, 60, 156, 146, 14, WHITE), box(92, 60, 156, 10, 5, SKY), box(112, 90, 74, 8, 4, MIST)),
  '1_text': text('写下你的故事', '一字一句，都替你好好收着'),
  '1_img_center': drawing(
    145,
    145,
    [32, 52, 72, 92].map((y, n) => box(20, y, n === 3 ? 44 : 104 - n * 8, 7, 3.5, '#d3e7fc')).join(''),
    icon('pencil-simple', 'fill', BLUE, 96, 88, 68),
  ),
  '2_img': scene(
    person('student', BLUE, 84, 56),
    person('chalkboard-teacher', ORANGE, 170, 68),
    person('student', GREEN, 256, 56),
  ),
  '2_text': text('读到懂你的人', '老师点评，同学留言，越写越好'),
  '2_img_center': drawing(
    221,
    55.25,
    bubble(0, '#6bb4ff', 'chat-circle-dots'),
    bubble(80, GOLD, 'star'),
    bubble(160, ROSE, 'heart'),
  ),
  '3_img': scene(icon('books', 'duotone', BLUE, 170, 164, 104)),
  '3_text': text('和伙伴一起写', '班级、专栏和征文，都在等你'),
  '3_img_center': drawing(
    247,
    61.75,
    badge(28, 36, GREEN, 'users-three'),
    badge(92, 26, ORANGE, 'trophy'),
    badge(156, 26, VIOLET, 'newspaper'),
    badge(220, 36, ROSE, 'gift'),
  ),
};
