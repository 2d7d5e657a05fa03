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
  /** Scrolls back to `top` if the page is scrolled further. Call this when another list replaces the one at `top`. */
  showFrom(top: number): void;
}

interface RefreshScrollViewProps extends ScrollViewProps {
  refreshDatas?: () => unknown;
  disableRefreshControl?: boolean;
  refreshControlColor?: string;
  refreshControlStyle?: StyleProp<ViewStyle>;
  onScrollY?: (offset: number) => void;
  /** Called once for each height of the content. */
  onEndReached?: () => void;
  onEndReachedThreshold?: number;
  refScrollView?: (scrollView: ScrollView) => void;
  children?: ReactNode;
  ref?: Ref<RefreshScrollViewHandle>;
}

const ONE = [0];
const DELAY = 1000;

/**
 * A page of several blocks that the user can pull down to reload it. It is a list with one row: lists inside a list
 * render only their visible rows.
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: the scroll view is handed over once
  useEffect(() => {
    const scrollView: any = list.current?.getNativeScrollRef();
    refScrollView?.(scrollView);
    // inner lists measure their position in this ref; in browsers it must be the content, which scrolls with them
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
    showFrom(top: number) {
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

  /** Forgets the reported height, because later content may have the same one. */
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
