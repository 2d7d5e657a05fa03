import {BackHandler} from 'react-native';

/** Calls on each press of the system's back button; answering false leaves the press to the system. */
export function onBackButton(handle: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handle);
  return () => subscription.remove();
}

export const exitApp = () => BackHandler.exitApp();
