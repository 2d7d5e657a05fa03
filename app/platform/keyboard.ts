import {Keyboard} from 'react-native';

const editors = new Set<() => void>();

/**
 * Calls `blurEditor` on each `hideKeyboard`: `Keyboard.dismiss` only works for native fields, not for editors in web
 * views. Returns a function that removes `blurEditor`.
 */
export function onHideKeyboard(blurEditor: () => void): () => void {
  editors.add(blurEditor);
  return () => void editors.delete(blurEditor);
}

/** Closes the keyboard, also that of an editor in a web view. */
export function hideKeyboard() {
  for (const blurEditor of editors) blurEditor();
  Keyboard.dismiss();
}
