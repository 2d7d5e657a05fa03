import {useSyncExternalStore} from 'react';
import {hideKeyboard} from '@/app/platform/keyboard';
import {createSignal} from '@/app/router/createSignal';

export type Slot = 'toast' | 'dialog' | 'guidance' | 'sheet';

export interface Overlay {
  slot: Slot;
  key: number;
  props: any;
}

/** The overlays above the scenes; the last one is on top. There is at most one of each kind. */
let overlays: Overlay[] = [];
const {send, subscribe} = createSignal();
let lastKey = 0;

function change(next: Overlay[]) {
  overlays = next;
  send();
}

/** Replaces the overlay of the same kind, without an animation. */
export function showOverlay(slot: Slot, props: object) {
  // a toast doesn't interrupt typing
  if (slot !== 'toast') hideKeyboard();
  lastKey += 1;
  change([...overlays.filter(each => each.slot !== slot), {slot, key: lastKey, props}]);
}

export function hideOverlay(slot: Slot) {
  if (isOverlayShown(slot)) change(overlays.filter(each => each.slot !== slot));
}

export const isOverlayShown = (slot: Slot) => overlays.some(each => each.slot === slot);

export const useOverlays = () =>
  useSyncExternalStore(
    subscribe,
    () => overlays,
    () => overlays,
  );
