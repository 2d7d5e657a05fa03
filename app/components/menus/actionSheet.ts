import {Colors} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {open} from '@/app/router';

type Entry = readonly [text: string, press: () => unknown, color?: string];

/** The colour of an entry that deletes something or has to stand out. */
export const WARNING_COLOR = Colors.Kermes;

/** Opens an action sheet with these entries and the usual one to cancel. */
export function openActionSheetWith(entries: readonly Entry[]) {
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

/**
 * Opens an action sheet whose labels and press handlers are two lists. The last label is left out, because the sheet
 * has its own entry for cancelling.
 */
export const openActionSheet = (labels: string[], presses: ((() => unknown) | undefined)[] = []) =>
  openActionSheetWith(labels.slice(0, -1).map((text, index) => [text, () => presses[index]?.()]));

export interface ActionSheetHandle {
  actionSheet: {show(): void};
}
