import {type ReactNode, type Ref, type RefObject, useEffect, useRef, useState} from 'react';
import {Animated, type ScrollView, StyleSheet, View} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';
import {setStatusBar} from '@/app/router';
import {RefreshScrollView} from './lists/RefreshScrollView';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT} from './pageMetrics';
import {useBlockPressesOnResize} from './useBlockPressesOnResize';
import {useHandle} from './useHandle';

/**
 * The section of the page that has scrolled to the lower edge of the bar. For "tabs", the bar covers the row of tabs,
 * so it has to show the tabs itself.
 */
export type ScrollSection = 'head' | 'belowHead' | 'tabs';

export interface HeadedPageHandle {
  scrollTo(offset: number): void;
  /** If the user has scrolled down in a tab, scrolls back to the tab's start. */
  showTabs(): void;
}

interface HeadedPageProps {
  head: ReactNode;
  /** Shown behind `head`; scrolls more slowly. */
  picture: ReactNode;
  headHeight: number;
  /** Shown between the head and the tabs. */
  belowHead?: ReactNode;
  /** The tabs with their pages. Lists in them must not scroll by themselves. */
  children: ReactNode;
  /** Renders the bar that stays at the top. */
  renderBar: (section: ScrollSection) => ReactNode;
  onEndReached?: () => void;
  refreshDatas?: () => unknown;
  ref?: Ref<HeadedPageHandle>;
}

/** A page with a picture at the top and tabs below, which scrolls as a whole. Scrolling re-renders only the bar. */
export function HeadedPage({
  head,
  picture,
  headHeight,
  belowHead,
  children,
  renderBar,
  onEndReached,
  refreshDatas,
  ref,
}: HeadedPageProps) {
  const scroll = useRef<ScrollView>(null);
  const tabsTop = useRef(Number.POSITIVE_INFINITY);
  const offset = useRef(0);
  const [bar] = useState(() => ({tell: (_section: ScrollSection) => {}}));
  const {scrolled, translateY} = useParallax(scroll, headHeight);
  const blockPressesOnResize = useBlockPressesOnResize();

  const updateBar = (y = offset.current) => {
    offset.current = y;
    if (isBrowser) scrolled.setValue(y);
    const top = y + NAV_BAR_HEIGHT;
    bar.tell(top > tabsTop.current ? 'tabs' : top >= headHeight ? 'belowHead' : 'head');
  };
  const scrollTo = (y: number, animated = true) => scroll.current?.scrollTo({y, animated});
  useHandle(ref, {
    scrollTo: (y: number) => scrollTo(y),
    showTabs() {
      const start = tabsTop.current - NAV_BAR_HEIGHT + 1;
      if (offset.current > start) scrollTo(start, false);
    },
  });
  return (
    <View style={styles.page}>
      <RefreshScrollView
        refScrollView={view => {
          scroll.current = view;
        }}
        disableRefreshControl={!refreshDatas}
        refreshDatas={refreshDatas}
        onScrollY={updateBar}
        onEndReached={onEndReached}
        onEndReachedThreshold={PAGE_HEIGHT / 2}
        keyboardShouldPersistTaps="handled"
      >
        <View style={[styles.head, {height: headHeight}]}>
          <Animated.View style={[StyleSheet.absoluteFill, {transform: [{translateY}]}]}>{picture}</Animated.View>
          {head}
        </View>
        <View onLayout={blockPressesOnResize}>{belowHead}</View>
        <View
          onLayout={({nativeEvent}) => {
            tabsTop.current = nativeEvent.layout.y;
            updateBar();
          }}
          style={styles.tabs}
        >
          {children}
        </View>
      </RefreshScrollView>
      <Bar render={renderBar} source={bar} />
    </View>
  );
}

/**
 * Scrolls the picture at a tenth of the page's speed. On phones, native code moves the picture, even while JavaScript
 * is busy.
 */
function useParallax(scroll: RefObject<ScrollView | null>, height: number) {
  const [parallax] = useState(() => {
    const scrolled = new Animated.Value(0);
    const outputRange = [0, height * 0.9];
    return {scrolled, translateY: scrolled.interpolate({inputRange: [0, height], outputRange, extrapolate: 'clamp'})};
  });
  useEffect(() => {
    if (isBrowser) return;
    // the types of React Native lack this function
    const {attachNativeEvent} = Animated as unknown as {
      attachNativeEvent(view: unknown, event: string, mapping: object[]): {detach(): void};
    };
    const mapping = [{nativeEvent: {contentOffset: {y: parallax.scrolled}}}];
    return attachNativeEvent(scroll.current, 'onScroll', mapping).detach;
  }, [scroll, parallax]);
  return parallax;
}

interface BarProps {
  render: HeadedPageProps['renderBar'];
  source: {tell: (section: ScrollSection) => void};
}

function Bar({render, source}: BarProps) {
  const [section, setSection] = useState<ScrollSection>('head');
  useEffect(() => {
    source.tell = setSection;
  }, [source]);
  useEffect(() => {
    setStatusBar({isDark: section !== 'head', bgColor: Colors.trans});
  }, [section]);
  return <View style={styles.bar}>{render(section)}</View>;
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  head: {overflow: 'hidden', backgroundColor: '#333'},
  // otherwise a tab with little content would shorten the page, and the scroll position of all tabs would change
  tabs: {minHeight: PAGE_HEIGHT - NAV_BAR_HEIGHT},
  bar: {position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'box-none'},
});
