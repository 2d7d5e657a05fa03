import {BLUE, WHITE} from './palette';
import {box, cloud, type Drawing, drawing, icon, logo, shape, withOpacity} from './shapes';

const PAGE = {width: 375, height: 812};
const SIGN = 100;
const ICON = 108;

const ground = (width: number, height: number) => box(0, 0, width, height, 0, ['#5ca8f4', BLUE]);
const nib = (size: number, part: number) => icon('pen-nib', 'fill', WHITE, size / 2, size / 2, size * part);

/**
 * The splash screen in the browser's page, and the background of the first scene. The splash screens of phones have the
 * same logo and upper colour, so that nothing jumps when the first scene shows. Clouds keep to the edges, because the
 * scene shows text in the middle.
 */
export const splashScreen: Drawing = drawing(
  PAGE.width,
  PAGE.height,
  box(0, 0, PAGE.width, PAGE.height, 0, [BLUE, BLUE, '#4aa5ff', '#7cc0ff']),
  withOpacity(0.14, cloud(28, 100, 120, WHITE), cloud(374, 304, 84, WHITE), cloud(12, 524, 88, WHITE)),
  withOpacity(0.16, shape('M0 716Q100 668 200 712T375 694V812H0Z', WHITE)),
  withOpacity(0.22, shape('M0 758Q120 716 230 754T375 742V812H0Z', WHITE)),
  logo((PAGE.width - SIGN) / 2, (PAGE.height - SIGN) / 2, SIGN, WHITE, BLUE),
);

/**
 * The app's icons for phones and browsers, and the logo on the splash screens of phones. `scale`: pixels for each unit
 * of the drawing.
 */
export const appIcons: Record<string, [drawing: Drawing, scale: number]> = {
  icon: [drawing(ICON, ICON, ground(ICON, ICON), nib(ICON, 0.66)), 1024 / ICON],
  // Android crops the icon and moves its two layers against each other, so only their middle is always visible
  icon_ground: [drawing(ICON, ICON, ground(ICON, ICON)), 4],
  icon_sign: [drawing(ICON, ICON, nib(ICON, 0.46)), 4],
  notice: [drawing(24, 24, nib(24, 1)), 4],
  favicon: [drawing(48, 48, logo(0, 0, 48)), 1],
  launch_sign: [drawing(SIGN, SIGN, logo(0, 0, SIGN, WHITE, BLUE)), 4],
};
