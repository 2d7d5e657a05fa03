import {urlRegExp} from './CommonUtils';

interface Part {
  text: string;
  isAddress?: boolean;
}

/** A text with the web addresses in it apart. */
export function partsOf(text: string): Part[] {
  const parts: Part[] = [];
  let end = 0;
  for (const {0: address, index} of text.matchAll(urlRegExp())) {
    if (index > end) parts.push({text: text.slice(end, index)});
    parts.push({text: address, isAddress: true});
    end = index + address.length;
  }
  return [...parts, {text: text.slice(end)}];
}
