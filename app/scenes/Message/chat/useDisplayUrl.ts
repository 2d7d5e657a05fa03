import {useEffect, useState} from 'react';
import {readableUrl} from '@/app/platform/mediaFiles';

const isOutside = (address: string) => /^https?:/.test(address);

/** Returns a URI to display. The URI of a stored file changes with app updates, and in browsers with each page load. */
export function useDisplayUrl(address?: string): string | undefined {
  const [found, setFound] = useState<{address: string; readable?: string}>();
  useEffect(() => {
    if (!address || isOutside(address)) return;
    let isGone = false;
    const set = (readable?: string) => !isGone && setFound({address, readable});
    readableUrl(address).then(set, () => set());
    return () => {
      isGone = true;
    };
  }, [address]);
  if (!address || isOutside(address)) return address;
  return found?.address === address ? found.readable : undefined;
}
