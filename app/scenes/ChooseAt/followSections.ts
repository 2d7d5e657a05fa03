import type {UserInfoFields} from '@/packages/user/records/UserInfo';

export interface Section {
  /** A letter; the first one leads to the search. */
  name: string;
  /** Where it stands in the list. */
  top: number;
  bottom: number;
}

interface Place {
  key: string;
  top: number;
  height: number;
}

export type Entry = Place &
  ({letter: string; user?: undefined} | {letter?: undefined; user?: UserInfoFields}) & {
    isLastOfLetter?: boolean;
  };

export const SEARCH = 'search';
export const SEARCH_HEIGHT = 44;
export const LETTER_HEIGHT = 22;
export const USER_HEIGHT = 56;

/** The list: the way to the search, then each letter with its people. All rows have known heights, so that a letter can be jumped to. */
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

/** The section at the top of the view; where two meet, the lower one. Nothing beyond the ends. */
export const sectionAt = (sections: readonly Section[], offset: number) =>
  sections.findLastIndex(({top, bottom}) => top <= offset && offset <= bottom);
