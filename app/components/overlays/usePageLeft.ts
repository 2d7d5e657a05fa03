import {useEffect, useRef} from 'react';
import {currentPage, navigation} from '@/app/router/navigation';

/** Calls when another page shows than the given one: a notice or a link can open it under what lies over the pages. */
export function usePageLeft(pageId: string | undefined, onLeft: () => void) {
  const latest = useRef(onLeft);
  useEffect(() => {
    latest.current = onLeft;
  });
  useEffect(() => {
    if (!pageId) return;
    const look = () => currentPage() !== pageId && latest.current();
    // the code of what lies over the page may have come after he went on
    look();
    return navigation.addListener('state', look);
  }, [pageId]);
}
