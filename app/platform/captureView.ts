import type {View} from 'react-native';
import {isBrowser} from './os';

/** Saves a view as a PNG file and returns its URI. */
export async function captureView(view: View): Promise<string> {
  const {captureRef} = await import('react-native-view-shot');
  return captureRef(view, {format: 'png', quality: 1, result: isBrowser ? 'data-uri' : 'tmpfile'});
}
