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
  // without a normal space nothing is removed: some keyboards put other white space into an unfinished Chinese word
  [InputTypes.NICKNAME]: text => (text.includes(' ') ? withoutSpace(text) : text),
  // phones write "+86 138 0013 8000", and numbers copied from a contact have invisible direction marks around them
  [InputTypes.PHONE]: text => text.replace(/[\s\u202a-\u202e]+/g, '').replace(/^\+86/, ''),
  [InputTypes.PASSWORD]: withoutSpace,
  [InputTypes.INVITE_CODE]: text => text.replace(/\W/g, '').toUpperCase(),
  [InputTypes.CLASS_NUMBER]: text => text.replace(/\D/g, ''),
  [InputTypes.INPUT_MONEY]: cleanMoney,
};

/** Removes what a field of this type doesn't allow. */
export const cleanInput = (text: string, type: InputType | '' = ''): string => (type ? cleaning[type](text) : text);

const MOST_MONEY = '999.99';

function cleanMoney(text: string): string {
  const [whole, ...cents] = text
    // the decimal points of Chinese keyboards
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

/** Cuts a text to `limit` code points. An emoji that consists of several, such as 👍🏽, may be cut apart. */
export const codeNumber = (text: string, limit: number): string => Array.from(text).slice(0, limit).join('');

/** Shortens a text that became too long by an insertion. Like the system, this cuts only the inserted part. */
export function truncateInsertion(limit: number, typed: string, before: string): {kept: string; gone: string} {
  if (typed.length <= limit) return {kept: typed, gone: ''};
  let behind = 0;
  while (behind < Math.min(before.length, limit) && typed.at(-1 - behind) === before.at(-1 - behind)) behind += 1;
  const end = typed.length - behind;
  // most emojis take two positions in the string: don't leave half of one
  const head = typed.slice(0, limit - behind).replace(/[\uD800-\uDBFF]$/, '');
  return {kept: head + typed.slice(end), gone: typed.slice(head.length, end)};
}

/** Removes spaces, but not line breaks. */
export const removeSpace = (text: string): string => text.replace(/[^\S\r\n]/g, '');

/** Like `removeSpace`, but keeps one space between English words. */
export const collapseSpaces = (text: string): string =>
  text.replace(/([!-~À-ɏ]?)[^\S\r\n]+(?=([!-~À-ɏ]?))/g, (_, before, after) => before + (before && after && ' '));

/** Whether a name contains characters that the backend refuses. */
export const validateSpecialCharacters = (text: string): boolean => /[^\p{L}\p{N}_-]/u.test(text);
