import {useEffect, useRef} from 'react';
import {useIsClosed} from '@/app/router';
import {dropEntering} from '@/app/services/chats';

/** What comes in later is new again, whichever way the page is closed. Answers whether it is. */
export function useLeaving(leave: () => void): {readonly current: boolean} {
  const isClosed = useIsClosed();
  const isLeft = useRef(false);
  const end = useRef(() => {
    // the next page may be open already when this one is gone
    if (isLeft.current) return;
    isLeft.current = true;
    dropEntering();
    leave();
  });
  useEffect(() => {
    if (isClosed) end.current();
  }, [isClosed]);
  useEffect(() => end.current, []);
  return isLeft;
}
