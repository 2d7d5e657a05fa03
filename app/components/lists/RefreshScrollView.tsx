import {type ReactNode, type Ref, useEffect, useRef, useState} from 'react';
import {
  FlatList,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ScrollView,
  type ScrollViewProps,
  type StyleProp,
  StyleSheet,
  type ViewStyle,
} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';
import {useHandle} from '../useHandle';
import {PullRefresh} from './PullRefresh';

export interface RefreshScrollViewHandle {
  /** Shows the spinner and reloads, like a pull. */
  onRefresh(): void;
  /** Shows the spinner at once and reloads after `delay` milliseconds. */
  delayRefresh(delay?: number): void;
  /**
   * Scrolls up to the offset `top` if the user has scrolled further down. Call this when the page switches to another
   * list, which starts at `top`: the user then sees its first rows.
   */
  scrollUpTo(top: number): void;
}

interface RefreshScrollViewProps extends ScrollViewProps {
  refreshDatas?: () => unknown;
  disableRefreshControl?: boolean;
  refreshControlColor?: string;
  refreshControlStyle?: StyleProp<ViewStyle>;
  onScrollY?: (offset: number) => void;
  /** Called when the user reaches the end of the page, but only once for each height of the content. */
  onEndReached?: () => void;
  onEndReachedThreshold?: number;
  refScrollView?: (scrollView: ScrollView) => void;
  children?: ReactNode;
  ref?: Ref<RefreshScrollViewHandle>;
}

const ONE = [0];
const DELAY = 1000;

/**
 * A page that the user can pull down to reload it. It is a `FlatList` with one row, not a `ScrollView`, because the
 * lists on such a page then render only their visible rows.
 */
export function RefreshScrollView({
  refreshDatas,
  disableRefreshControl,
  refreshControlColor = Colors.greyD9,
  refreshControlStyle,
  onScrollY,
  onScroll,
  onContentSizeChange,
  onEndReached,
  onEndReachedThreshold = 10,
  refScrollView,
  children,
  ref,
  ...props
}: RefreshScrollViewProps) {
  const [isRefreshing, setRefreshing] = useState(false);
  const reportedHeight = useRef(0);
  const offset = useRef(0);
  const latest = useRef(refreshDatas);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const list = useRef<FlatList>(null);
  useEffect(() => {
    latest.current = refreshDatas;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: `refScrollView` is called only once
  useEffect(() => {
    const scrollView: any = list.current?.getNativeScrollRef();
    refScrollView?.(scrollView);
    // Lists on this page measure their position relative to `getScrollRef()`. In browsers that must be the content, not
    // the frame around it: relative to the frame, the position changes while the user scrolls.
    if (isBrowser) scrollView.getScrollRef = scrollView.getInnerViewRef;
    return () => clearTimeout(timer.current);
  }, []);

  const load = async () => {
    try {
      await latest.current?.();
    } catch (error) {
      console.warn('A page could not be refreshed', error);
    } finally {
      setRefreshing(false);
    }
  };
  const refresh = (delay?: number) => {
    if (!latest.current) return;
    setRefreshing(true);
    if (delay === undefined) return load();
    clearTimeout(timer.current);
    timer.current = setTimeout(load, delay);
  };
  useHandle(ref, {
    onRefresh: () => refresh(),
    delayRefresh: (delay = DELAY) => refresh(delay),
    scrollUpTo(top: number) {
      if (offset.current > top) list.current?.scrollToOffset({offset: top, animated: false});
    },
  });

  function scroll(event: NativeSyntheticEvent<NativeScrollEvent>) {
    const {contentOffset, contentSize, layoutMeasurement} = event.nativeEvent;
    const {y} = contentOffset;
    offset.current = y;
    onScrollY?.(y);
    const left = contentSize.height - layoutMeasurement.height - y;
    if (onEndReached && y !== 0 && left <= onEndReachedThreshold && reportedHeight.current !== contentSize.height) {
      reportedHeight.current = contentSize.height;
      onEndReached();
    }
    onScroll?.(event);
  }

  /**
   * Clears the reported height when the height changes: if later content has the old height again, `onEndReached` has
   * to be called for it, too.
   */
  function forget(width: number, height: number) {
    if (height !== reportedHeight.current) reportedHeight.current = 0;
    onContentSizeChange?.(width, height);
  }

  return (
    <FlatList
      style={styles.page}
      showsHorizontalScrollIndicator={false}
      removeClippedSubviews={false}
      bounces={!disableRefreshControl}
      refreshControl={
        disableRefreshControl ? undefined : (
          <PullRefresh
            color={refreshControlColor}
            refreshing={isRefreshing}
            onRefresh={() => refresh()}
            style={refreshControlStyle}
          />
        )
      }
      scrollEventThrottle={16}
      {...props}
      ref={list}
      data={ONE}
      renderItem={() => <>{children}</>}
      onScroll={scroll}
      onContentSizeChange={forget}
    />
  );
}

const styles = StyleSheet.create({page: {flex: 1}});
