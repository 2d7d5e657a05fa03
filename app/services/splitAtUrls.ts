import {urlRegExp} from './CommonUtils';

interface Part {
  text: string;
  isAddress?: boolean;
}

const SEARCHED = 3000;

/**
 * Splits a text at its URLs, so that they can be shown as links. URLs after the first `SEARCHED` characters stay plain
 * text: thousands of links would block the page for seconds.
 */
export function splitAtUrls(text: string): Part[] {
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
