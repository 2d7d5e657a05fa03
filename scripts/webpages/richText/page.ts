import DOMPurify from 'dompurify';
import {offer, tell} from '../bridge';

const main = document.querySelector('main')!;
const heading = document.querySelector('h1')!;
const article = document.querySelector('article')!;

const SMALL_PICTURE = 120;

// the library's own rule for addresses, and our scheme in place of the others
const ADDRESS = /^(?:(?:https?|appwexa):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i;

const DEEPEST = 100;
const TAG = /<(\/?)([a-z][^\s/>]*)[^>]*>?/gi;
const HOLD_NOTHING = ['img', 'br', 'hr', 'wbr', 'col', 'input', 'source'];
const END_WITH_THE_NEXT = ['p', 'li', 'dt', 'dd', 'tr', 'td', 'th'];

/**
 * Each tag that is never closed makes the browser slower for all that follows: a short text of them holds it for half a
 * minute. So tags are left out where they lie deeper than any editor puts them; words and paragraphs stay.
 */
function levelled(html: string): string {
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

/** What somebody wrote may hold scripts, and here they could talk to the application: only text and pictures stay. */
const clean = (html: string) =>
  DOMPurify.sanitize(levelled(html), {
    USE_PROFILES: {html: true},
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea'],
    ALLOWED_URI_REGEXP: ADDRESS,
  });

let reported = 0;
function reportHeight() {
  const height = Math.ceil(main.getBoundingClientRect().height);
  if (height !== reported) tell(`HEIGHT_${height}`);
  reported = height;
}

/** Shows the content, under a title when there is one: `appendContent(content)` or `appendContent(title, content)`. */
function appendContent(...texts: string[]) {
  const [content, title = ''] = texts.reverse();
  heading.textContent = title;
  heading.hidden = !title;
  article.innerHTML = clean(content);
  // browsers observe nothing in a frame that is out of sight, and the view would jump when it is scrolled to
  reportHeight();
  size.observe(main);
}

const size = new ResizeObserver(reportHeight);

/** Until a picture is here it keeps the room that it will probably take. */
function settle({target, type}: Event) {
  if (!(target instanceof HTMLImageElement)) return;
  target.className = type === 'error' ? 'missing' : target.naturalWidth < SMALL_PICTURE ? 'small' : 'shown';
  reportHeight();
}
// neither event rises from the picture, but both can be caught on their way down
article.addEventListener('load', settle, true);
article.addEventListener('error', settle, true);

addEventListener('click', event => {
  const tapped = event.target as Element;
  const link = tapped.closest('[href]');
  const picture = tapped.closest('img')?.getAttribute('src');
  if (link) {
    event.preventDefault();
    tell(`URL:${link.getAttribute('href')}`);
  } else if (picture && !picture.includes('data:image')) tell(`ImageView_${picture.replace(/\?[^?]*$/, '')}`);
});

offer({appendContent});
tell('CONTENT');
