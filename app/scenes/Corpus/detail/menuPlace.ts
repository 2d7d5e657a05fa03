import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';

/** Where the menu bar stands. Scrolling notes it here, and draws nothing but the copy that stays at the top. */
export function menuPlace() {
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
    /** Where the open menu covers the bar, within the page. */
    menuTop: () => Math.max(barTop - offset, 0) + NAV_BAR_HEIGHT,
  };
}

export type MenuPlace = ReturnType<typeof menuPlace>;
