import {useEffect, useState} from 'react';
import {findPicture, isPickedAddress} from '@/app/services/pickedPictures';

/** Returns `address`, or the `data:` URI of a picture that isn't uploaded yet (undefined until it is loaded). */
export function usePickedPicture(address?: string): string | undefined {
  const [found, setFound] = useState<{address: string; picture?: string}>();
  useEffect(() => {
    if (isPickedAddress(address)) findPicture(address).then(picture => setFound({address, picture}));
  }, [address]);
  if (!isPickedAddress(address)) return address;
  return found?.address === address ? found.picture : undefined;
}
