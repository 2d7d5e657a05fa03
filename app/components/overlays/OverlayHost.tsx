import {StyleSheet, View} from 'react-native';
import {SceneGuard} from '@/app/router/SceneGuard';
import {useLoaded} from '@/packages/common/useLoaded';
import {AlertDialog} from './AlertDialog';
import {emptySlot, type Overlay, useOverlays} from './slots';
import {ToastView} from './ToastView';

/** The cards with their pictures come when the first one shows; toasts must show without a network. */
export const loadGuidance = () => import('./guidance/GuidanceModal').then(({GuidanceModal}) => GuidanceModal);

function GuidanceView(props: object) {
  const {value: GuidanceModal} = useLoaded(loadGuidance);
  return GuidanceModal && <GuidanceModal {...props} />;
}

const views = {toast: ToastView, dialog: AlertDialog, guidance: GuidanceView};

/** Stands above the scenes and shows what `showToast`, `showDialog` and `showGuidance` ask for. */
export function OverlayHost() {
  const overlays = useOverlays();
  return (
    <View accessibilityViewIsModal={overlays.some(({slot}) => slot !== 'toast')} style={styles.host}>
      {overlays.map(({slot, key, props}: Overlay) => {
        const View = views[slot];
        return (
          <SceneGuard key={key} onFailed={() => emptySlot(slot)}>
            <View {...props} />
          </SceneGuard>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({host: {...StyleSheet.absoluteFill, pointerEvents: 'box-none'}});
