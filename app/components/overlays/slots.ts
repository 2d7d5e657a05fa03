import {useSyncExternalStore} from 'react';
import {hideKeyboard} from '@/app/platform/keyboard';
import {createSignal} from '@/app/router/createSignal';

export type Slot = 'toast' | 'dialog' | 'guidance' | 'sheet';

export interface Overlay {
  slot: Slot;
  key: number;
  props: any;
}

/** What lies over the scenes, the last one shown on top. A slot holds one overlay or none. */
let overlays: Overlay[] = [];
const {send, subscribe} = createSignal();
let lastKey = 0;

function change(next: Overlay[]) {
  overlays = next;
  send();
}

/** Takes away at once what the slot held, and shows something new in it. */
export function fillSlot(slot: Slot, props: object) {
  // who writes goes on beside a toast
  if (slot !== 'toast') hideKeyboard();
  lastKey += 1;
  change([...overlays.filter(each => each.slot !== slot), {slot, key: lastKey, props}]);
}

export function emptySlot(slot: Slot) {
  if (isFilled(slot)) change(overlays.filter(each => each.slot !== slot));
}

export const isFilled = (slot: Slot) => overlays.some(each => each.slot === slot);

export const useOverlays = () =>
  useSyncExternalStore(
    subscribe,
    () => overlays,
    () => overlays,
  );
