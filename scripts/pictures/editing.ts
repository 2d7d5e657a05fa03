import {BLUE, INK, WHITE} from './palette';
import {type Drawing, thinIcon} from './shapes';

const tools = {
  image: 'image',
  font: 'text-aa',
  align: 'text-align-left',
  undo: 'arrow-u-up-left',
  redo: 'arrow-u-up-right',
  hide: 'caret-down',
};

/** Formats of words and lines. Each has a second picture for when it is active at the caret. */
const formats = {
  bold: 'text-b',
  italic: 'text-italic',
  underline: 'text-underline',
  strikethrough: 'text-strikethrough',
  blockquote: 'quotes',
  h2: 'text-h-one',
  h3: 'text-h-two',
  p: 'text-h-three',
  left: 'text-align-left',
  center: 'text-align-center',
  right: 'text-align-right',
};

/** The tool bar of the older editor (`bridgedEditor`), whose web page has none. */
export const editing: Record<string, Drawing> = Object.fromEntries([
  ...Object.entries(tools).map(([name, icon]) => [`editor_${name}`, thinIcon(icon, INK, 22)]),
  ...Object.entries(formats).flatMap(([name, icon]) => [
    [`editor_menu_${name}`, thinIcon(icon, WHITE, 22)],
    [`editor_menu_${name}_selected`, thinIcon(icon, BLUE, 22)],
  ]),
]);
