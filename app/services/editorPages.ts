import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';

interface EditorPage {
  /** Called when a save or publish of this text has ended, or when the backend's version was fetched. */
  onAnswer(): void;
  /** Called when the text was published and its draft is deleted: from now on the page edits the article `feedId`. */
  onPublished(feedId: string): void;
  /** Inserts a picture that was picked before the page opened. `address` comes from `storePicture`. */
  insertPicture(address: string, place: PicturePlace): void;
}

/** The open publish pages by `textId`; if a text has several, the last one. */
const pages = new Map<string, EditorPage>();

export const editorPageOf = (textId: string) => pages.get(textId);

export const registerEditorPage = (textId: string, page: EditorPage) => void pages.set(textId, page);

export function unregisterEditorPage(textId: string, page: EditorPage) {
  if (pages.get(textId) === page) pages.delete(textId);
}
