/**
 * A group that an article is contributed to. Its string form, a `ctrbTag`, is "plate_<id>_1_<name>"; 1 means public.
 */
export interface Contribution {
  /**
   * "plate", "interest" (a column), "classSite" (a class), "campus" (a school), "activity" or "corpus". ":homework" is
   * appended for homework.
   */
  kind: string;
  /** For a corpus "<corpus id>:<class id>". */
  id: string;
  isPublic: boolean;
  name: string;
}

export function parseContribution(text: string): Contribution {
  const [kind = '', id = '', flag, ...name] = text.split('_');
  // a name may contain the separator
  return {kind, id, isPublic: flag === '1', name: name.join('_')};
}

export const formatContribution = ({kind, id, isPublic, name}: Contribution) =>
  `${kind}_${id}_${isPublic ? 1 : 0}_${name}`;

export const isHomework = (text: string) => parseContribution(text).kind.includes(':homework');

/** Compares only the ids, because groups can be renamed. */
export const isSameGroup = (one: string, other: string) => parseContribution(one).id === parseContribution(other).id;

const withoutName = (text: string) => text.split('_', 3).join('_');

/** Removes repeated contributions to a group, even if it was renamed in between. */
export const withoutDuplicates = (texts: string[]) =>
  texts.filter((text, index) => texts.findIndex(other => withoutName(other) === withoutName(text)) === index);

export const withVisibility = (text: string, isPublic: boolean) =>
  formatContribution({...parseContribution(text), isPublic});

/** Changes the kind, for example from a class to its homework. */
export const withKind = (text: string, kind: string) => formatContribution({...parseContribution(text), kind});
