import {PICKED_ATTRIBUTE} from './pictures';

const KEPT = ['href', 'src', 'style', 'controls'];

/**
 * Turns the library's flat lists into nested ones: neighbouring items of one level form a list, deeper ones lie within
 * the item above them.
 */
function nestLists(list: Element) {
  const page = list.ownerDocument;
  const open: {tag: string; level: number; list: Element}[] = [];
  const top = page.createDocumentFragment();
  for (const item of [...list.children]) {
    const tag = item.getAttribute('data-list') === 'ordered' ? 'ol' : 'ul';
    const level = Number(/ql-indent-(\d)/.exec(item.className)?.[1] ?? 0);
    while (open.length && (open.at(-1)!.level > level || (open.at(-1)!.level === level && open.at(-1)!.tag !== tag))) {
      open.pop();
    }
    let around = open.at(-1);
    if (!around || around.level < level) {
      const inner = page.createElement(tag);
      (around?.list.lastElementChild ?? top).append(inner);
      around = {tag, level, list: inner};
      open.push(around);
    }
    around.list.append(item);
  }
  list.replaceWith(top);
}

/**
 * Makes blanks non-breaking where browsers would drop them: before another blank, and at the start of a line. It only
 * sees this text node, so a blank beside a blank in bold may still be dropped.
 */
function keepBlanks(page: Document, text: Text) {
  const isFirst = !text.previousSibling && /^(P|LI|H\d|BLOCKQUOTE|TD)$/.test(text.parentElement?.tagName ?? '');
  const words = text.data
    .replace(/\ufeff/g, '')
    .replace(/\t/g, '    ')
    .replace(/ (?= )/g, '\u00a0');
  const kept = isFirst ? words.replace(/^ /, '\u00a0') : words;
  if (kept !== text.data) text.replaceWith(page.createTextNode(kept));
}

const EMPTY_END = /(?:<p(?: style="[^"]*")?><br><\/p>)+$/;

/**
 * Converts what the editor shows into HTML that looks the same on any page. The library's own lists and classes only
 * work in the editor.
 */
export function htmlToSave(root: Element): string {
  // a document that loads no pictures
  const page = document.implementation.createHTMLDocument();
  const copy = page.importNode(root, true);
  for (const own of copy.querySelectorAll('.ql-ui')) own.remove();
  for (const picture of copy.querySelectorAll(`[${PICKED_ATTRIBUTE}]`)) {
    picture.setAttribute('src', picture.getAttribute(PICKED_ATTRIBUTE)!);
  }
  for (const list of copy.querySelectorAll('ol')) nestLists(list);
  for (const node of copy.querySelectorAll('*')) {
    for (const {name} of [...node.attributes]) if (!KEPT.includes(name)) node.removeAttribute(name);
  }
  for (const cursor of copy.querySelectorAll('span:not([style])')) cursor.replaceWith(...cursor.childNodes);
  const texts = page.createTreeWalker(copy, NodeFilter.SHOW_TEXT);
  const all: Text[] = [];
  while (texts.nextNode()) all.push(texts.currentNode as Text);
  for (const text of all) keepBlanks(page, text);
  // `replaceEscape` in the application would drop the backslash of `\'`
  return copy.innerHTML.replace(/\\(?=')/g, '&#92;').replace(EMPTY_END, '');
}

/** Counts every character but white space. */
export const countWords = (root: Element) => (root.textContent ?? '').replace(/\s/g, '').length;
