import {screen} from '@/app/platform/screen';

type Html = string | null | undefined;

/**
 * Matches an `<img>` tag and its URL in double or single quotes. A tag without a URL must match too: otherwise the
 * search would start again inside it, which takes hours for a long text of such tags.
 */
export const IMAGE_TAG = /<img\b(?:(?=[^>]*>)[^>]*?\ssrc\s*=\s*(?:"([^"]*)"|'([^']*)')[^>]*>|[^>]*)/gi;

// Escapes a URL for the script in a link. The script is parsed three times: as an HTML attribute, as a URL and as
// JavaScript. Without escapes, characters of the picture's URL could end the string there and run as code.
const toLink = (address: string) =>
  address.replace(/["'`\\<>%&]/g, sign => `%5Cx${sign.charCodeAt(0).toString(16).toUpperCase()}`);

function linkedImage(tag: string, doubleQuoted?: string, singleQuoted?: string): string {
  const source = doubleQuoted ?? singleQuoted;
  if (source === undefined || source.includes('data:image')) return tag;
  const isGif = source.includes('.gif') || source.includes('.GIF');
  // replace the size parameter that a picture copied from an article already has
  const shown = isGif
    ? source
    : `${source.replace(SERVED_SIZE, '')}?imageView2/0/h/${Math.round(screen.width)}/q/100/format/jpeg`;
  const link = `javascript:WebViewBridge.send('ImageView_${toLink(source)}')`;
  return `<a href="${link}"><img class="img" src="${shown.replace(/"/g, '&quot;')}"/></a>`;
}

/** Escapes a text for a single-quoted string in a script. */
export function replaceEscape(text: Html): string {
  if (!text) return '';
  return text
    .replace(/[\b]/g, '&nbsp;')
    .replace(/\t/g, '&nbsp;&nbsp;&nbsp;&nbsp;')
    .replace(/[\v\f\r\u00a0\u2028\u2029\ufeff]/g, '')
    .replace(/\\'/g, "'")
    .replace(/[\\']/g, '\\$&')
    .replace(/\n/g, '\\n');
}

/** Removes the backslashes that `replaceEscape` has added. */
export const unescapeBackslashes = (text: string): string =>
  text.replace(/\\([\s\S])/g, (_, sign) => (sign === 'n' ? '\n' : sign));

/** Prepares an article for the web view: its pictures fit the page and report taps. */
export const formatHtml = (html: Html): string => replaceEscape(html?.replace(IMAGE_TAG, linkedImage));

const LINKED_IMAGE =
  /<a href="javascript:WebViewBridge\.send\('ImageView_[^"]*'\)"><img (?:class="img" )?src="([^"]*)"\/?><\/a>/g;
const SERVED_SIZE = /(?:\?imageView2\/0\/h\/\d+\/q\/100\/format\/jpeg)+$/;

const isEscaped = (text: string) => !/[\\'\n]/.test(text.replace(/\\[\\'n]/g, ''));

/** Reverses `formatHtml`. Without this, every edit would wrap the pictures in one more link. */
export function unformatHtml(formatted: Html): string {
  if (!formatted || !isEscaped(formatted)) return formatted ?? '';
  let html = unescapeBackslashes(formatted);
  // earlier versions saved formatted articles, some of them formatted several times
  for (let before = ''; before !== html; ) {
    before = html;
    html = html.replace(LINKED_IMAGE, (_, address) => `<img src="${address.replace(SERVED_SIZE, '')}">`);
  }
  return html;
}

/** Removes all tags. A "<" without a ">" isn't a tag. */
export const delHtmlTag = (html: Html): string =>
  (html ?? '').replace(/&nbsp;/g, ' ').replace(/<[^>]*>?/g, tag => (tag.endsWith('>') ? '' : tag));

const SIGNS: Record<string, string> = {'&lt;': '<', '&gt;': '>', '&quot;': '"', '&#39;': "'", '&amp;': '&'};

/** Decodes HTML entities such as `&lt;` in an article's abstract, which is an excerpt of its HTML. */
export const decodeEntities = (abstract: Html): string =>
  (abstract ?? '').replace(/&(?:lt|gt|quot|#39|amp);/g, sign => SIGNS[sign]);

const TAG =
  /<\/?(?:[abipsu]|br|big|blockquote|center|code|dd|del|div|dl|dt|em|font|h[1-6]|hr|img|ins|li|ol|pre|section|small|span|strike|strong|sub|sup|table|tbody|td|th|thead|tr|ul)(?:\s+[\w:-]+\s*=\s*(?:"[^"]*"|'[^']*'|[^\s"'<>]+))*\s*\/?>/gi;

/** Removes common HTML tags from a short text. Any other text after a "<" stays, because the user may have typed it. */
export const iGetInnerText = (html: Html): string => (html ?? '').replace(/&nbsp;/g, ' ').replace(TAG, '');
