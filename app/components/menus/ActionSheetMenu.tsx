import type {Ref} from 'react';
import {useHandle} from '../useHandle';
import {type ActionSheetHandle, openActionSheet} from './actionSheet';

interface ActionSheetMenuProps {
  /** The last label is left out, because the sheet has its own entry for cancelling. */
  buttonTexts: string[];
  buttonClicks?: ((() => unknown) | undefined)[];
  ref?: Ref<ActionSheetHandle>;
}

/** An action sheet, which its owner opens with `ref.current.actionSheet.show()`. */
export function ActionSheetMenu({buttonTexts, buttonClicks, ref}: ActionSheetMenuProps) {
  useHandle(ref, {actionSheet: {show: () => openActionSheet(buttonTexts, buttonClicks)}});
  return null;
}
