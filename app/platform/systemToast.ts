import {ToastAndroid} from 'react-native';
import {osName} from './os';

/** The short notice of Android; the other system has none. */
export function showSystemToast(text: string) {
  if (osName === 'android') ToastAndroid.show(text, ToastAndroid.SHORT);
}
