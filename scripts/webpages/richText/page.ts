import {offer, tell} from '../bridge';
import {clean} from '../clean';

const main = document.querySelector('main')!;
const heading = document.querySelector('h1')!;
const article = document.querySelector('article')!;

const SMALL_PICTURE = 120;

let reported = 0;
function reportHeight() {
  const height = Math.ceil(main.getBoundingClientRect().height);
  if (height !== reported) tell(`HEIGHT_${height}`);
  reported = height;
}

const INDENTED = 'ul,ol,menu,dir,dd,blockquote';
/** As many as our editor writes. */
const LEVELS = 9;
const QUOTES = 3;

/** Each level leaves less room: with enough of them a line holds one sign, and the article never ends. */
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
  article.innerHTML = clean(content);
  limitIndents();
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
