import {currentAccount} from '@/app/services/currentStore';
import {emptySlot, fillSlot} from './slots';

export interface ToastParams {
  text?: string;
  /** Anything else tells of a failure. */
  type?: 'success' | (string & {});
  /** In milliseconds. */
  duration?: number;
}

/** Shows a short message at the top; does nothing without a text. */
export const showToast = (params?: ToastParams) => {
  if (params?.text) fillSlot('toast', params);
};

/** Toasts for whoever uses the device now: the next person hears nothing of how it ended. */
export function toastsForUser() {
  const user = currentAccount();
  return (params?: ToastParams) => {
    if (currentAccount() === user) showToast(params);
  };
}

export const hideToast = () => emptySlot('toast');
