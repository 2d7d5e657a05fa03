import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';

/** The content of an editor. Other components only read it. */
export interface PublishValue {
  /** `url` is empty until the picture is uploaded. `localPath` is its address on the device: see `storePicture`. */
  cover: {localPath: string; url: string};
  title: string;
  /** HTML. */
  content: string;
  wordCount: number;
}

/** The part of an editor that the publish page uses. */
export interface PublishEditor {
  readonly publishValue: PublishValue;
  hideKeyboard(): void;
  /** Uploads the remaining pictures; resolves with false if an upload has failed. */
  uploadPictures(): Promise<boolean>;
  /** Inserts a picture that `storePicture` has stored. */
  insertPicture(address: string, place: PicturePlace): void;
  /**
   * `getPublishValue` requests the current value from the web page; `callback` is called when the value has arrived.
   * The old editor has neither function, because its `publishValue` is always up to date.
   */
  setPublishValueCallback?(request: {params: PublishParams; callback: (params: PublishParams) => void}): void;
  getPublishValue?(): void;
}

export interface PublishResult {
  feedId: string;
  tags: string[];
  ctrbTags: string[];
}

/** Where and how a text is published. */
export interface PublishParams {
  tags?: string[];
  /** The groups that will show the text: see `parseContribution`. */
  ctrbTags?: string[];
  privacy?: boolean;
  subCategory?: string;
  isGlobal?: boolean;
  /** Called once when publishing has ended; without an argument if it has failed. */
  callback?: (published?: PublishResult) => void;
}

export type HandlePublish = (params: PublishParams) => void;
