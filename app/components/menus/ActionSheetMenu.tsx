import type {Ref} from 'react';
import {useHandle} from '../useHandle';
import {type ActionSheetHandle, openActionSheet} from './actionSheet';

interface ActionSheetMenuProps {
  /** The last one leaves the menu. */
  buttonTexts: string[];
  buttonClicks?: ((() => unknown) | undefined)[];
  ref?: Ref<ActionSheetHandle>;
}

/** A menu from the foot of the page; its owner opens it with `ref.current.actionSheet.show()`. */
export function ActionSheetMenu({buttonTexts, buttonClicks, ref}: ActionSheetMenuProps) {
  useHandle(ref, {actionSheet: {show: () => openActionSheet(buttonTexts, buttonClicks)}});
  return null;
}
