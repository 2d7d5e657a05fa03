import {useEffect, useRef} from 'react';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {useIsShowing} from '@/app/router';

/**
 * Stands in for a group that hasn't come. One that was deleted from a page above doesn't come any more: it is asked for
 * when one is back, which tells that it is gone.
 */
export function AwaitedGroup({onBack}: {onBack: () => void}) {
  const isShowing = useIsShowing();
  const wasShowing = useRef(isShowing);
  const latest = useRef(onBack);
  latest.current = onBack;
  useEffect(() => {
    if (isShowing && !wasShowing.current) latest.current();
    wasShowing.current = isShowing;
  }, [isShowing]);
  return <LoadingView />;
}
