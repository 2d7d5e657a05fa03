import {useEffect, useState} from 'react';
import {readableAddress} from '@/app/platform/mediaFiles';

const isOutside = (address: string) => /^https?:/.test(address);

/** An address that can be shown: files kept on the device lie elsewhere after an update, or after the page has closed. */
export function useReadable(address?: string): string | undefined {
  const [found, setFound] = useState<{address: string; readable?: string}>();
  useEffect(() => {
    if (!address || isOutside(address)) return;
    let isGone = false;
    const set = (readable?: string) => !isGone && setFound({address, readable});
    readableAddress(address).then(set, () => set());
    return () => {
      isGone = true;
    };
  }, [address]);
  if (!address || isOutside(address)) return address;
  return found?.address === address ? found.readable : undefined;
}
