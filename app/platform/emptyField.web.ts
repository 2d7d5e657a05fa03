import {isSafari} from './isSafari';

/**
 * Deletes the field's text with a command. If a focused field is emptied otherwise during a composition, Safari accepts
 * no further compositions in the field.
 */
export function emptyField(field: unknown) {
  if (!isSafari || field !== document.activeElement) return;
  (field as HTMLTextAreaElement).select();
  document.execCommand('delete');
}
