import {BackHandler} from 'react-native';

/**
 * Calls `handle` on each press of the system's back button. If `handle` returns false, the system handles the press.
 * Returns a function that removes `handle`.
 */
export function onBackButton(handle: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handle);
  return () => subscription.remove();
}

export const exitApp = () => BackHandler.exitApp();
