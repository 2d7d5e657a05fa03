import {isSafari} from './isSafari';

/** Safari takes no composed word any more in a field that was emptied under one, unless its text was deleted there first. */
export function emptyField(field: unknown) {
  if (!isSafari || field !== document.activeElement) return;
  (field as HTMLTextAreaElement).select();
  document.execCommand('delete');
}
