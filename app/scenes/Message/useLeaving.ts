import {useEffect, useRef} from 'react';
import {pop} from '@/app/router';
import {dropEntering} from '@/app/services/chats';

/** What comes in later is new again, whichever way the page is closed; the way back doesn't wait until it is gone. */
export function useLeaving(leave: () => void) {
  const isLeft = useRef(false);
  const end = useRef(() => {
    // the next page may be open already when this one is gone
    if (isLeft.current) return;
    isLeft.current = true;
    dropEntering();
    leave();
  });
  useEffect(() => end.current, []);
  const goBack = () => {
    end.current();
    pop();
  };
  return {isLeft, goBack};
}
