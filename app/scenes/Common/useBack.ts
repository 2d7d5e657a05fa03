import {useCallback, useEffect} from 'react';
import {isAnyUp} from '@/app/components/overlays/UnderBoxes';
import {onBackButton} from '@/app/platform/backButton';
import {pop} from '@/app/router';

/** Leads where the opener said, also from the system's back button. */
export function useBack(popActionName: string | undefined, isShowing: () => boolean) {
  const back = useCallback(() => pop({popActionName}), [popActionName]);
  // a card can have come before the page: the press is for the card then
  useEffect(() => onBackButton(() => isShowing() && !isAnyUp() && back()), [isShowing, back]);
  return back;
}
