import {useEffect, useRef} from 'react';
import {currentPage, navigation} from '@/app/router/navigation';

/** Calls when another page shows than the given one: a notice or a link can open it under what lies over the pages. */
export function usePageLeft(pageId: string | undefined, onLeft: () => void) {
  const latest = useRef(onLeft);
  useEffect(() => {
    latest.current = onLeft;
  });
  useEffect(
    () => (pageId ? navigation.addListener('state', () => currentPage() !== pageId && latest.current()) : undefined),
    [pageId],
  );
}
