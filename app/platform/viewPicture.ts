import type {View} from 'react-native';
import {isBrowser} from './os';

/** Draws a view into a PNG file and answers where that lies. */
export async function pictureOf(view: View): Promise<string> {
  const {captureRef} = await import('react-native-view-shot');
  return captureRef(view, {format: 'png', quality: 1, result: isBrowser ? 'data-uri' : 'tmpfile'});
}
