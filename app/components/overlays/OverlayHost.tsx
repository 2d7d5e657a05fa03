import type {ReactNode} from 'react';
import {SceneGuard} from '@/app/router/SceneGuard';
import {useLoaded} from '@/packages/common/useLoaded';
import {AlertDialog} from './AlertDialog';
import {emptySlot, type Overlay, useOverlays} from './slots';
import {ToastView} from './ToastView';
import {usePageLeft} from './usePageLeft';

/** The cards with their pictures come when the first one shows; toasts must show without a network. */
export const loadGuidance = () => import('./guidance/GuidanceModal').then(({GuidanceModal}) => GuidanceModal);

function GuidanceView(props: object) {
  const {value: GuidanceModal} = useLoaded(loadGuidance);
  return GuidanceModal && <GuidanceModal {...props} />;
}

function SheetView({children, pageId}: {children?: ReactNode; pageId?: string}) {
  usePageLeft(pageId, () => emptySlot('sheet'));
  return children;
}

const views = {toast: ToastView, dialog: AlertDialog, guidance: GuidanceView, sheet: SheetView};

/**
 * Stands above the scenes and shows what `showToast`, `showDialog` and `showGuidance` ask for. It has no view of its own:
 * a modal box keeps a screen reader from what stands beside it, and that has to be the scenes.
 */
export function OverlayHost() {
  return useOverlays().map(({slot, key, props}: Overlay) => {
    const View = views[slot];
    return (
      <SceneGuard key={key} onFailed={() => emptySlot(slot)}>
        <View {...props} />
      </SceneGuard>
    );
  });
}
