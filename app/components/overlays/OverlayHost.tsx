import type {ReactNode} from 'react';
import {SceneErrorBoundary} from '@/app/router/SceneErrorBoundary';
import {useLazyModule} from '@/packages/common/useLazyModule';
import {AlertDialog} from './AlertDialog';
import {hideOverlay, type Overlay, useOverlays} from './slots';
import {ToastView} from './ToastView';
import {useOnPageChange} from './useOnPageChange';

/** Guide cards load when the first one shows, because of their pictures. Toasts must also show without a network. */
export const loadGuidance = () => import('./guidance/GuidanceModal').then(({GuidanceModal}) => GuidanceModal);

function GuidanceView(props: object) {
  const {value: GuidanceModal} = useLazyModule(loadGuidance);
  return GuidanceModal && <GuidanceModal {...props} />;
}

function SheetView({children, pageId}: {children?: ReactNode; pageId?: string}) {
  useOnPageChange(pageId, () => hideOverlay('sheet'));
  return children;
}

const views = {toast: ToastView, dialog: AlertDialog, guidance: GuidanceView, sheet: SheetView};

/**
 * Shows the overlays of `showToast`, `showDialog`, `showGuidance` and `showSheet` above the scenes. It has no view of
 * its own: an open `ModalBox` hides its siblings from screen readers, and these have to be the scenes.
 */
export function OverlayHost() {
  return useOverlays().map(({slot, key, props}: Overlay) => {
    const View = views[slot];
    return (
      <SceneErrorBoundary key={key} onFailed={() => hideOverlay(slot)}>
        <View {...props} />
      </SceneErrorBoundary>
    );
  });
}
