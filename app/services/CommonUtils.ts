export {generateUUID} from '@/packages/common/ids';
export {trimString} from '@/packages/common/trimString';
export * from './changes';
export * from './imageAddresses';
export * from './times';

type Text = string | null | undefined;

/** Several empty lines as one: a hundred of them would push away what others wrote. */
export const closedUp = (text: Text): string => (text ?? '').replace(/\n\s*\n/g, '\n\n');

/** The beginning of a text. A sign that takes two places stays whole or goes: half of one is no text. */
export const beginningOf = (text: string, length: number): string =>
  text.slice(0, length).replace(/[\uD800-\uDBFF]$/, '');

/** Only spaces and line feeds count as blank. */
export const removeBlankfromString = (text: Text): string => (text ?? '').replace(/[ \n]/g, '');

export const checkBlankSpace = (text: Text): boolean => !removeBlankfromString(text);

export const getNumFromString = (text: Text): number => Number.parseInt((text ?? '').replace(/\D/g, ''), 10);

/** Finds web addresses; new each time, since it remembers where the last match ended. */
export const urlRegExp = () => /https?:\/\/[-a-z0-9+&@#/%?=~_|!:,.;]*[-a-z0-9+&@#/%=~_|]/gim;

export interface TextPart {
  text: string;
  isBlue?: boolean;
}

/** A text cut up so that a search key in it can be shown in another colour. */
export function constructData(key: Text, text: Text): TextPart[] {
  if (!text || !key) return [{text: text ?? ''}];
  const pattern = new RegExp(`(${key.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')})`, 'gi');
  const parts = text.split(pattern).map((part, index) => (index % 2 ? {text: part, isBlue: true} : {text: part}));
  return parts.at(-1)?.text ? parts : parts.slice(0, -1);
}

/** A large number in few characters: 1.50K, 2.0W. */
export function transformBigNum(value?: number | string): string {
  const number = Math.trunc(Number(value)) || 0;
  if (number >= 10000) return `${(number / 10000).toFixed(1)}W`;
  return number >= 1000 ? `${(number / 1000).toFixed(2)}K` : String(number);
}
