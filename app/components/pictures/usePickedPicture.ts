import {useEffect, useState} from 'react';
import {findPicture, isPickedAddress} from '@/app/services/pickedPictures';

/** Returns an address that can be shown, even for a picture that isn't uploaded yet. */
export function usePickedPicture(address?: string): string | undefined {
  const [found, setFound] = useState<{address: string; picture?: string}>();
  useEffect(() => {
    if (isPickedAddress(address)) findPicture(address).then(picture => setFound({address, picture}));
  }, [address]);
  if (!isPickedAddress(address)) return address;
  return found?.address === address ? found.picture : undefined;
}
