import QuillClipboard from 'quill/modules/clipboard';
import Delta from 'quill-delta';
import {clean} from '../clean';
import {isPicked} from './pictures';

const LINES = 'address,article,blockquote,br,dd,div,dl,dt,figcaption,figure,footer,h1,h2,h3,h4,h5,h6,header,hr,li,main';
const MORE_LINES = 'nav,ol,p,pre,section,table,tbody,td,tr,ul,video,audio';
const isLine = (node: Node | null) => node instanceof Element && node.matches(`${LINES},${MORE_LINES}`);

const isEdge = (beside: Node | null, parent: Node | null) =>
  beside ? isLine(beside) : parent?.nodeName === 'BODY' || isLine(parent);

/**
 * The words of a text as a browser shows them. The library takes the wide blanks, with which Chinese paragraphs begin,
 * for white space without a meaning.
 */
function wordsOf({data, parentElement, previousSibling, nextSibling}: Text): string {
  if (parentElement?.closest('pre')) return data.replace(/\r/g, '');
  let text = data.replace(/[ \t\r\n\f]+/g, ' ');
  if (isEdge(previousSibling, parentElement)) text = text.replace(/^ /, '');
  if (isEdge(nextSibling, parentElement)) text = text.replace(/ $/, '');
  return text.replace(/\u00a0/g, ' ');
}

/** Pages of others have colours of their own, and pictures that nobody else can load. */
function withoutForeign(pasted: Delta) {
  const kept = pasted.ops.filter(({insert}) => {
    const {image} = (insert ?? {}) as {image?: unknown};
    return image === undefined || isPicked(image) || /^https?:/i.test(String(image));
  });
  return new Delta(
    kept.map(({attributes, ...op}) => {
      const {color, background, ...others} = attributes ?? {};
      return Object.keys(others).length ? {...op, attributes: others} : op;
    }),
  );
}

export class Clipboard extends QuillClipboard {
  constructor(...given: ConstructorParameters<typeof QuillClipboard>) {
    super(...given);
    // in the place of the library's own reading of texts
    this.matchers[0] = [Node.TEXT_NODE, node => new Delta().insert(wordsOf(node as Text))];
  }

  /** What an article holds. */
  read = (html: string) => super.convert({html: clean(html)});

  /** What is pasted. */
  convert({html, text}: {html?: string; text?: string}, formats?: Record<string, unknown>) {
    if (html) return withoutForeign(this.read(html));
    return super.convert({text: text?.replace(/\r\n?/g, '\n')}, formats);
  }

  normalizeHTML(page: Document) {
    super.normalizeHTML(page);
    // the editor knows one kind of cell
    for (const head of page.querySelectorAll('th')) {
      const cell = page.createElement('td');
      const words = page.createElement('b');
      words.append(...head.childNodes);
      cell.append(words);
      head.replaceWith(cell);
    }
  }
}
