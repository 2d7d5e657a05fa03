import {Keyboard} from 'react-native';

const pages = new Set<() => void>();

/** Web pages that are written in: the system takes the keyboard only from fields of our own. Answers how to end that. */
export function onHideKeyboard(giveUpCaret: () => void): () => void {
  pages.add(giveUpCaret);
  return () => void pages.delete(giveUpCaret);
}

/** The router and the overlays do so before anything comes in that the keyboard would cover. */
export function hideKeyboard() {
  for (const giveUpCaret of pages) giveUpCaret();
  Keyboard.dismiss();
}
