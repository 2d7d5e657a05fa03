import {Keyboard} from 'react-native';

const pages = new Set<() => void>();

/**
 * Registers an editor in a web view, since `Keyboard.dismiss` only works for native fields. Returns a function that
 * removes it.
 */
export function onHideKeyboard(giveUpCaret: () => void): () => void {
  pages.add(giveUpCaret);
  return () => void pages.delete(giveUpCaret);
}

/** Called by the router and the overlays before something opens that the keyboard would cover. */
export function hideKeyboard() {
  for (const giveUpCaret of pages) giveUpCaret();
  Keyboard.dismiss();
}
