import DOMPurify from 'dompurify';

// the library's own pattern for URLs, with our schemes in place of the others
const ADDRESS = /^(?:(?:https?|appwexa|picked):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i;

const DEEPEST = 100;
const TAG = /<(\/?)([a-z][^\s/>]*)[^>]*>?/gi;
const HOLD_NOTHING = ['img', 'br', 'hr', 'wbr', 'col', 'input', 'source'];
const END_WITH_THE_NEXT = ['p', 'li', 'dt', 'dd', 'tr', 'td', 'th'];

/**
 * Removes tags that are nested deeper than any editor nests them; words and paragraphs stay. Tags that are never closed
 * slow the browser down with each further one: a short text full of them blocks it for half a minute.
 */
export function limitNesting(html: string): string {
  const open: string[] = [];
  return html.replace(TAG, (tag, isEnd, given) => {
    const name = given.toLowerCase();
    const isInside = open.at(-1) === name;
    if (isEnd) {
      if (isInside) open.pop();
      return tag;
    }
    const endsWithNext = END_WITH_THE_NEXT.includes(name);
    if (HOLD_NOTHING.includes(name) || (isInside && endsWithNext)) return tag;
    if (open.length >= DEEPEST) return endsWithNext ? tag : '';
    open.push(name);
    return tag;
  });
}

// the styles that our editors write or understand; others could make an article endlessly high
const STYLES = [
  'text-align',
  'text-indent',
  'color',
  'background-color',
  'font-weight',
  'font-style',
  'text-decoration-line',
  'text-decoration-style',
  'text-decoration-color',
];
// an indent of a few characters; larger and negative ones would move words off the page
const INDENT = /^(?:\d(?:\.\d+)?r?em|[0-3](?:\.\d+)?cm|0\.\d+in|\d{1,2}(?:\.\d+)?(?:p[xt]|%))$/;
const HIGH = ['height', 'size', 'border', 'cellpadding', 'cellspacing'];

DOMPurify.addHook('uponSanitizeAttribute', (_, attribute) => {
  if (attribute.attrName !== 'style') return;
  const {style} = document.createElement('span');
  style.cssText = attribute.attrValue;
  const kept = STYLES.map(name => [name, style.getPropertyValue(name)]).filter(
    ([name, value]) => value && (name !== 'text-indent' || INDENT.test(value)),
  );
  // the editor only reads `text-decoration`
  attribute.attrValue = kept.map(([name, value]) => `${name.replace('-line', '')}: ${value};`).join(' ');
  attribute.keepAttr = kept.length > 0;
});

/** Removes everything that could run a script or send a form: here an author's script could call the application. */
export const clean = (html: string) =>
  DOMPurify.sanitize(limitNesting(html), {
    USE_PROFILES: {html: true},
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea'],
    FORBID_ATTR: HIGH,
    ALLOWED_URI_REGEXP: ADDRESS,
  });
