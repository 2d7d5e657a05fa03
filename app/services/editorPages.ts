import type {PicturePlace} from '@/packages/content/model/records/feed/Draft';

interface EditorPage {
  /** Called when a save or publish of this text has ended, or when the backend's version was fetched. */
  onAnswer(): void;
  /** Called when the text is an article at the backend and its draft is deleted: further changes edit the article. */
  onPublished(feedId: string): void;
  /** Adds a picture that was picked before the page opened; the address is from `storePicture`. */
  takePicture(address: string, place: PicturePlace): void;
}

/** The open publish pages by `textId`; if a text has several, the last one. */
const pages = new Map<string, EditorPage>();

export const editorPageOf = (textId: string) => pages.get(textId);

export const registerEditorPage = (textId: string, page: EditorPage) => void pages.set(textId, page);

export function unregisterEditorPage(textId: string, page: EditorPage) {
  if (pages.get(textId) === page) pages.delete(textId);
}
