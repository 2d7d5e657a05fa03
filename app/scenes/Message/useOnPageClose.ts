import {useEffect, useRef} from 'react';
import {useIsClosed} from '@/app/router';
import {cancelMarkRead} from '@/app/services/chats';

/** Calls `leave` once when the page closes, so that later notices count as unread. Returns whether it has closed. */
export function useOnPageClose(leave: () => void): {readonly current: boolean} {
  const isClosed = useIsClosed();
  const isLeft = useRef(false);
  const end = useRef(() => {
    // don't run again on unmount, when the next page may already be open
    if (isLeft.current) return;
    isLeft.current = true;
    cancelMarkRead();
    leave();
  });
  useEffect(() => {
    if (isClosed) end.current();
  }, [isClosed]);
  useEffect(() => end.current, []);
  return isLeft;
}
