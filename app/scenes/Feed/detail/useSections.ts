import {useCallback, useMemo, useRef} from 'react';
import type {NativeScrollEvent, NativeSyntheticEvent, ScrollView, View} from 'react-native';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT} from '@/app/components/pageMetrics';
import type {FeedDetailNavBarHandle} from './FeedDetailNavBar';

/** Where the page stands, and the way to its sections. */
export function useSections(isShowing: () => boolean) {
  const scrollView = useRef<ScrollView>(undefined);
  const bar = useRef<FeedDetailNavBarHandle>(null);
  const offset = useRef(0);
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

  const scroll = useMemo(() => {
    /** Going up, the bar slides in again; the section keeps clear of it. */
    const to = (marker: {current: View | null}) => () =>
      marker.current?.measureInWindow((_x, windowY) => {
        const y = windowY + offset.current;
        scrollView.current?.scrollTo({x: 0, y: windowY < 0 ? y - NAV_BAR_HEIGHT : y, animated: true});
      });
    return {toLike: to(like), toReview: to(review), toComment: to(comment)};
  }, []);

  const refScrollView = useCallback((view: ScrollView) => {
    scrollView.current = view;
  }, []);

  return {bar, markers: {like, review, comment}, onScroll, refScrollView, scroll};
}
