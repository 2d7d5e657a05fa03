import type {ReactNode} from 'react';
import {currentPage} from '@/app/router/navigation';
import type {AlertDialogProps} from './AlertDialog';
import {canShow} from './guidance/registry';
import type {GuidanceParams} from './guidance/types';
import {hideOverlay, type Slot, showOverlay} from './slots';

interface PageOptions {
  /** Set if the dialog or card doesn't belong to the current page. Otherwise it closes when another page opens. */
  staysOnPageChange?: boolean;
}

const showOnPage = (slot: Slot, {staysOnPageChange, ...params}: PageOptions & (AlertDialogProps | GuidanceParams)) =>
  showOverlay(slot, {...params, pageId: staysOnPageChange ? undefined : currentPage()});

/** Shows a dialog above everything else; does nothing without `onConfirm`. */
export const showDialog = (params?: AlertDialogProps & PageOptions) => {
  if (params?.onConfirm) showOnPage('dialog', {...params, isOpen: true});
};

export const hideDialog = () => hideOverlay('dialog');

/** Shows a guide card instead of the current one. Ignores cards without content: the user couldn't close them. */
export const showGuidance = (params: GuidanceParams & PageOptions = {}) => {
  if (canShow(params.guidanceType)) showOnPage('guidance', params);
};

export const hideGuide = () => hideOverlay('guidance');

/** Shows a `ModalBox` above the scenes. An open box disables all scenes, so inside a scene it would be unusable. */
export const showSheet = (children: ReactNode) => showOverlay('sheet', {children, pageId: currentPage()});

export const hideSheet = () => hideOverlay('sheet');
