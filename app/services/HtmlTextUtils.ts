import {screen} from '@/app/platform/screen';

type Html = string | null | undefined;

/**
 * A picture's tag with its address, in double or in single quotes. One without an address matches too, up to its end:
 * if it didn't, the search would begin anew inside it, and a long text of such tags would take hours.
 */
export const IMAGE = /<img\b(?:(?=[^>]*>)[^>]*?\ssrc\s*=\s*(?:"([^"]*)"|'([^']*)')[^>]*>|[^>]*)/gi;

// A link's script is read three times: as an attribute, as an address and as a text of the script. These characters
// would change on the way, or end the text and run as script.
const toLink = (address: string) =>
  address.replace(/["'`\\<>%&]/g, sign => `%5Cx${sign.charCodeAt(0).toString(16).toUpperCase()}`);

function linkedImage(tag: string, doubleQuoted?: string, singleQuoted?: string): string {
  const source = doubleQuoted ?? singleQuoted;
  if (source === undefined || source.includes('data:image')) return tag;
  const isGif = source.includes('.gif') || source.includes('.GIF');
  // one that was copied from an article has its size already
  const shown = isGif
    ? source
    : `${source.replace(SERVED_SIZE, '')}?imageView2/0/h/${Math.round(screen.width)}/q/100/format/jpeg`;
  const link = `javascript:WebViewBridge.send('ImageView_${toLink(source)}')`;
  return `<a href="${link}"><img class="img" src="${shown.replace(/"/g, '&quot;')}"/></a>`;
}

/** Text for a single-quoted script text. */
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

/** What an escaped text says. */
export const readEscaped = (text: string): string =>
  text.replace(/\\([\s\S])/g, (_, sign) => (sign === 'n' ? '\n' : sign));

/** An article for the web view: its pictures fit the page and report a tap. */
export const formatHtml = (html: Html): string => replaceEscape(html?.replace(IMAGE, linkedImage));

const LINKED_IMAGE =
  /<a href="javascript:WebViewBridge\.send\('ImageView_[^"]*'\)"><img (?:class="img" )?src="([^"]*)"\/?><\/a>/g;
const SERVED_SIZE = /(?:\?imageView2\/0\/h\/\d+\/q\/100\/format\/jpeg)+$/;

const isEscaped = (text: string) => !/[\\'\n]/.test(text.replace(/\\[\\'n]/g, ''));

/** The article that `formatHtml` was given: what is edited and saved again must not be wrapped once more each time. */
export function unformatHtml(formatted: Html): string {
  if (!formatted || !isEscaped(formatted)) return formatted ?? '';
  let html = readEscaped(formatted);
  // earlier versions saved what they had been given
  for (let before = ''; before !== html; ) {
    before = html;
    html = html.replace(LINKED_IMAGE, (_, address) => `<img src="${address.replace(SERVED_SIZE, '')}">`);
  }
  return html;
}

/** The words alone. A "<" without an end is no tag. */
export const delHtmlTag = (html: Html): string =>
  (html ?? '').replace(/&nbsp;/g, ' ').replace(/<[^>]*>?/g, tag => (tag.endsWith('>') ? '' : tag));

const SIGNS: Record<string, string> = {'&lt;': '<', '&gt;': '>', '&quot;': '"', '&#39;': "'", '&amp;': '&'};

/** What the abstract of an article says: it was cut out of HTML, where some signs stand in other words. */
export const abstractWords = (abstract: Html): string =>
  (abstract ?? '').replace(/&(?:lt|gt|quot|#39|amp);/g, sign => SIGNS[sign]);

const TAG =
  /<\/?(?:[abipsu]|br|big|blockquote|center|code|dd|del|div|dl|dt|em|font|h[1-6]|hr|img|ins|li|ol|pre|section|small|span|strike|strong|sub|sup|table|tbody|td|th|thead|tr|ul)(?:\s+[\w:-]+\s*=\s*(?:"[^"]*"|'[^']*'|[^\s"'<>]+))*\s*\/?>/gi;

/** The words of a short text that may have come from a web page, or been typed: only what is surely a tag goes. */
export const iGetInnerText = (html: Html): string => (html ?? '').replace(/&nbsp;/g, ' ').replace(TAG, '');
