import {isSafari} from './isSafari';

/**
 * Deletes the text of a focused field with a command. If the field were cleared in another way during a composition
 * (IME), Safari would accept no further compositions in it.
 */
export function clearFieldInSafari(field: unknown) {
  if (!isSafari || field !== document.activeElement) return;
  (field as HTMLTextAreaElement).select();
  document.execCommand('delete');
}
