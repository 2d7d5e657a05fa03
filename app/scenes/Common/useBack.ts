import {useCallback, useEffect} from 'react';
import {isAnyModalOpen} from '@/app/components/overlays/InertBehindModal';
import {onBackButton} from '@/app/platform/backButton';
import {pop} from '@/app/router';

/** Returns a handler that goes back to the scene `popActionName`. The system's back button does the same. */
export function useBack(popActionName: string | undefined, isShowing: () => boolean) {
  const back = useCallback(() => pop({popActionName}), [popActionName]);
  // a dialog or card that opened before this page still lies above it, and the back button must close that one first
  useEffect(() => onBackButton(() => isShowing() && !isAnyModalOpen() && back()), [isShowing, back]);
  return back;
}
