import type {ReactNode} from 'react';
import {currentScene} from '@/app/router/navigation';
import {hideKeyboard} from '../form/hideKeyboard';
import type {AlertDialogProps} from './AlertDialog';
import {canShow} from './guidance/registry';
import type {GuidanceParams} from './guidance/types';
import {emptySlot, fillSlot, type Slot} from './slots';

/** On a phone the keyboard would lie over the buttons at its foot. */
function cover(slot: Slot, props: object) {
  hideKeyboard();
  fillSlot(slot, props);
}

/** Asks over everything else; does nothing without `onConfirm`. */
export const showDialog = (params?: AlertDialogProps) => {
  if (params?.onConfirm) cover('dialog', {...params, isOpen: true});
};

export const hideDialog = () => emptySlot('dialog');

/** Shows a guide card in place of the one that is up. One whose content isn't there could not be closed. */
export const showGuidance = (params: GuidanceParams = {}) => {
  if (canShow(params.guidanceType)) cover('guidance', params);
};

/** Closes the guide card. */
export const hideGuide = () => emptySlot('guidance');

/**
 * Shows a modal box that a page brings itself: within the page it would lie under the presses that it holds off. It goes
 * with its page.
 */
export const showSheet = (children: ReactNode) => cover('sheet', {children, sceneId: currentScene()?.id});

export const hideSheet = () => emptySlot('sheet');
