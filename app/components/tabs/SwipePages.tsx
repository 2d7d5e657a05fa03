import {
  Children,
  isValidElement,
  type ReactNode,
  type Ref,
  useContext,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import {noMouseDrag} from '@/app/platform/noMouseDrag';
import {HiddenContext} from '../lists/hiddenLists';
import {PAGE_WIDTH} from '../pageMetrics';
import {useHandle} from '../useHandle';

export interface SwipePagesHandle {
  goToPage(index: number): void;
}

export interface SwipeBarProps {
  activeTab: number;
  goToPage: (index: number) => void;
}

interface SwipePagesProps {
  initialPage?: number;
  renderTabBar: (props: SwipeBarProps) => ReactNode;
  children?: ReactNode;
  ref?: Ref<SwipePagesHandle>;
}

const ANIMATION_TIME = 700;
const ARRIVED = 0.01;
const TRIES = 3;

/**
 * Pages below a bar, which the user changes by swiping. A page is rendered when it first comes into view, and stays
 * mounted. Horizontal scroll views in a page need `nestedScrollEnabled`, or Android moves the pages instead.
 */
export function SwipePages({initialPage = 0, renderTabBar, children, ref}: SwipePagesProps) {
  const pages = Children.toArray(children).filter(isValidElement);
  const last = pages.length - 1;
  const isOutOfSight = useContext(HiddenContext);
  const strip = useRef<ScrollView>(null);
  const [first] = useState(initialPage);
  const [active, setActive] = useState(first);
  const [inView, setInView] = useState([first]);
  const [seen, setSeen] = useState(inView);
  const animation = useRef({to: first, until: 0});
  const place = useRef(first);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const activeTab = Math.min(active, last);

  const show = (...indexes: number[]) => {
    setInView(old => (String(old) === String(indexes) ? old : indexes));
    setSeen(old => (indexes.every(index => old.includes(index)) ? old : [...old, ...indexes]));
  };
  const checkLater = (check: () => void) => {
    clearTimeout(timer.current);
    timer.current = setTimeout(check, ANIMATION_TIME);
  };
  const expectAt = (index: number, tries = TRIES) => {
    animation.current = {to: index, until: Date.now() + ANIMATION_TIME};
    checkLater(() => completeMove(index, tries));
  };
  /** Moves to the page if the animation has stopped halfway, which can happen without another scroll event. */
  const completeMove = (index: number, tries: number) => {
    show(index);
    if (!tries || Math.abs(place.current - index) * PAGE_WIDTH < 1) return;
    strip.current?.scrollTo({x: index * PAGE_WIDTH, animated: false});
    expectAt(index, tries - 1);
  };
  const goToPage = (index: number) => {
    if (index === activeTab) return;
    expectAt(index);
    show(activeTab, index);
    setActive(index);
    // no animation across several pages: the pages between are hidden, so the user would see an empty area
    strip.current?.scrollTo({x: index * PAGE_WIDTH, animated: Math.abs(index - activeTab) === 1});
  };
  useHandle(ref, {goToPage});

  const follow = ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) => {
    const x = Math.min(Math.max(nativeEvent.contentOffset.x / PAGE_WIDTH, 0), last);
    place.current = x;
    const nearest = Math.round(x);
    const hasArrived = Math.abs(x - nearest) < ARRIVED;
    const {to, until} = animation.current;
    if (Date.now() < until && !(hasArrived && nearest === to)) return;
    if (!hasArrived) return show(Math.floor(x), Math.ceil(x));
    show(nearest);
    setActive(nearest);
  };
  const onTouchStart = () => {
    animation.current.until = 0;
    clearTimeout(timer.current);
  };
  /** Waits until the pages stand still, then moves to the nearest one: a tap can stop an animation halfway. */
  const onTouchEnd = () => {
    const stood = place.current;
    checkLater(() => (place.current === stood ? completeMove(Math.round(stood), 1) : onTouchEnd()));
  };

  // browsers ignore `contentOffset`, so this moves to the first page there
  useLayoutEffect(() => {
    if (first) strip.current?.scrollTo({x: first * PAGE_WIDTH, animated: false});
  }, [first]);

  return (
    <View style={styles.view}>
      {renderTabBar({activeTab, goToPage})}
      <ScrollView
        // otherwise the user would move the pages when selecting a text with the mouse
        {...noMouseDrag}
        ref={strip}
        horizontal
        pagingEnabled
        bounces={false}
        contentOffset={{x: first * PAGE_WIDTH, y: 0}}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={follow}
        onTouchStart={onTouchStart}
        onTouchEnd={onTouchEnd}
        style={styles.view}
      >
        {pages.map((page, index) => (
          <View
            key={page.key}
            aria-hidden={index !== activeTab}
            style={[styles.page, !inView.includes(index) && (styles.hidden as ViewStyle)]}
          >
            {seen.includes(index) && (
              <HiddenContext value={isOutOfSight || !inView.includes(index)}>{page}</HiddenContext>
            )}
          </View>
        ))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  view: {flex: 1},
  page: {width: PAGE_WIDTH, flexGrow: 1, flexShrink: 1},
  // otherwise the Tab key would reach hidden pages in browsers
  hidden: {visibility: 'hidden'} as object,
});
