import QuillClipboard from 'quill/modules/clipboard';
import Delta from 'quill-delta';
import {limitNesting, sanitizeHtml} from '../sanitizeHtml';
import {isPicked} from './pictures';

const LINES = 'address,article,blockquote,br,dd,div,dl,dt,figcaption,figure,footer,h1,h2,h3,h4,h5,h6,header,hr,li,main';
const MORE_LINES = 'nav,ol,p,pre,section,table,tbody,td,tr,ul,video,audio';
const isLine = (node: Node | null) => node instanceof Element && node.matches(`${LINES},${MORE_LINES}`);

const isEdge = (beside: Node | null, parent: Node | null) =>
  beside ? isLine(beside) : parent?.nodeName === 'BODY' || isLine(parent);

/**
 * Returns a node's text as a browser shows it. The library's own conversion would also remove the full-width spaces at
 * the start of Chinese paragraphs.
 */
function wordsOf({data, parentElement, previousSibling, nextSibling}: Text): string {
  if (parentElement?.closest('pre')) return data.replace(/\r/g, '');
  let text = data.replace(/[ \t\r\n\f]+/g, ' ');
  if (isEdge(previousSibling, parentElement)) text = text.replace(/^ /, '');
  if (isEdge(nextSibling, parentElement)) text = text.replace(/ $/, '');
  return text.replace(/\u00a0/g, ' ');
}

/** Removes colours, and pictures that other users couldn't load, from pasted content. */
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

/** Whether a text node is only the white space that lays out the HTML source, as between the entries of a list. */
const isBetweenLines = ({data, parentNode, previousSibling, nextSibling}: Text) =>
  !data.trim() && isEdge(previousSibling, parentNode) && isEdge(nextSibling, parentNode);

/**
 * Turns line breaks into `<br>` if only a `white-space` style shows them, as in copied chats and comments. Articles
 * don't have this style.
 */
function withLines(html: string): string {
  const page = new DOMParser().parseFromString(limitNesting(html), 'text/html');
  const texts = page.createTreeWalker(page.body, NodeFilter.SHOW_TEXT);
  const broken: Text[] = [];
  while (texts.nextNode()) {
    const text = texts.currentNode as Text;
    const {style} = text.parentElement!.closest<HTMLElement>('[style*="white-space"]') ?? page.body;
    // newer browsers split `white-space` into several properties
    const whiteSpace = style.getPropertyValue('white-space-collapse') || style.whiteSpace;
    if (/^(?:pre|break)/.test(whiteSpace) && text.data.includes('\n') && !isBetweenLines(text)) broken.push(text);
  }
  for (const text of broken) {
    const lines = text.data.split(/\r?\n/);
    text.replaceWith(...lines.flatMap((line, index) => (index ? [page.createElement('br'), line] : [line])));
  }
  return page.body.innerHTML;
}

/**
 * Whether the HTML is only plain text with the tags of an empty page. Some applications copy text in this way, and its
 * line breaks are lost.
 */
const isWrapper = (html: string) => !/<(?!!|\/?(?:html|head|body|meta)\b)/i.test(html);

export class Clipboard extends QuillClipboard {
  /** Called after a paste with pictures that can't be inserted. */
  missPicture = () => {};
  private hasOmittedPictures = false;

  constructor(...given: ConstructorParameters<typeof QuillClipboard>) {
    super(...given);
    // replaces the library's own conversion of text nodes
    this.matchers[0] = [Node.TEXT_NODE, node => new Delta().insert(wordsOf(node as Text))];
    // Keyboards insert text from their own clipboard, or from dictation, without a paste event. If the text has line
    // breaks, the library would replace the wrong words.
    this.quill.container.addEventListener('beforeinput', event => {
      if (event.defaultPrevented || !event.cancelable || !/[\r\n]/.test(event.data ?? '')) return;
      const range = this.quill.getSelection();
      if (!range) return;
      event.preventDefault();
      this.onPaste(range, {text: event.data!});
    });
    // Some dictated text arrives as a composition, which can't be cancelled. If it has line breaks, the browser leaves
    // the caret between the new lines, so the caret is moved behind them.
    let start = 0;
    this.quill.on('composition-start', () => {
      start = this.quill.selection.getRange()[0]?.index ?? start;
    });
    const endLines = ({data}: CompositionEvent) => {
      if (!data.includes('\n')) return;
      const end = start + data.length;
      setTimeout(() => this.quill.hasFocus() && this.quill.setSelection(end, 0, 'silent'));
    };
    this.quill.container.addEventListener('compositionend', endLines, true);
  }

  /** Converts an article's HTML into the editor's format. */
  read = (html: string) => super.convert({html: sanitizeHtml(html)});

  /** Converts pasted content into the editor's format. */
  convert({html, text}: {html?: string; text?: string}, formats?: Record<string, unknown>) {
    this.hasOmittedPictures = false;
    if (html && !(text && isWrapper(html))) {
      const pasted = withoutForeign(this.read(withLines(html)));
      const pictures = pasted.filter(({insert}) => typeof insert === 'object' && 'image' in insert);
      this.hasOmittedPictures = pictures.length < (html.match(/<img\b/gi)?.length ?? 0);
      return pasted;
    }
    return super.convert({text: text?.replace(/\r\n?/g, '\n')}, formats);
  }

  onCapturePaste(event: ClipboardEvent) {
    const html = event.clipboardData?.getData('text/html');
    const range = html && !event.defaultPrevented && this.quill.isEnabled() && this.quill.getSelection(true);
    if (!range) return super.onCapturePaste(event);
    // a copied picture also comes as a file, which the library would prefer
    event.preventDefault();
    const given = {html, text: event.clipboardData?.getData('text/plain')};
    // a paste that brings nothing must not delete the selected words
    if (this.convert(given).length()) this.onPaste(range, given);
    if (this.hasOmittedPictures) this.missPicture();
  }

  normalizeHTML(page: Document) {
    super.normalizeHTML(page);
    // the editor only supports `td`
    for (const head of page.querySelectorAll('th')) {
      const cell = page.createElement('td');
      const words = page.createElement('b');
      words.append(...head.childNodes);
      cell.append(words);
      head.replaceWith(cell);
    }
  }
}
