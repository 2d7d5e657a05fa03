import type {ReactNode} from 'react';
import {currentPage} from '@/app/router/navigation';
import type {AlertDialogProps} from './AlertDialog';
import {canShow} from './guidance/registry';
import type {GuidanceParams} from './guidance/types';
import {hideOverlay, type Slot, showOverlay} from './slots';

interface OverPage {
  /** Set if the dialog or card doesn't belong to the current page. Otherwise it closes when another page opens. */
  staysOnPageChange?: boolean;
}

const fillOverPage = (slot: Slot, {staysOnPageChange, ...params}: OverPage & (AlertDialogProps | GuidanceParams)) =>
  showOverlay(slot, {...params, pageId: staysOnPageChange ? undefined : currentPage()});

/** Shows a dialog above everything else; does nothing without `onConfirm`. */
export const showDialog = (params?: AlertDialogProps & OverPage) => {
  if (params?.onConfirm) fillOverPage('dialog', {...params, isOpen: true});
};

export const hideDialog = () => hideOverlay('dialog');

/** Shows a guide card instead of the current one. Ignores cards without content: the user couldn't close them. */
export const showGuidance = (params: GuidanceParams & OverPage = {}) => {
  if (canShow(params.guidanceType)) fillOverPage('guidance', params);
};

export const hideGuide = () => hideOverlay('guidance');

/** Shows a `ModalBox` of a page. Inside the page it couldn't be pressed, because an open box disables all pages. */
export const showSheet = (children: ReactNode) => showOverlay('sheet', {children, pageId: currentPage()});

export const hideSheet = () => hideOverlay('sheet');
