import {useCallback, useEffect, useRef} from 'react';
import {type LayoutChangeEvent, type LayoutRectangle, ScrollView, StyleSheet, Text, View} from 'react-native';
import {BubbleGuide, type BubbleGuideHandle} from '@/app/components/overlays/BubbleGuide';
import {PAGE_WIDTH} from '@/app/components/pageMetrics';
import {type AnalyticsPayload, TouchButton} from '@/app/components/TouchButton';
import type {SwipeBarProps} from '@/app/components/tabs/SwipePages';
import {Colors, Sizes} from '@/app/constants/Theme';
import type {HomeTab} from '@/packages/common/contract/app';

interface FindTabStripProps extends SwipeBarProps {
  homeTabs: HomeTab[];
}

/** The tabs of the discovery page, in a strip that scrolls the selected one to the centre. */
export function FindTabStrip({homeTabs, activeTab, goToPage}: FindTabStripProps) {
  const {strip, centre, measure, setContentWidth} = useCentred(activeTab);
  const bubble = useRef<BubbleGuideHandle>(null);
  const hideBubble = () => {
    if (bubble.current?.isGuideShowed) bubble.current.hideGuide();
  };
  return (
    <View style={styles.bar} accessibilityRole="tablist">
      <ScrollView
        ref={strip}
        horizontal
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onLayout={() => {
          // scroll again: while its page was hidden, the strip could not scroll
          centre(false);
          bubble.current?.showGuide();
        }}
        onContentSizeChange={setContentWidth}
        onScroll={hideBubble}
        contentContainerStyle={styles.tabs}
      >
        {homeTabs.map((tab, index) => (
          <TouchButton
            key={`${tab.type}_${index}`}
            changeOpacity
            accessibilityRole="tab"
            aria-selected={index === activeTab}
            analPayload={getAnlPayload(tab)}
            onPress={() => goToPage(index)}
            onLayout={measure(index)}
            style={styles.tab}
          >
            <Text style={[styles.text, index === activeTab && styles.activeText]}>{tab.title}</Text>
          </TouchButton>
        ))}
      </ScrollView>
      <BubbleGuide
        ref={bubble}
        guideKey="find_tab_plate"
        content="这里滑动可以看到更多的版块哟"
        isShowTop
        arrowOffset={91}
        style={styles.bubble}
      />
    </View>
  );
}

function getAnlPayload(tab: HomeTab): AnalyticsPayload | undefined {
  if (tab.type === 'plate') {
    return {event: tab.isTeacherPlate ? '发现-点击名师tab按钮' : '发现-推荐-点击TAB栏版块'};
  }
  return tab.type === 'campus' ? {event: '发现-校园-点击TAB栏校园'} : undefined;
}

/** Scrolls the selected tab to the centre, as far as the strip allows. */
function useCentred(activeTab: number) {
  const strip = useRef<ScrollView>(null);
  const places = useRef<LayoutRectangle[]>([]);
  const tabBarWidth = useRef(0);

  const centre = useCallback(
    (animated: boolean) => {
      const place = places.current[activeTab];
      if (!place) return;
      const farthest = Math.max(tabBarWidth.current - PAGE_WIDTH, 0);
      const x = Math.min(Math.max(place.x + place.width / 2 - PAGE_WIDTH / 2, 0), farthest);
      strip.current?.scrollTo({x, animated});
    },
    [activeTab],
  );
  useEffect(() => centre(true), [centre]);

  return {
    strip,
    centre,
    measure:
      (index: number) =>
      ({nativeEvent}: LayoutChangeEvent) => {
        places.current[index] = nativeEvent.layout;
        if (index === activeTab) centre(false);
      },
    setContentWidth(width: number) {
      tabBarWidth.current = width;
      centre(false);
    },
  };
}

const styles = StyleSheet.create({
  // the hint bubble extends over the page below
  bar: {height: 49, zIndex: 1, backgroundColor: Colors.white},
  tabs: {paddingHorizontal: 6},
  tab: {height: 49, justifyContent: 'center', paddingHorizontal: 9},
  text: {fontSize: Sizes.font14, color: Colors.text75},
  activeText: {fontSize: Sizes.font15, fontWeight: 'bold', color: Colors.mainTextColor},
  bubble: {top: 34, left: 27},
});
