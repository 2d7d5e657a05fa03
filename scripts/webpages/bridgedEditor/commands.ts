import type {Body} from '../writing/Body';

/** Each entry of the application's menus, with the format that it gives, or takes away again. */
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

/** The other tools only open something in the application. */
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

/** Tells which formats hold for where the caret stands, each when that changes. */
export function watchFormats(body: Body, tell: (status: {type: string; value: boolean}) => void) {
  const {quill} = body;
  const told: Record<string, boolean> = {};
  // not between a key and its letter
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
