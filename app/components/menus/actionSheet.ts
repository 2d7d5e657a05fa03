import {Colors} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {open} from '@/app/router';

type Entry = readonly [text: string, press: () => unknown, color?: string];

/** Of an entry that takes something away or has to stand out. */
export const WARNING = Colors.Kermes;

/** Offers these at the foot of the page, and the usual row for leaving. */
export function openEntries(entries: readonly Entry[]) {
  open('ACTION_SHEET', {
    operations: entries.map(([text, press, color = Colors.mainColor]) => ({
      text,
      color,
      event: () => {
        hideKeyboard();
        press();
      },
    })),
  });
}

/** The same from two lists; the last label is the row for leaving. */
export const openActionSheet = (labels: string[], presses: ((() => unknown) | undefined)[] = []) =>
  openEntries(labels.slice(0, -1).map((text, index) => [text, () => presses[index]?.()]));

/** What the owner of a sheet opens it with. */
export interface ActionSheetHandle {
  actionSheet: {show(): void};
}
