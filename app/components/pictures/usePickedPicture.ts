import {useEffect, useState} from 'react';
import {findPicture, isPickedAddress} from '@/app/services/pickedPictures';

/**
 * Returns a URI that can be shown: `address`, or a `data:` URI if the picture isn't uploaded yet. Undefined until the
 * picture has been read from the device.
 */
export function usePickedPicture(address?: string): string | undefined {
  const [found, setFound] = useState<{address: string; picture?: string}>();
  useEffect(() => {
    if (isPickedAddress(address)) findPicture(address).then(picture => setFound({address, picture}));
  }, [address]);
  if (!isPickedAddress(address)) return address;
  return found?.address === address ? found.picture : undefined;
}
