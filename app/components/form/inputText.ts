export const InputTypes = {
  NICKNAME: 'nickname',
  PHONE: 'phone',
  PASSWORD: 'password',
  INVITE_CODE: 'inviteCode',
  CLASS_NUMBER: 'class_number',
  INPUT_MONEY: 'input_money',
} as const;

export type InputType = (typeof InputTypes)[keyof typeof InputTypes];

const withoutSpace = (text: string) => text.replace(/\s+/g, '');

const cleaning: Record<InputType, (text: string) => string> = {
  // while Chinese is being typed some keyboards part the syllables with other white space, which has to stay
  [InputTypes.NICKNAME]: text => (text.includes(' ') ? withoutSpace(text) : text),
  // phones write "+86 138 0013 8000", with invisible signs around what is copied from a contact
  [InputTypes.PHONE]: text => text.replace(/[\s\u202a-\u202e]+/g, '').replace(/^\+86/, ''),
  [InputTypes.PASSWORD]: withoutSpace,
  [InputTypes.INVITE_CODE]: text => text.replace(/\W/g, '').toUpperCase(),
  [InputTypes.CLASS_NUMBER]: text => text.replace(/\D/g, ''),
  [InputTypes.INPUT_MONEY]: cleanMoney,
};

/** What a field of this type makes of a typed text. */
export const cleanInput = (text: string, type: InputType | '' = ''): string => (type ? cleaning[type](text) : text);

const MOST_MONEY = '999.99';

function cleanMoney(text: string): string {
  const [whole, ...cents] = text
    // Chinese keyboards write these
    .replace(/[。．]/g, '.')
    .replace(/[^\d.]/g, '')
    .replace(/^\./, '')
    .replace(/\.{2,}/g, '.')
    .replace(/^0{2,}/, '0')
    .split('.');
  const yuan = whole.replace(/^0+(?=\d)/, '');
  const money = cents.length ? `${yuan}.${cents.join('').slice(0, 2)}` : yuan;
  return Number(money) >= 1000 ? MOST_MONEY : money;
}

/** The text cut to a number of characters; one outside the usual plane counts once. */
export const codeNumber = (text: string, limit: number): string => Array.from(text).slice(0, limit).join('');

/** Cuts a text that became too long where something was put in, as the system does: what stands behind that stays. */
export function cutTo(limit: number, typed: string, before: string): {kept: string; gone: string} {
  if (typed.length <= limit) return {kept: typed, gone: ''};
  let behind = 0;
  while (behind < Math.min(before.length, limit) && typed.at(-1 - behind) === before.at(-1 - behind)) behind += 1;
  const end = typed.length - behind;
  // a sign that takes two places stays whole or goes
  const head = typed.slice(0, limit - behind).replace(/[\uD800-\uDBFF]$/, '');
  return {kept: head + typed.slice(end), gone: typed.slice(head.length, end)};
}

/** Stores what was typed without its blanks; lines stay lines. */
export const removeSpace = (text: string): string => text.replace(/[^\S\r\n]/g, '');

/** The same for sentences, in which English words stay apart. */
export const removeSpareSpace = (text: string): string =>
  text.replace(/([!-~À-ɏ]?)[^\S\r\n]+(?=([!-~À-ɏ]?))/g, (_, before, after) => before + (before && after && ' '));

/** Whether a name holds signs that the backend refuses in names. */
export const validateSpecialCharacters = (text: string): boolean => /[^\p{L}\p{N}_-]/u.test(text);
