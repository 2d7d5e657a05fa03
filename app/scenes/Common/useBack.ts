import {useCallback, useEffect} from 'react';
import {onBackButton} from '@/app/platform/backButton';
import {pop} from '@/app/router';

/** Leads where the opener said, also from the system's back button. */
export function useBack(popActionName: string | undefined, isShowing: () => boolean) {
  const back = useCallback(() => pop({popActionName}), [popActionName]);
  useEffect(() => onBackButton(() => isShowing() && back()), [isShowing, back]);
  return back;
}
