import DOMPurify from 'dompurify';

// the sanitizer's default pattern for URLs, but with the schemes that articles may use
const ALLOWED_URL = /^(?:(?:https?|appwexa|picked):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i;

const MAX_NESTING = 100;
const TAG = /<(\/?)([a-z][^\s/>]*)[^>]*>?/gi;
const EMPTY_TAGS = ['img', 'br', 'hr', 'wbr', 'col', 'input', 'source'];
const CLOSED_BY_NEXT = ['p', 'li', 'dt', 'dd', 'tr', 'td', 'th'];

/**
 * Removes tags that are nested more than 100 levels deep, but no words or paragraphs. Otherwise a short text with many
 * unclosed tags could block the browser for half a minute.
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
    const isClosedByNext = CLOSED_BY_NEXT.includes(name);
    if (EMPTY_TAGS.includes(name) || (isInside && isClosedByNext)) return tag;
    if (open.length >= MAX_NESTING) return isClosedByNext ? tag : '';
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
const SIZE_ATTRIBUTES = ['height', 'size', 'border', 'cellpadding', 'cellspacing'];

DOMPurify.addHook('uponSanitizeAttribute', (_, attribute) => {
  if (attribute.attrName !== 'style') return;
  const {style} = document.createElement('span');
  style.cssText = attribute.attrValue;
  const kept = STYLES.map(name => [name, style.getPropertyValue(name)]).filter(
    ([name, value]) => value && (name !== 'text-indent' || INDENT.test(value)),
  );
  // `text-decoration-line` becomes `text-decoration`, because the editor reads only the latter
  attribute.attrValue = kept.map(([name, value]) => `${name.replace('-line', '')}: ${value};`).join(' ');
  attribute.keepAttr = kept.length > 0;
});

/**
 * Removes everything that could run a script or send a form: in these pages, an author's script could call the
 * application.
 */
export const sanitizeHtml = (html: string) =>
  DOMPurify.sanitize(limitNesting(html), {
    USE_PROFILES: {html: true},
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea'],
    FORBID_ATTR: SIZE_ATTRIBUTES,
    ALLOWED_URI_REGEXP: ALLOWED_URL,
  });
