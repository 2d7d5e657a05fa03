import {useEffect, useRef} from 'react';
import {useIsClosed, useIsShowing} from '@/app/router';
import {cancelMarkRead, markReadSoon} from '@/app/services/chats';

interface NoticesPage {
  /** Whether the newest notices have loaded. */
  isLoaded: boolean;
  /** The number of conversations whose notices the page shows. The first notice of a new conversation increases it. */
  conversationCount: number;
  /** Marks the notices as read, and also later ones until `leave` is called. */
  enter: () => void;
  leave: () => void;
}

/**
 * Marks the notices of a page as read once the user can see them: if he leaves before they have loaded, they stay
 * unread. When the page closes, later notices count as unread again.
 */
export function useMarkAsRead({isLoaded, conversationCount, enter, leave}: NoticesPage) {
  const isClosed = useIsClosed();
  const isShowing = useIsShowing();
  const isEntered = useRef(false);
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

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs after each load, and when a conversation appears
  useEffect(() => {
    // the list also loads again after a reconnect, when another page may cover this one
    if (!isLoaded || !isShowing || isLeft.current) return;
    if (isEntered.current) enter();
    else markReadSoon(enter);
    isEntered.current = true;
  }, [isLoaded, isShowing, conversationCount]);
}
