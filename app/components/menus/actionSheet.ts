import {Colors} from '@/app/constants/Theme';
import {open} from '@/app/router';
import {hideKeyboard} from '../form/hideKeyboard';

/** Opens the sheet with these labels; the last one is its own row for leaving it. */
export function openActionSheet(labels: string[], presses: ((() => unknown) | undefined)[] = []) {
  const operations = labels.slice(0, -1).map((text, index) => ({
    text,
    color: Colors.mainColor,
    event: () => {
      hideKeyboard();
      presses[index]?.();
    },
  }));
  open('ACTION_SHEET', {operations});
}

/** The same with each label beside what it does, and the usual row for leaving. */
export const openEntries = (entries: (readonly [text: string, press: () => unknown])[]) =>
  openActionSheet(
    [...entries.map(([text]) => text), '取消'],
    entries.map(([, press]) => press),
  );

/** What the owner of a sheet opens it with. */
export interface ActionSheetHandle {
  actionSheet: {show(): void};
}
