import {useEffect, useState} from 'react';
import {findPicture, isPicked} from '@/app/services/pickedPictures';

/** An address that can be shown, also of a picture that isn't uploaded yet. */
export function usePickedPicture(address?: string): string | undefined {
  const [found, setFound] = useState<{address: string; picture?: string}>();
  useEffect(() => {
    if (isPicked(address)) findPicture(address).then(picture => setFound({address, picture}));
  }, [address]);
  if (!isPicked(address)) return address;
  return found?.address === address ? found.picture : undefined;
}
