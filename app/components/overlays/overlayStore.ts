import {useSyncExternalStore} from 'react';
import {hideKeyboard} from '@/app/platform/keyboard';
import {createSignal} from '@/app/router/createSignal';

export type OverlayKind = 'toast' | 'dialog' | 'guidance' | 'sheet';

export interface Overlay {
  kind: OverlayKind;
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
export function showOverlay(kind: OverlayKind, props: object) {
  // a toast doesn't interrupt typing
  if (kind !== 'toast') hideKeyboard();
  lastKey += 1;
  change([...overlays.filter(each => each.kind !== kind), {kind, key: lastKey, props}]);
}

export function hideOverlay(kind: OverlayKind) {
  if (isOverlayShown(kind)) change(overlays.filter(each => each.kind !== kind));
}

export const isOverlayShown = (kind: OverlayKind) => overlays.some(each => each.kind === kind);

export const useOverlays = () =>
  useSyncExternalStore(
    subscribe,
    () => overlays,
    () => overlays,
  );
