interface OpenPage {
  /** The backend has answered. */
  onAnswer(): void;
}

/** The pages on which texts are written, the last one of each text. */
const pages = new Map<string, OpenPage>();

export const openPageOf = (textId: string) => pages.get(textId);

export const textOpens = (textId: string, page: OpenPage) => void pages.set(textId, page);

export function textCloses(textId: string, page: OpenPage) {
  if (pages.get(textId) === page) pages.delete(textId);
}
