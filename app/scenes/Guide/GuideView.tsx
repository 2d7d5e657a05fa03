import {useLayoutEffect, useRef, useState} from 'react';
import {Image, Pressable, ScrollView, StyleSheet, Text, View} from 'react-native';
import {PAGE_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {Colors, Sizes} from '@/app/constants/Theme';
import {open, setStatusBar} from '@/app/router';
import {GuidePageArt} from './GuidePageArt';
import type {GuideProvidedProps} from './GuideScene';
import {guidePages} from './guidePages';

/** Fraction of the page width that the user has to scroll before the next page counts as visible. */
const NEARLY_ONE = 0.99;

/** Introduces the app to new users, on three pages. */
export function GuideView({hideGuide}: GuideProvidedProps) {
  const view = useRef<ScrollView>(null);
  const shown = useRef(0);
  const [pageIndex, setPageIndex] = useState(0);

  useLayoutEffect(() => setStatusBar({isHide: true}), []);

  function follow(offset: number) {
    const position = offset / PAGE_WIDTH;
    const nearest = Math.round(position);
    if (Math.abs(position - shown.current) < NEARLY_ONE || nearest === shown.current) return;
    shown.current = nearest;
    setPageIndex(nearest);
  }
  const advance = () => {
    if (shown.current < guidePages.length - 1) view.current?.scrollTo({x: PAGE_WIDTH * (shown.current + 1)});
  };
  const enter = () => hideGuide({onSuccess: () => open('HOME_TABS', {type: 'reset'})});

  return (
    <View style={styles.page}>
      <ScrollView
        ref={view}
        horizontal
        pagingEnabled
        bounces={false}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({nativeEvent}) => follow(nativeEvent.contentOffset.x)}
        style={styles.pages}
      >
        {guidePages.map(({image, text}, index) => (
          <Pressable key={String(index)} onPress={advance} style={styles.guidePage}>
            <View style={styles.top} />
            <View>
              <Image source={image} resizeMode="contain" style={styles.picture} />
              <GuidePageArt index={index} pageIndex={pageIndex} />
            </View>
            <View style={styles.middle} />
            <Image source={text} resizeMode="contain" style={styles.text} />
            <View style={styles.bottom} />
          </Pressable>
        ))}
      </ScrollView>
      {/* if this area were accessible, screen readers could not reach the button inside it */}
      <Pressable accessible={false} onPress={advance} style={styles.foot}>
        <TouchButton changeOpacity onPress={enter} style={styles.button}>
          <Text style={styles.label}>立即体验WEXA</Text>
        </TouchButton>
        <View style={styles.dots}>
          {pageIndex < 2 &&
            [0, 1].map(dot => <View key={dot} style={[styles.dot, dot === pageIndex && styles.here]} />)}
        </View>
      </Pressable>
    </View>
  );
}

const PICTURE = PAGE_WIDTH - 36;

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  pages: {flexGrow: 0, height: (PAGE_HEIGHT * 527) / 667},
  guidePage: {width: PAGE_WIDTH, height: (PAGE_HEIGHT * 527) / 667, alignItems: 'center'},
  top: {flex: 100},
  middle: {flex: 33},
  bottom: {flex: 50},
  picture: {width: PICTURE, height: (PICTURE * 240) / 339},
  text: {width: PICTURE, height: (PICTURE * 70) / 339},
  foot: {height: (PAGE_HEIGHT * 140) / 667, alignItems: 'center'},
  button: {
    width: 190,
    height: 48,
    borderRadius: 24,
    borderWidth: 1,
    borderColor: Colors.mainColor,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: {fontSize: Sizes.font16, color: Colors.mainColor},
  dots: {height: 7, marginTop: 24, flexDirection: 'row', gap: 9},
  dot: {width: 7, height: 7, borderRadius: 3.5, backgroundColor: Colors.greyD9},
  here: {backgroundColor: Colors.mainColor},
});
