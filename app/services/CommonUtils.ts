export {generateUUID} from '@/packages/common/ids';
export {trimString} from '@/packages/common/trimString';
export * from './changes';
export * from './imageAddresses';
export * from './times';

type Text = string | null | undefined;

/** Reduces several empty lines to one: a hundred of them would push everything else off the screen. */
export const collapseEmptyLines = (text: Text): string => (text ?? '').replace(/\n\s*\n/g, '\n\n');

/** The first `length` characters of a text, without half a surrogate pair at the end. */
export const truncate = (text: string, length: number): string => text.slice(0, length).replace(/[\uD800-\uDBFF]$/, '');

/** Only spaces and line feeds count as blank. */
export const removeBlankfromString = (text: Text): string => (text ?? '').replace(/[ \n]/g, '');

/** Whether a text is empty or has only spaces and line feeds. */
export const checkBlankSpace = (text: Text): boolean => !removeBlankfromString(text);

export const getNumFromString = (text: Text): number => Number.parseInt((text ?? '').replace(/\D/g, ''), 10);

/**
 * Matches URLs in a text. Returns a new expression for each call, because a global one continues after its last match.
 */
export const urlRegExp = () => /https?:\/\/[-a-z0-9+&@#/%?=~_|!:,.;]*[-a-z0-9+&@#/%=~_|]/gim;

export interface TextPart {
  text: string;
  isBlue?: boolean;
}

/** Splits a text so that the search key in it can be highlighted. */
export function constructData(key: Text, text: Text): TextPart[] {
  if (!text || !key) return [{text: text ?? ''}];
  const pattern = new RegExp(`(${key.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')})`, 'gi');
  const parts = text.split(pattern).map((part, index) => (index % 2 ? {text: part, isBlue: true} : {text: part}));
  return parts.at(-1)?.text ? parts : parts.slice(0, -1);
}

/** Shortens a large number: 1500 becomes "1.50K", and 20000 becomes "2.0W" (W: ten thousand). */
export function transformBigNum(value?: number | string): string {
  const number = Math.trunc(Number(value)) || 0;
  if (number >= 10000) return `${(number / 10000).toFixed(1)}W`;
  return number >= 1000 ? `${(number / 1000).toFixed(2)}K` : String(number);
}
