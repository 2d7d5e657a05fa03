import {type NativeScrollEvent, type NativeSyntheticEvent, StyleSheet} from 'react-native';
import {DROP_LABEL_HEIGHT} from '@/app/components/menus/DropMenu';

interface ForwardGuidePlace {
  /** Position of the `ForwardGuide` within the first row. */
  top: number;
  callback: (isShow: boolean) => void;
}

/** Tracks the scroll position of the timeline. It isn't React state, so scrolling doesn't re-render. */
export function createScrollTracker() {
  let scrollY = 0;
  let dropmenuTop = 0;
  let guide: ForwardGuidePlace | undefined;
  let isGuideShown = true;

  return {
    get scrollY() {
      return scrollY;
    },
    /**
     * Called when the user chooses another filter. Resets the position, and returns the old one, at which the new list
     * starts.
     */
    reset() {
      const left = scrollY;
      scrollY = 0;
      return left;
    },
    onScroll({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) {
      scrollY = nativeEvent.contentOffset.y;
      if (!guide) return;
      const isNear = scrollY < guide.top + dropmenuTop + DROP_LABEL_HEIGHT;
      if (isNear === isGuideShown) return;
      isGuideShown = isNear;
      guide.callback(isNear);
    },
    getDropmenuTop(y: number) {
      dropmenuTop = y;
    },
    changeForwardGuideStatus(place: ForwardGuidePlace) {
      guide = place;
    },
    /** The position at which the open menu covers the filter bar. Undefined if the bar is scrolled out of sight. */
    menuTop() {
      const top = dropmenuTop - scrollY - StyleSheet.hairlineWidth;
      // at the very top, the result can be negative by a hairline
      return top >= -1 ? Math.max(top, 0) : undefined;
    },
  };
}
