import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';

/** Tracks where the menu bar is. It isn't React state, so that scrolling re-renders only `PinnedBar`. */
export function createMenuBarTracker() {
  let barTop = Number.POSITIVE_INFINITY;
  let offset = 0;
  let isPinned = false;
  let showPinned = (_isPinned: boolean) => {};

  const update = () => {
    const isPast = offset > barTop;
    if (isPast === isPinned) return;
    isPinned = isPast;
    showPinned(isPast);
  };
  return {
    top: () => barTop,
    onPinned(show: (isPinned: boolean) => void) {
      showPinned = show;
    },
    setTop(top: number) {
      barTop = top;
      update();
    },
    scroll(y: number) {
      offset = y;
      update();
    },
    /** Distance between the top of the page and the open menu, which covers the menu bar. */
    menuTop: () => Math.max(barTop - offset, 0) + NAV_BAR_HEIGHT,
  };
}

export type MenuBarTracker = ReturnType<typeof createMenuBarTracker>;
