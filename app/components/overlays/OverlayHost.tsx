import type {ComponentType} from 'react';
import {StyleSheet, View} from 'react-native';
import {AlertDialog} from './AlertDialog';
import {GuidanceModal} from './guidance/GuidanceModal';
import {type Slot, useOverlays} from './slots';
import {ToastView} from './ToastView';

const views: Record<Slot, ComponentType<any>> = {toast: ToastView, dialog: AlertDialog, guidance: GuidanceModal};

/** Stands above the scenes and shows what `showToast`, `showDialog` and `showGuidance` ask for. */
export function OverlayHost() {
  const overlays = useOverlays();
  return (
    <View accessibilityViewIsModal={overlays.some(({slot}) => slot !== 'toast')} style={styles.host}>
      {overlays.map(({slot, key, props}) => {
        const Overlay = views[slot];
        return <Overlay key={key} {...props} />;
      })}
    </View>
  );
}

const styles = StyleSheet.create({host: {...StyleSheet.absoluteFill, pointerEvents: 'box-none'}});
