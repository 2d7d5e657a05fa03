import type {UserInfoFields} from '@/packages/user/records/UserInfo';

export interface Section {
  /** A letter, or `SEARCH` for the first section. */
  name: string;
  /** Scroll offset of the section's upper edge. */
  top: number;
  bottom: number;
}

interface RowPosition {
  key: string;
  top: number;
  height: number;
}

export type Entry = RowPosition &
  ({letter: string; user?: undefined} | {letter?: undefined; user?: UserInfoFields}) & {
    isLastOfLetter?: boolean;
  };

export const SEARCH = 'search';
export const SEARCH_HEIGHT = 44;
export const LETTER_HEIGHT = 22;
export const USER_HEIGHT = 56;

/** Builds the list: a link to the search, then each letter with its users. Fixed heights allow jumping to a letter. */
export function layOut(followInfo: {[letter: string]: readonly UserInfoFields[]}) {
  const entries: Entry[] = [{key: SEARCH, top: 0, height: SEARCH_HEIGHT}];
  const sections: Section[] = [];
  let top = SEARCH_HEIGHT;
  for (const [letter, users] of Object.entries(followInfo)) {
    if (!users.length) continue;
    const begin = top;
    entries.push({key: letter, letter, top, height: LETTER_HEIGHT});
    top += LETTER_HEIGHT;
    users.forEach((user, index) => {
      const isLastOfLetter = index === users.length - 1;
      entries.push({key: `${letter}:${user.id}`, user, isLastOfLetter, top, height: USER_HEIGHT});
      top += USER_HEIGHT;
    });
    sections.push({name: letter, top: begin, bottom: top});
  }
  if (sections.length) sections.unshift({name: SEARCH, top: 0, bottom: SEARCH_HEIGHT});
  return {entries, sections};
}

/** Index of the section at this scroll offset; where two sections meet, the second one. Returns -1 beyond the ends. */
export const sectionIndexAt = (sections: readonly Section[], offset: number) =>
  sections.findLastIndex(({top, bottom}) => top <= offset && offset <= bottom);
