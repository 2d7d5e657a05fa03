import {useEffect, useLayoutEffect, useMemo, useRef, useState} from 'react';
import type {NativeScrollEvent, NativeSyntheticEvent, ScrollView} from 'react-native';
import {noMouseDrag} from '@/app/platform/noMouseDrag';

const AUTOPLAY = 3000;
const ARRIVED = 0.01;

/**
 * An endless carousel that advances automatically. The strip contains the pages three times. After each move it jumps
 * to the same page in the middle copy; the user can't see the jump.
 */
export function useInfiniteCarousel(count: number, itemWidth: number, pause = AUTOPLAY) {
  const ref = useRef<ScrollView>(null);
  const [selectedPage, setSelectedPage] = useState(0);
  const place = useRef(count);
  const pausedUntil = useRef(0);
  const rounds = useMemo(() => Array.from({length: 3 * count}, (_, index) => index % count), [count]);

  useLayoutEffect(() => {
    place.current = count;
    ref.current?.scrollTo({x: count * itemWidth, animated: false});
  }, [count, itemWidth]);
  useEffect(() => {
    const advance = () => {
      if (Date.now() >= pausedUntil.current)
        ref.current?.scrollTo({x: (place.current + 1) * itemWidth, animated: true});
    };
    const timer = setInterval(advance, pause);
    return () => clearInterval(timer);
  }, [itemWidth, pause]);

  const release = () => {
    pausedUntil.current = Date.now() + pause;
  };
  return {
    ...noMouseDrag,
    ref,
    rounds,
    selectedPage,
    contentOffset: {x: count * itemWidth, y: 0},
    onScroll({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) {
      const at = nativeEvent.contentOffset.x / itemWidth;
      const nearest = Math.round(at);
      if (Math.abs(at - nearest) > ARRIVED) return;
      const page = nearest % count;
      place.current = count + page;
      if (nearest !== place.current) ref.current?.scrollTo({x: place.current * itemWidth, animated: false});
      setSelectedPage(page);
    },
    onTouchStart() {
      pausedUntil.current = Number.POSITIVE_INFINITY;
    },
    onTouchEnd: release,
    onTouchCancel: release,
  };
}
