import type {ReactNode} from 'react';
import {currentPageId} from '@/app/router/navigation';
import type {AlertDialogProps} from './AlertDialog';
import {hasGuidanceContent} from './guidance/registry';
import type {GuidanceParams} from './guidance/types';
import {hideOverlay, type OverlayKind, showOverlay} from './overlayStore';

interface PageOptions {
  /** Set if the dialog or card doesn't belong to the current page. Otherwise it closes when another page opens. */
  staysOnPageChange?: boolean;
}

const showOnPage = (
  kind: OverlayKind,
  {staysOnPageChange, ...params}: PageOptions & (AlertDialogProps | GuidanceParams),
) => showOverlay(kind, {...params, pageId: staysOnPageChange ? undefined : currentPageId()});

/** Shows a dialog above everything else; does nothing without `onConfirm`. */
export const showDialog = (params?: AlertDialogProps & PageOptions) => {
  if (params?.onConfirm) showOnPage('dialog', {...params, isOpen: true});
};

export const hideDialog = () => hideOverlay('dialog');

/** Shows a guide card instead of the current one. Ignores cards without content: the user couldn't close them. */
export const showGuidance = (params: GuidanceParams & PageOptions = {}) => {
  if (hasGuidanceContent(params.guidanceType)) showOnPage('guidance', params);
};

/** Closes the card that `showGuidance` has opened. */
export const hideGuide = () => hideOverlay('guidance');

/** Shows a `ModalBox` above the scenes. An open box disables all scenes, so inside a scene it would be unusable. */
export const showSheet = (children: ReactNode) => showOverlay('sheet', {children, pageId: currentPageId()});

export const hideSheet = () => hideOverlay('sheet');
