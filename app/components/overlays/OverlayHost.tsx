import type {ReactNode} from 'react';
import {SceneErrorBoundary} from '@/app/router/SceneErrorBoundary';
import {useLazyModule} from '@/packages/common/useLazyModule';
import {AlertDialog} from './AlertDialog';
import {hideOverlay, type Overlay, useOverlays} from './overlayStore';
import {ToastView} from './ToastView';
import {useOnPageChange} from './useOnPageChange';

/**
 * The guide cards have many pictures, so they load only when the first card shows. Toasts and dialogs load at the app
 * start, because they must also show without a connection.
 */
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
 * Shows the overlays of `showToast`, `showDialog`, `showGuidance` and `showSheet` above the scenes. No `View` surrounds
 * them: an open `ModalBox` hides its sibling views from screen readers, and the scenes must be among these.
 */
export function OverlayHost() {
  return useOverlays().map(({kind, key, props}: Overlay) => {
    const View = views[kind];
    return (
      <SceneErrorBoundary key={key} onFailed={() => hideOverlay(kind)}>
        <View {...props} />
      </SceneErrorBoundary>
    );
  });
}
