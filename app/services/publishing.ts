/** What an editor holds: the pages around it only read this. */
export interface PublishValue {
  /** `localPath` while the picture waits for its upload: see `keepPicture`. */
  cover: {localPath: string; url: string};
  title: string;
  /** HTML. */
  content: string;
  wordCount: number;
}

/** The editor as the publish page knows it. */
export interface PublishEditor {
  readonly publishValue: PublishValue;
  hideKeyboard(): void;
  /** Uploads the pictures that still wait for it; false when some are left. */
  uploadPictures(): Promise<boolean>;
  /** Editors whose value comes on request take what to do with it, then the request. */
  setPublishValueCallback?(request: {params: PublishParams; callback: (params: PublishParams) => void}): void;
  getPublishValue?(): void;
}

export interface Published {
  feedId: string;
  tags: string[];
  ctrbTags: string[];
}

/** Where a text goes, said by the page that asked for it. */
export interface PublishParams {
  tags?: string[];
  /** Each names a group: see `contributionOf`. */
  ctrbTags?: string[];
  privacy?: boolean;
  subCategory?: string;
  isGlobal?: boolean;
  /** Called once when the publish has ended; without an argument after a failure. */
  callback?: (published?: Published) => void;
}

export type HandlePublish = (params: PublishParams) => void;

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

/** The same group, publicly or not. */
export const withPublicity = (text: string, isPublic: boolean) => contributionText({...contributionOf(text), isPublic});

/** The same group as another kind, such as homework of a class. */
export const withKind = (text: string, kind: string) => contributionText({...contributionOf(text), kind});
