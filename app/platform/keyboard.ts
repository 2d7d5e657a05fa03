import {Keyboard} from 'react-native';

/** The web views in which somebody may be writing, each as what takes the caret out of it. */
const written = new Set<() => void>();

/** React Native knows only its own fields: a web view with an editor says here how to close its keyboard. */
export function onCloseKeyboard(giveUpCaret: () => void): () => void {
  written.add(giveUpCaret);
  return () => void written.delete(giveUpCaret);
}

/** Before something comes in that the keyboard would cover. */
export function closeKeyboard() {
  Keyboard.dismiss();
  for (const giveUpCaret of written) giveUpCaret();
}
