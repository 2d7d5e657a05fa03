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

export const hideToast = () => emptySlot('toast');
