import {exposeToApp, sendToApp} from '../bridge';
import {sanitizeHtml} from '../sanitizeHtml';

const main = document.querySelector('main')!;
const heading = document.querySelector('h1')!;
const article = document.querySelector('article')!;

const SMALL_PICTURE = 120;

let reported = 0;
function reportHeight() {
  const height = Math.ceil(main.getBoundingClientRect().height);
  if (height !== reported) sendToApp(`HEIGHT_${height}`);
  reported = height;
}

const INDENTED = 'ul,ol,menu,dir,dd,blockquote';
/** The deepest nesting that our editor writes. */
const LEVELS = 9;
const QUOTES = 3;

/**
 * Removes the indent of levels that are nested too deeply. Otherwise a line could shrink to one character, and the
 * article would be endlessly high.
 */
function limitIndents() {
  for (const block of article.querySelectorAll(INDENTED)) {
    const around: Element[] = [];
    for (let one: Element | null | undefined = block; one; one = one.parentElement?.closest(INDENTED)) around.push(one);
    const quotes = around.filter(({tagName}) => tagName === 'BLOCKQUOTE');
    const isQuote = block.tagName === 'BLOCKQUOTE';
    block.classList.toggle('level', around.length > LEVELS || (isQuote && quotes.length > QUOTES));
  }
}

/** Shows the content, under a title when there is one: `appendContent(content)` or `appendContent(title, content)`. */
function appendContent(...texts: string[]) {
  const [content, title = ''] = texts.reverse();
  heading.textContent = title;
  heading.hidden = !title;
  article.innerHTML = sanitizeHtml(content);
  limitIndents();
  // `ResizeObserver` doesn't run in an iframe below the screen. Without this call, the page would jump when the user
  // scrolls to the iframe.
  reportHeight();
  size.observe(main);
}

const size = new ResizeObserver(reportHeight);

/**
 * Sets a picture's style once it has loaded or failed. Until then, the page reserves the space that the picture will
 * probably need.
 */
function settle({target, type}: Event) {
  if (!(target instanceof HTMLImageElement)) return;
  target.className = type === 'error' ? 'missing' : target.naturalWidth < SMALL_PICTURE ? 'small' : 'shown';
  reportHeight();
}
// these events don't bubble, but they can be captured
article.addEventListener('load', settle, true);
article.addEventListener('error', settle, true);

addEventListener('click', event => {
  const tapped = event.target as Element;
  const link = tapped.closest('[href]');
  const picture = tapped.closest('img')?.getAttribute('src');
  if (link) {
    event.preventDefault();
    sendToApp(`URL:${link.getAttribute('href')}`);
  } else if (picture && !picture.includes('data:image')) sendToApp(`ImageView_${picture.replace(/\?[^?]*$/, '')}`);
});

exposeToApp({appendContent});
sendToApp('CONTENT');
