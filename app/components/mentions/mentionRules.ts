/** Somebody who can be mentioned: "@", the nickname and one blank. */
export interface MentionUser {
  id: string;
  nickname?: string;
}

export interface MentionPiece {
  text: string;
  isMention: boolean;
}

/** A text with the people mentioned in it. */
export interface MentionText<User extends MentionUser = MentionUser> {
  content: string;
  /** Everybody who was ever chosen for it. */
  allUsers: readonly User[];
  /** Those whose mention stands in it now. */
  activeUsers: readonly User[];
  pieces: readonly MentionPiece[];
  /** Where the marked mentions begin and end, the end not included. */
  ranges: readonly (readonly [number, number])[];
}

const TOKEN = /@\S+\s+/;
const isToken = (text: string) => new RegExp(`^${TOKEN.source}$`).test(text);

export const tokenOf = ({nickname = ''}: MentionUser) => `@${nickname} `;

/** A text as it comes in, with the people who are mentioned in it. */
export const mentionText = <User extends MentionUser>(content = '', users: readonly User[] = []): MentionText<User> =>
  changeText({content: '', allUsers: users, activeUsers: users, pieces: [], ranges: []}, content);

/**
 * What becomes of a text by an edit. Each mention keeps exactly one blank behind it, and stands once. When the text gets
 * shorter, what is left of a mention without its blank goes as a whole.
 */
export function changeText<User extends MentionUser>(old: MentionText<User>, text: string): MentionText<User> {
  if (text === old.content) return old;
  const isShrinking = text.length < old.content.length && old.allUsers.length > 0;
  const clean = (part: string) => (isShrinking ? withoutRemains(part, old.allUsers) : part);

  const activeUsers: User[] = [];
  const pieces: MentionPiece[] = [];
  const add = (part: string, isMention = false) => part && pieces.push({text: part, isMention});
  for (const {text: part, isToken: isWhole} of cut(text)) {
    if (!isWhole) {
      add(clean(part));
      continue;
    }
    const trimmed = `${clean(part).trim()} `;
    const start = Math.max(trimmed.lastIndexOf('@'), 0);
    add(trimmed.slice(0, start));
    const mention = trimmed.slice(start);
    const users = old.activeUsers.filter(user => user.nickname && mention.includes(tokenOf(user)));
    for (const user of users) if (!activeUsers.includes(user)) activeUsers.push(user);
    const isTwice = users.length > 0 && pieces.some(piece => piece.isMention && piece.text === mention);
    if (!isTwice) add(mention, users.length > 0);
  }

  let end = 0;
  const ranges: [number, number][] = [];
  for (const piece of pieces) {
    if (piece.isMention) ranges.push([end, end + piece.text.length]);
    end += piece.text.length;
  }
  return {content: pieces.map(piece => piece.text).join(''), allUsers: old.allUsers, activeUsers, pieces, ranges};
}

/** Puts a mention where the cursor was; who is mentioned already isn't again. */
export function insertMention<User extends MentionUser>(old: MentionText<User>, user: User, at: number) {
  const has = (users: readonly User[]) => users.some(({id}) => id === user.id);
  if (has(old.activeUsers)) return old;
  const known = {
    ...old,
    activeUsers: [...old.activeUsers, user],
    allUsers: has(old.allUsers) ? old.allUsers : [...old.allUsers, user],
  };
  return changeText(known, old.content.slice(0, at) + tokenOf(user) + old.content.slice(at));
}

/** How much of a text stands behind the place where it was edited: there the cursor is. */
export function lengthBehindEdit(before: string, after: string) {
  const shorter = Math.min(before.length, after.length);
  let start = 0;
  while (start < shorter && before[start] === after[start]) start += 1;
  let behind = 0;
  while (behind < shorter - start && before.at(-1 - behind) === after.at(-1 - behind)) behind += 1;
  return behind;
}

export const isInsideMention = ({ranges}: MentionText, at: number) =>
  ranges.some(([start, end]) => at > start && at < end);

function cut(text: string) {
  const parts: {text: string; isToken: boolean}[] = [];
  let rest = text;
  for (let found = TOKEN.exec(rest); found; found = TOKEN.exec(rest)) {
    parts.push({text: rest.slice(0, found.index), isToken: false}, {text: found[0], isToken: true});
    rest = rest.slice(found.index + found[0].length);
  }
  parts.push({text: rest, isToken: false});
  return parts;
}

/** Takes out the names that lost the blank behind them. */
function withoutRemains(text: string, users: readonly MentionUser[]) {
  const [first, ...others] = text.split('@');
  const cleaned = others.filter(Boolean).map(other => {
    const part = `@${other}`;
    if (isToken(part)) return part;
    return users.reduce((left, {nickname}) => (nickname ? left.replace(`@${nickname}`, () => '') : left), part);
  });
  return first + cleaned.join('');
}
