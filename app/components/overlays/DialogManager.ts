import type {ReactNode} from 'react';
import {currentScene} from '@/app/router/navigation';
import type {AlertDialogProps} from './AlertDialog';
import {canShow} from './guidance/registry';
import type {GuidanceParams} from './guidance/types';
import {emptySlot, fillSlot} from './slots';

/** Asks over everything else; does nothing without `onConfirm`. */
export const showDialog = (params?: AlertDialogProps) => {
  if (params?.onConfirm) fillSlot('dialog', {...params, isOpen: true});
};

export const hideDialog = () => emptySlot('dialog');

/** Shows a guide card in place of the one that is up. One whose content isn't there could not be closed. */
export const showGuidance = (params: GuidanceParams = {}) => {
  if (canShow(params.guidanceType)) fillSlot('guidance', params);
};

/** Closes the guide card. */
export const hideGuide = () => emptySlot('guidance');

/**
 * Shows a modal box that a page brings itself: within the page it would lie under the presses that it holds off. It goes
 * with its page.
 */
export const showSheet = (children: ReactNode) => fillSlot('sheet', {children, sceneId: currentScene()?.id});

export const hideSheet = () => emptySlot('sheet');
