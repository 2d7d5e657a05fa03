import {useEffect, useRef} from 'react';
import {currentPageId, navigation} from '@/app/router/navigation';

/**
 * Calls `onLeft` when `pageId` isn't the current page any more: a link or a notice can open another page below an
 * overlay.
 */
export function useOnPageChange(pageId: string | undefined, onLeft: () => void) {
  const latest = useRef(onLeft);
  useEffect(() => {
    latest.current = onLeft;
  });
  useEffect(() => {
    if (!pageId) return;
    const look = () => currentPageId() !== pageId && latest.current();
    // the user may have left the page while the code of the overlay was loading
    look();
    return navigation.addListener('state', look);
  }, [pageId]);
}
