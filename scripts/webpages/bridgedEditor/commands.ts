import type {Body} from '../writing/Body';

/** The format that each entry of the application's menus applies or removes. */
const FORMATS: Record<string, [name: string, value: unknown]> = {
  bold: ['bold', true],
  italic: ['italic', true],
  underline: ['underline', true],
  strikethrough: ['strike', true],
  blockquote: ['blockquote', true],
  h2: ['header', 2],
  h3: ['header', 3],
  p: ['header', undefined],
  left: ['align', undefined],
  center: ['align', 'center'],
  right: ['align', 'right'],
};

/**
 * Runs a command of the application's tool bar: a format, undo or redo. Ignores the other commands, which don't change
 * the text.
 */
export function applyCommand(body: Body, command: string) {
  const {quill} = body;
  const format = FORMATS[command];
  const isStep = command === 'undo' || command === 'redo';
  if (!format && !isStep) return;
  body.afterWord(() => {
    if (isStep) return quill.history[command]();
    quill.focus({preventScroll: true});
    const [name, value] = format;
    quill.format(name, value === undefined || quill.getFormat()[name] === value ? false : value, 'user');
  });
}

const LATER = 120;

/** Reports each format when it becomes active or inactive at the caret. */
export function watchFormats(body: Body, tell: (status: {type: string; value: boolean}) => void) {
  const {quill} = body;
  const told: Record<string, boolean> = {};
  // delayed, because reading the formats at once would delay the letter that was just typed
  let timer: ReturnType<typeof setTimeout>;
  quill.on('editor-change', () => {
    clearTimeout(timer);
    timer = setTimeout(() => {
      if (!quill.hasFocus() || body.isComposed) return;
      const held = quill.getFormat();
      for (const [type, [name, wanted]] of Object.entries(FORMATS)) {
        const value = held[name] === wanted;
        if (value !== (told[type] ?? false)) tell({type, value});
        told[type] = value;
      }
    }, LATER);
  });
}
