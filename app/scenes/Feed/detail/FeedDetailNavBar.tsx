import {type Ref, useImperativeHandle, useRef, useState} from 'react';
import type {NativeScrollEvent, NativeSyntheticEvent} from 'react-native';
import type {NavBarProps} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {CoverNavBar} from './CoverNavBar';

export interface FeedDetailNavBarHandle {
  /** To be called when the page scrolls, with the previous and the new offset. */
  getNavBarTop(previous: number, offset: number): void;
}

/** Passes the scrolling of a page on to its bar, so that the bar's white icons turn dark over the text. */
export function useScrollingNavBar() {
  const bar = useRef<FeedDetailNavBarHandle>(null);
  const offset = useRef(0);
  const onScroll = ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) => {
    const {y} = nativeEvent.contentOffset;
    bar.current?.getNavBarTop(offset.current, y);
    offset.current = y;
  };
  return {bar, scrolling: {onScroll, scrollEventThrottle: 16}};
}

interface FeedDetailNavBarProps extends NavBarProps {
  /** The bar is transparent up to this scroll offset. */
  totalHeight?: number;
  onLeftPress?: () => void;
  onRightPress?: () => void;
  showRightMenuFlag?: boolean;
  ref?: Ref<FeedDetailNavBarHandle>;
}

/** Slides out when the user scrolls down, and in when he scrolls up. It is transparent over the cover. */
export function FeedDetailNavBar({
  totalHeight = 0,
  onLeftPress,
  onRightPress,
  showRightMenuFlag,
  ref,
  ...props
}: FeedDetailNavBarProps) {
  const [{currTop, isOverText}, setPlace] = useState({currTop: 0, isOverText: false});

  useImperativeHandle(
    ref,
    () => ({
      getNavBarTop: (previous, offset) =>
        setPlace(before => {
          const top = Math.min(0, Math.max(-NAV_BAR_HEIGHT, before.currTop - (offset - previous)));
          const now = {currTop: top, isOverText: offset > totalHeight};
          return now.currTop === before.currTop && now.isOverText === before.isOverText ? before : now;
        }),
    }),
    [totalHeight],
  );

  return (
    <CoverNavBar
      isFloating
      isOverText={isOverText}
      top={currTop}
      hasMenu={showRightMenuFlag}
      leftClickEvent={onLeftPress}
      rightClickEvent={onRightPress}
      {...props}
    />
  );
}
