import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';

interface OpenPage {
  /** The backend has answered. */
  onAnswer(): void;
  /** An article of the backend says the same: there is no draft any more, and what is written from now on changes that. */
  onPublished(feedId: string): void;
  /** One that was picked before the page opened: see `keepPicture`. */
  takePicture(address: string, place: PicturePlace): void;
}

/** The pages on which texts are written, the last one of each text. */
const pages = new Map<string, OpenPage>();

export const openPageOf = (textId: string) => pages.get(textId);

export const textOpens = (textId: string, page: OpenPage) => void pages.set(textId, page);

export function textCloses(textId: string, page: OpenPage) {
  if (pages.get(textId) === page) pages.delete(textId);
}
