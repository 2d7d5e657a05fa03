import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';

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
  /** One that `keepPicture` has kept. */
  takePicture(address: string, place: PicturePlace): void;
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
