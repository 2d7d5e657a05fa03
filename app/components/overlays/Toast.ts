import {hideOverlay, showOverlay} from './overlayStore';

export interface ToastParams {
  text?: string;
  /** All other values mean a failure. */
  type?: 'success' | (string & {});
  /** In milliseconds. */
  duration?: number;
}

/** Shows a short message at the top; does nothing without a text. */
export const showToast = (params?: ToastParams) => {
  if (params?.text) showOverlay('toast', params);
};

export const hideToast = () => hideOverlay('toast');
