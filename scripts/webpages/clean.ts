import DOMPurify from 'dompurify';

// the library's own rule for addresses, and our schemes in place of the others
const ADDRESS = /^(?:(?:https?|appwexa|picked):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i;

const DEEPEST = 100;
const TAG = /<(\/?)([a-z][^\s/>]*)[^>]*>?/gi;
const HOLD_NOTHING = ['img', 'br', 'hr', 'wbr', 'col', 'input', 'source'];
const END_WITH_THE_NEXT = ['p', 'li', 'dt', 'dd', 'tr', 'td', 'th'];

/**
 * Each tag that is never closed makes the browser slower for all that follows: a short text of them holds it for half a
 * minute. So tags are left out where they lie deeper than any editor puts them; words and paragraphs stay.
 */
export function levelled(html: string): string {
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

// what our editors write, and read in the texts of others; with any more an article could be higher than anybody scrolls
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
// an indent of a few signs; a larger one, or one to the left, would put words outside the page
const INDENT = /^(?:\d(?:\.\d+)?r?em|[0-3](?:\.\d+)?cm|0\.\d+in|\d{1,2}(?:\.\d+)?(?:p[xt]|%))$/;
const HIGH = ['height', 'size', 'border', 'cellpadding', 'cellspacing'];

DOMPurify.addHook('uponSanitizeAttribute', (_, attribute) => {
  if (attribute.attrName !== 'style') return;
  const {style} = document.createElement('span');
  style.cssText = attribute.attrValue;
  const kept = STYLES.map(name => [name, style.getPropertyValue(name)]).filter(
    ([name, value]) => value && (name !== 'text-indent' || INDENT.test(value)),
  );
  // the editor knows a line by its short name
  attribute.attrValue = kept.map(([name, value]) => `${name.replace('-line', '')}: ${value};`).join(' ');
  attribute.keepAttr = kept.length > 0;
});

/** What somebody wrote may hold scripts, and here they could talk to the application: only text and pictures stay. */
export const clean = (html: string) =>
  DOMPurify.sanitize(levelled(html), {
    USE_PROFILES: {html: true},
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea'],
    FORBID_ATTR: HIGH,
    ALLOWED_URI_REGEXP: ADDRESS,
  });
