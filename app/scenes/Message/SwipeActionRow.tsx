import {type ReactNode, useRef} from 'react';
import {ScrollView, type StyleProp, type ViewStyle} from 'react-native';
import {isBrowser} from '@/app/platform/os';

interface SwipeActionRowProps {
  /** Each function renders one part of the row, from left to right. */
  items: (() => ReactNode)[];
  deleteViewWidth: number;
  containerStyle?: StyleProp<ViewStyle>;
}

/** A row that the user can swipe to the left to show what is beyond its right edge. */
export function SwipeActionRow({items, deleteViewWidth, containerStyle}: SwipeActionRowProps) {
  const offset = useRef(0);
  const scroll = useRef<ScrollView>(null);
  const settle = () =>
    scroll.current?.scrollTo({x: offset.current > deleteViewWidth / 2 ? deleteViewWidth : 0, animated: true});
  return (
    <ScrollView
      ref={scroll}
      horizontal
      // browsers don't report when scrolling by mouse ends, so `settle` isn't called: paging aligns the row instead
      pagingEnabled={isBrowser}
      bounces={false}
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={16}
      onScroll={({nativeEvent}) => {
        offset.current = nativeEvent.contentOffset.x;
      }}
      onScrollEndDrag={settle}
      onTouchEnd={settle}
      style={containerStyle}
    >
      {items.map(draw => draw())}
    </ScrollView>
  );
}
