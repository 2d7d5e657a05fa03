import {type ReactNode, useEffect, useSyncExternalStore} from 'react';
import {createSignal} from '@/app/router/createSignal';
import {Reachable} from '@/app/router/Reachable';

let boxesUp = 0;
const {send, subscribe} = createSignal();

function count(more: number) {
  boxesUp += more;
  send();
}

/** Whether a dialog or a card is up. */
export const isAnyUp = () => boxesUp > 0;

/** A box that is up tells so: what lies under it waits. */
export function useCovering(isUp: boolean) {
  useEffect(() => {
    if (!isUp) return;
    count(1);
    return () => count(-1);
  }, [isUp]);
}

/** Holds the scenes, which are out of reach while a dialog or a card is up. */
export const UnderBoxes = ({children}: {children: ReactNode}) => (
  <Reachable isCovered={useSyncExternalStore(subscribe, isAnyUp, isAnyUp)}>{children}</Reachable>
);
