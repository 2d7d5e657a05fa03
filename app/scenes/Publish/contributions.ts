/** A group that a text is contributed to; written "plate_<id>_1_<name>". */
export interface Contribution {
  /** "plate", "interest", "classSite", "activity", "corpus"; homework says "classSite:homework". */
  kind: string;
  /** A corpus adds its group: "<corpus>:<group>". */
  id: string;
  isPublic: boolean;
  name: string;
}

export function contributionOf(text: string): Contribution {
  const [kind = '', id = '', flag, ...name] = text.split('_');
  // only a name may hold the separator
  return {kind, id, isPublic: flag === '1', name: name.join('_')};
}

export const contributionText = ({kind, id, isPublic, name}: Contribution) =>
  `${kind}_${id}_${isPublic ? 1 : 0}_${name}`;

export const isHomework = (text: string) => contributionOf(text).kind.includes(':homework');

/** A group that was renamed is still the same. */
export const isSameGroup = (one: string, other: string) => contributionOf(one).id === contributionOf(other).id;

const withoutName = (text: string) => text.split('_', 3).join('_');

/** Each contribution once, whatever its group was called at the time. */
export const withoutTwins = (texts: string[]) =>
  texts.filter((text, index) => texts.findIndex(other => withoutName(other) === withoutName(text)) === index);

/** The same group, publicly or not. */
export const withPublicity = (text: string, isPublic: boolean) => contributionText({...contributionOf(text), isPublic});

/** The same group as another kind, such as homework of a class. */
export const withKind = (text: string, kind: string) => contributionText({...contributionOf(text), kind});
