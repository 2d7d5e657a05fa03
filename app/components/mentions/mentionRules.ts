/** A user who can be mentioned. The mention is "@", the nickname and one space. */
export interface MentionUser {
  id: string;
  nickname?: string;
}

export interface MentionPiece {
  text: string;
  isMention: boolean;
}

type Range = readonly [start: number, end: number];

export interface MentionText<User extends MentionUser = MentionUser> {
  content: string;
  /** The users who are mentioned in the text. */
  activeUsers: readonly User[];
  pieces: readonly MentionPiece[];
  /** The start and the end of each mention; the end isn't included. */
  ranges: readonly Range[];
  /** The position of the cursor after the last edit. */
  cursor: number;
}

/** Matches no line breaks, because these stay as they were typed. */
const BLANKS = /^[^\S\n\r]+/;

export const mentionOf = ({nickname = ''}: MentionUser) => `@${nickname} `;

export const findMentions = <User extends MentionUser>(content = '', users: readonly User[] = []): MentionText<User> =>
  changeText({content: '', activeUsers: users, pieces: [], ranges: [], cursor: 0}, content);

/**
 * Applies an edit to a text. Exactly one space follows a mention, and nobody is mentioned twice. Deleting a part of a
 * mention deletes all of it; typing inside a mention makes it plain text.
 */
export function changeText<User extends MentionUser>(old: MentionText<User>, text: string): MentionText<User> {
  if (text === old.content) return old;
  const {added, broken, ...edit} = editBetween(old, text);
  const start = added ? edit.start : Math.min(edit.start, ...broken.map(range => range[0]));
  const end = added ? edit.end : Math.max(edit.end, ...broken.map(range => range[1]));
  const content = old.content.slice(0, start) + added + old.content.slice(end);
  const shift = start + added.length - end;
  const ranges = old.ranges
    .filter(range => !broken.includes(range))
    .map((range): Range => (range[0] < end ? range : [range[0] + shift, range[1] + shift]));
  return tidy(findNew({content, ranges, cursor: start + added.length}, added, old), old.activeUsers);
}

type Draft = Pick<MentionText, 'content' | 'ranges' | 'cursor'>;

/** Returns where a text was edited, and which mentions the edit has broken. */
function editBetween({content, ranges}: Draft, text: string) {
  const shorter = Math.min(content.length, text.length);
  let before = 0;
  while (before < shorter && content[before] === text[before]) before += 1;
  let behind = 0;
  while (behind < shorter && content[content.length - 1 - behind] === text[text.length - 1 - behind]) behind += 1;
  const edit = (start: number, left: number) => {
    const end = content.length - left;
    const broken = ranges.filter(range => range[0] < end && range[1] > start);
    return {start, end, added: text.slice(start, text.length - left), broken};
  };
  // if two neighbouring letters are equal, either may be the edited one: choose the one that breaks fewer mentions
  const last = edit(before, Math.min(behind, shorter - before));
  return last.broken.length ? leastBroken(last, edit(Math.min(before, shorter - behind), behind)) : last;
}

const leastBroken = <E extends {broken: readonly Range[]}>(one: E, other: E) =>
  other.broken.length < one.broken.length ? other : one;

export const addedText = (old: MentionText, text: string): string => editBetween(old, text).added;

/** Finds the mentions that an edit has added. */
function findNew(text: Draft, added: string, old: MentionText): Draft {
  const {content, ranges, cursor} = text;
  const start = cursor - added.length;
  const found: Range[] = [];
  for (const mention of added ? mentionsOf(old.activeUsers) : []) {
    const at = content.indexOf(mention, Math.max(start - mention.length + 1, 0));
    const end = at + mention.length;
    if (at < 0 || at >= cursor || [...ranges, ...found].some(range => range[0] < end && range[1] > at)) continue;
    if (!ranges.some(range => content.slice(...range) === mention)) found.push([at, end]);
    // removes a repeated mention, but only if the edit added nothing else
    else if (at <= start && end >= cursor && countOf(mention, content) > countOf(mention, old.content))
      return without(text, at, end);
  }
  return found.length ? {...text, ranges: [...ranges, ...found].sort((one, other) => one[0] - other[0])} : text;
}

const mentionsOf = (users: readonly MentionUser[]) => new Set(users.filter(({nickname}) => nickname).map(mentionOf));

const countOf = (mention: string, text: string) => text.split(mention).length;

const without = ({content, ranges}: Draft, start: number, end: number): Draft => ({
  content: content.slice(0, start) + content.slice(end),
  ranges: ranges.map(range => (range[0] < end ? range : [range[0] + start - end, range[1] + start - end])),
  cursor: start,
});

/** Leaves one space after each mention. */
function tidy<User extends MentionUser>({content, ranges, cursor}: Draft, users: readonly User[]): MentionText<User> {
  const pieces: MentionPiece[] = [];
  const left: Range[] = [];
  let [done, length, moved] = [0, 0, cursor];
  const add = (text: string, isMention = false) => {
    if (text) pieces.push({text, isMention});
    length += text.length;
  };
  const addPlain = (end?: number) => {
    const text = content.slice(done, end);
    const blanks = done ? (BLANKS.exec(text)?.[0].length ?? 0) : 0;
    moved -= Math.min(blanks, Math.max(cursor - done, 0));
    add(text.slice(blanks));
  };
  for (const [start, end] of ranges) {
    addPlain(start);
    left.push([length, length + end - start]);
    add(content.slice(start, end), true);
    done = end;
  }
  addPlain();
  const mentioned = new Set(pieces.filter(({isMention}) => isMention).map(({text}) => text));
  return {
    content: pieces.map(({text}) => text).join(''),
    activeUsers: users.filter(user => mentioned.has(mentionOf(user))),
    pieces,
    ranges: left,
    cursor: moved,
  };
}

/** Inserts a mention at a position, unless the user is already mentioned. */
export function insertMention<User extends MentionUser>(old: MentionText<User>, user: User, at: number) {
  if (old.activeUsers.some(({id}) => id === user.id)) return old;
  const known = {...old, activeUsers: [...old.activeUsers, user]};
  return changeText(known, old.content.slice(0, at) + mentionOf(user) + old.content.slice(at));
}

export const isInsideMention = ({ranges}: MentionText, at: number) =>
  ranges.some(([start, end]) => at > start && at < end);
