import {ToastAndroid} from 'react-native';
import {osName} from './os';

/** Shows one of Android's own toasts. iOS has none. */
export function showSystemToast(text: string) {
  if (osName === 'android') ToastAndroid.show(text, ToastAndroid.SHORT);
}
