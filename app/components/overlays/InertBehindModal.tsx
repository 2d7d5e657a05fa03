import {type ReactNode, useEffect, useSyncExternalStore} from 'react';
import {createSignal} from '@/app/router/createSignal';
import {InertWhenCovered} from '@/app/router/InertWhenCovered';

let openModals = 0;
const {send, subscribe} = createSignal();

function count(more: number) {
  openModals += more;
  send();
}

/** Whether a dialog, a card or another `ModalBox` is open. */
export const isAnyModalOpen = () => openModals > 0;

/** Counts an open modal, so that `InertBehindModal` disables the scenes. */
export function useRegisterModal(isUp: boolean) {
  useEffect(() => {
    if (!isUp) return;
    count(1);
    return () => count(-1);
  }, [isUp]);
}

/** Wraps the scenes. While a modal is open, keyboards and screen readers can't reach them. */
export const InertBehindModal = ({children}: {children: ReactNode}) => (
  <InertWhenCovered isCovered={useSyncExternalStore(subscribe, isAnyModalOpen, isAnyModalOpen)}>
    {children}
  </InertWhenCovered>
);
