import undoSign from '@phosphor-icons/core/regular/arrow-u-up-left.svg';
import redoSign from '@phosphor-icons/core/regular/arrow-u-up-right.svg';
import hideSign from '@phosphor-icons/core/regular/caret-down.svg';
import pictureSign from '@phosphor-icons/core/regular/image.svg';
import bulletSign from '@phosphor-icons/core/regular/list-bullets.svg';
import numberSign from '@phosphor-icons/core/regular/list-numbers.svg';
import quoteSign from '@phosphor-icons/core/regular/quotes.svg';
import centreSign from '@phosphor-icons/core/regular/text-align-center.svg';
import boldSign from '@phosphor-icons/core/regular/text-b.svg';
import headingSign from '@phosphor-icons/core/regular/text-h-one.svg';
import smallHeadingSign from '@phosphor-icons/core/regular/text-h-two.svg';
import italicSign from '@phosphor-icons/core/regular/text-italic.svg';
import underlineSign from '@phosphor-icons/core/regular/text-underline.svg';
import type {Body} from '../writing/Body';

interface Tool {
  name: string;
  sign: string;
  /** The format that a press applies or removes. */
  format?: [name: string, value: unknown];
  act?: (body: Body) => void;
}

const TOOLS: Tool[] = [
  {name: '标题', sign: headingSign, format: ['header', 2]},
  {name: '小标题', sign: smallHeadingSign, format: ['header', 3]},
  {name: '加粗', sign: boldSign, format: ['bold', true]},
  {name: '引用', sign: quoteSign, format: ['blockquote', true]},
  {name: '列表', sign: bulletSign, format: ['list', 'bullet']},
  {name: '编号', sign: numberSign, format: ['list', 'ordered']},
  {name: '居中', sign: centreSign, format: ['align', 'center']},
  {name: '斜体', sign: italicSign, format: ['italic', true]},
  {name: '下划线', sign: underlineSign, format: ['underline', true]},
  {name: '撤销', sign: undoSign, act: ({quill}) => quill.history.undo()},
  {name: '重做', sign: redoSign, act: ({quill}) => quill.history.redo()},
];

const LATER = 120;

/**
 * The tool bar at the foot of the page. The buttons for pictures and for the keyboard stay at its ends, the others
 * scroll between them.
 */
export function showTools(bar: HTMLElement, body: Body, on: {picture(): void; hide(): void}) {
  const {quill} = body;
  const button = ({name, sign}: Pick<Tool, 'name' | 'sign'>, act: () => void) => {
    const made = document.createElement('button');
    made.type = 'button';
    made.setAttribute('aria-label', name);
    made.innerHTML = sign;
    made.addEventListener('click', act);
    return made;
  };

  const buttons = TOOLS.map(tool =>
    button(tool, () =>
      body.afterWord(() => {
        quill.focus({preventScroll: true});
        if (tool.format) {
          const [name, value] = tool.format;
          quill.format(name, quill.getFormat()[name] === value ? false : value, 'user');
        } else tool.act?.(body);
        markActiveFormats();
      }),
    ),
  );
  function markActiveFormats() {
    // during a composition the editor doesn't know the caret's formats
    if (body.isComposed) return;
    const formats = quill.hasFocus() ? quill.getFormat() : {};
    for (const [index, {format}] of TOOLS.entries()) {
      if (format) buttons[index].setAttribute('aria-pressed', String(formats[format[0]] === format[1]));
    }
  }
  // delayed, because reading the formats at once would delay the letter that was just typed
  let timer: ReturnType<typeof setTimeout>;
  quill.on('editor-change', () => {
    clearTimeout(timer);
    timer = setTimeout(markActiveFormats, LATER);
  });

  const middle = document.createElement('div');
  middle.append(...buttons);
  bar.append(
    button({name: '插入图片', sign: pictureSign}, on.picture),
    middle,
    button({name: '收起键盘', sign: hideSign}, on.hide),
  );
  // a press must not move the focus, which would hide the keyboard
  bar.addEventListener('mousedown', event => event.preventDefault());
}
