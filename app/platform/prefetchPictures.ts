import {Image} from 'react-native';
import type {Picture} from '@/app/img/picture';
import {firstPaint} from './firstPaint';
import {isBrowser} from './os';

/** Loads pictures that must also show without a network. Phones have them on the device. */
export function prefetchPictures(...pictures: Picture[]) {
  if (!isBrowser) return;
  firstPaint.then(() => {
    // a picture that fails to load is requested again when it is shown
    for (const picture of pictures) Image.prefetch((picture as {uri: string}).uri).catch(() => undefined);
  });
}
