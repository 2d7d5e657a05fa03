import type {ReactNode} from 'react';
import {currentPage} from '@/app/router/navigation';
import type {AlertDialogProps} from './AlertDialog';
import {canShow} from './guidance/registry';
import type {GuidanceParams} from './guidance/types';
import {emptySlot, fillSlot, type Slot} from './slots';

interface OverPage {
  /** For what belongs to no page; everything else goes when another one opens. */
  outlivesPage?: boolean;
}

const fillOverPage = (slot: Slot, {outlivesPage, ...params}: OverPage & (AlertDialogProps | GuidanceParams)) =>
  fillSlot(slot, {...params, pageId: outlivesPage ? undefined : currentPage()});

/** Asks over everything else; does nothing without `onConfirm`. */
export const showDialog = (params?: AlertDialogProps & OverPage) => {
  if (params?.onConfirm) fillOverPage('dialog', {...params, isOpen: true});
};

export const hideDialog = () => emptySlot('dialog');

/** Shows a guide card in place of the one that is up. One whose content isn't there could not be closed. */
export const showGuidance = (params: GuidanceParams & OverPage = {}) => {
  if (canShow(params.guidanceType)) fillOverPage('guidance', params);
};

/** Closes the guide card. */
export const hideGuide = () => emptySlot('guidance');

/** Shows a modal box that a page brings itself: within the page it would lie under the presses that it holds off. */
export const showSheet = (children: ReactNode) => fillSlot('sheet', {children, pageId: currentPage()});

export const hideSheet = () => emptySlot('sheet');
