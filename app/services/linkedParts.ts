import {urlRegExp} from './CommonUtils';

interface Part {
  text: string;
  isAddress?: boolean;
}

const SEARCHED = 3000;

/**
 * Separates the web addresses from the rest of a text, but only near its beginning: thousands of links would block the
 * page for seconds.
 */
export function partsOf(text: string): Part[] {
  const parts: Part[] = [];
  let end = 0;
  for (const {0: address, index} of text.matchAll(urlRegExp())) {
    if (index > SEARCHED) break;
    if (index > end) parts.push({text: text.slice(end, index)});
    parts.push({text: address, isAddress: true});
    end = index + address.length;
  }
  return [...parts, {text: text.slice(end)}];
}
