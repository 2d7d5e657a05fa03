import type {Ref} from 'react';
import {useHandle} from '../useHandle';
import {type ActionSheetHandle, openActionSheet} from './actionSheet';

interface ActionSheetMenuProps {
  /** The labels; the last one cancels. */
  buttonTexts: string[];
  buttonClicks?: ((() => unknown) | undefined)[];
  ref?: Ref<ActionSheetHandle>;
}

/** An action sheet, which its owner opens with `ref.current.actionSheet.show()`. */
export function ActionSheetMenu({buttonTexts, buttonClicks, ref}: ActionSheetMenuProps) {
  useHandle(ref, {actionSheet: {show: () => openActionSheet(buttonTexts, buttonClicks)}});
  return null;
}
