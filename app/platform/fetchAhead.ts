import {Image} from 'react-native';
import type {Picture} from '@/app/img/picture';
import {firstPaint} from './firstPaint';
import {isBrowser} from './os';

/** A browser has a picture only from the network: one that shows when that is missing must be there before. */
export function fetchAhead(...pictures: Picture[]) {
  if (!isBrowser) return;
  firstPaint.then(() => {
    // without the network it is tried once more when it shows
    for (const picture of pictures) Image.prefetch((picture as {uri: string}).uri).catch(() => undefined);
  });
}
