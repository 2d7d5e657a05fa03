import {useCallback, useEffect} from 'react';
import {isAnyModalOpen} from '@/app/components/overlays/InertBehindModal';
import {onBackButton} from '@/app/platform/backButton';
import {pop} from '@/app/router';

/** Returns a handler that goes back to the scene `popActionName`. The system's back button does the same. */
export function useBack(popActionName: string | undefined, isShowing: () => boolean) {
  const back = useCallback(() => pop({popActionName}), [popActionName]);
  // a card that opened before the page lies above it: the press closes the card
  useEffect(() => onBackButton(() => isShowing() && !isAnyModalOpen() && back()), [isShowing, back]);
  return back;
}
