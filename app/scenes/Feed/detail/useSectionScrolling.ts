import {type RefObject, useCallback, useMemo, useRef} from 'react';
import type {NativeScrollEvent, NativeSyntheticEvent, ScrollView, View} from 'react-native';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT} from '@/app/components/pageMetrics';
import type {FeedDetailNavBarHandle} from './FeedDetailNavBar';

type Marker = RefObject<View | null>;

const windowYOf = ({current}: Marker) =>
  new Promise<number | undefined>(resolve => {
    if (current) current.measureInWindow((_x, y) => resolve(y));
    else resolve(undefined);
  });

/** Tracks how far the page is scrolled, and scrolls to its sections. */
export function useSectionScrolling(isShowing: () => boolean) {
  const scrollView = useRef<ScrollView>(undefined);
  const bar = useRef<FeedDetailNavBarHandle>(null);
  const offset = useRef(0);
  const top = useRef<View>(null);
  const like = useRef<View>(null);
  const review = useRef<View>(null);
  const comment = useRef<View>(null);

  const onScroll = useCallback(
    ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) => {
      const {y} = nativeEvent.contentOffset;
      const isBouncing = y < 0 || y > nativeEvent.contentSize.height - PAGE_HEIGHT;
      if (isBouncing || !isShowing()) return;
      bar.current?.getNavBarTop(offset.current, y);
      offset.current = y;
    },
    [isShowing],
  );

  const {scroll, following} = useMemo(() => {
    /** The section to scroll to, until the reader scrolls himself. */
    let wanted: {marker: Marker; place?: number} | undefined;

    async function roll() {
      const asked = wanted;
      if (!asked) return;
      const [start, windowY] = await Promise.all([top, asked.marker].map(windowYOf));
      if (wanted !== asked || start === undefined || windowY === undefined) return;
      const place = windowY - start;
      if (asked.place !== undefined && Math.abs(place - asked.place) < 1) return;
      asked.place = place;
      // scrolling up brings back the bar, which would cover the top of the section
      const y = windowY < 0 ? place - NAV_BAR_HEIGHT : place;
      scrollView.current?.scrollTo({x: 0, y, animated: true});
    }
    const to = (marker: Marker) => () => {
      wanted = {marker};
      roll();
    };
    const letGo = () => {
      wanted = undefined;
    };
    return {
      scroll: {toLike: to(like), toReview: to(review), toComment: to(comment)},
      /** Scrolls again if content above the section loads, which would push it out of sight. */
      following: {
        onContentSizeChange: () => void (isShowing() && roll()),
        onTouchStart: letGo,
        onScrollBeginDrag: letGo,
        onWheel: letGo,
        onKeyDown: letGo,
      },
    };
  }, [isShowing]);

  const refScrollView = useCallback((view: ScrollView) => {
    scrollView.current = view;
  }, []);

  return {bar, markers: {top, like, review, comment}, onScroll, following, refScrollView, scroll};
}
