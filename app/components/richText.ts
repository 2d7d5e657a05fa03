import {IMAGE_TAG} from '@/app/services/HtmlTextUtils';

const entities: Record<string, string> = {amp: '&', quot: '"', '#39': "'", apos: "'", lt: '<', gt: '>'};
const readEntities = (text: string) => text.replace(/&(#?\w+);/g, (entity, name) => entities[name] ?? entity);

/** The part after the last "?" only sets the size and the format of a picture. */
const withoutQuery = (address: string) => address.replace(/\?[^?]*$/, '');

const enlarged = (address: string) => ({url: `${address}?imageView2/0/w/500/format/jpg`});

const BLANK = '&nbsp;';

/** Replaces the white space at either end of a text with `&nbsp;`: web pages don't show normal spaces there. */
export function keepOuterSpaces(text: string): string {
  const inner = text.trim();
  if (!inner) return text && BLANK;
  return `${text.startsWith(inner) ? '' : BLANK}${inner}${text.endsWith(inner) ? '' : BLANK}`;
}

/** All pictures of a text for the viewer, and the position of the tapped one. */
export function picturesToView(html: string, tapped: string) {
  if (!html) return {imageUrls: [enlarged(tapped)], index: 0};
  const addresses = Array.from(
    html.matchAll(IMAGE_TAG),
    ([, doubleQuoted, singleQuoted]) => doubleQuoted ?? singleQuoted,
  )
    .filter(address => address !== undefined)
    .map(address => withoutQuery(readEntities(address)))
    .filter(address => !address.includes('data:image'));
  return {imageUrls: addresses.map(enlarged), index: Math.max(0, addresses.lastIndexOf(tapped))};
}
