import {type NativeScrollEvent, type NativeSyntheticEvent, StyleSheet} from 'react-native';
import {DROP_LABEL_HEIGHT} from '@/app/components/menus/DropMenu';

interface ForwardGuidePlace {
  /** Within the first row. */
  top: number;
  callback: (isShow: boolean) => void;
}

/** Where the timeline stands. Scrolling only notes it here, and draws nothing. */
export function timelinePlace() {
  let scrollY = 0;
  let dropmenuTop = 0;
  let guide: ForwardGuidePlace | undefined;
  let isGuideShown = true;

  return {
    get scrollY() {
      return scrollY;
    },
    /** Another list begins at its top; answers where this one stood. */
    leave() {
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
    /** Where the open menu covers the filter bar; nothing when the bar is above the page. */
    menuTop() {
      const top = dropmenuTop - scrollY - StyleSheet.hairlineWidth;
      // a bar at the very edge is off by a hairline
      return top >= -1 ? Math.max(top, 0) : undefined;
    },
  };
}
