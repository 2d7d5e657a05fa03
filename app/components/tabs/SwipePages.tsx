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
import {undragged} from '@/app/platform/undragged';
import {OutOfSight} from '../lists/restingLists';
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

const GLIDE = 700;
const ARRIVED = 0.01;
const TRIES = 3;

/**
 * Pages side by side under a bar, moved with the finger. A page is built when it first comes into view, and stays. What
 * scrolls sideways in a page has to be `nestedScrollEnabled`, or Android moves the pages instead.
 */
export function SwipePages({initialPage = 0, renderTabBar, children, ref}: SwipePagesProps) {
  const pages = Children.toArray(children).filter(isValidElement);
  const last = pages.length - 1;
  const isOutOfSight = useContext(OutOfSight);
  const strip = useRef<ScrollView>(null);
  const [first] = useState(initialPage);
  const [active, setActive] = useState(first);
  const [inView, setInView] = useState([first]);
  const [seen, setSeen] = useState(inView);
  const glide = useRef({to: first, until: 0});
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
    timer.current = setTimeout(check, GLIDE);
  };
  const expectAt = (index: number, tries = TRIES) => {
    glide.current = {to: index, until: Date.now() + GLIDE};
    checkLater(() => arrive(index, tries));
  };
  /** A busy machine can break off a glide halfway, and nothing more is heard of it. */
  const arrive = (index: number, tries: number) => {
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
    // on a longer way there would be only blank pages to see
    strip.current?.scrollTo({x: index * PAGE_WIDTH, animated: Math.abs(index - activeTab) === 1});
  };
  useHandle(ref, {goToPage});

  const follow = ({nativeEvent}: NativeSyntheticEvent<NativeScrollEvent>) => {
    const x = Math.min(Math.max(nativeEvent.contentOffset.x / PAGE_WIDTH, 0), last);
    place.current = x;
    const nearest = Math.round(x);
    const hasArrived = Math.abs(x - nearest) < ARRIVED;
    const {to, until} = glide.current;
    if (Date.now() < until && !(hasArrived && nearest === to)) return;
    if (!hasArrived) return show(Math.floor(x), Math.ceil(x));
    show(nearest);
    setActive(nearest);
  };
  const takeOver = () => {
    glide.current.until = 0;
    clearTimeout(timer.current);
  };
  /** A mere tap stops a glide too. After a swipe the strip still moves for a while. */
  const letGo = () => {
    const stood = place.current;
    checkLater(() => (place.current === stood ? arrive(Math.round(stood), 1) : letGo()));
  };

  // browsers don't know an offset to begin with
  useLayoutEffect(() => {
    if (first) strip.current?.scrollTo({x: first * PAGE_WIDTH, animated: false});
  }, [first]);

  return (
    <View style={styles.view}>
      {renderTabBar({activeTab, goToPage})}
      <ScrollView
        // pages hold texts to mark
        {...undragged}
        ref={strip}
        horizontal
        pagingEnabled
        bounces={false}
        contentOffset={{x: first * PAGE_WIDTH, y: 0}}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={follow}
        onTouchStart={takeOver}
        onTouchEnd={letGo}
        style={styles.view}
      >
        {pages.map((page, index) => (
          <View
            key={page.key}
            aria-hidden={index !== activeTab}
            style={[styles.page, !inView.includes(index) && (styles.hidden as ViewStyle)]}
          >
            {seen.includes(index) && <OutOfSight value={isOutOfSight || !inView.includes(index)}>{page}</OutOfSight>}
          </View>
        ))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  view: {flex: 1},
  page: {width: PAGE_WIDTH, flexGrow: 1, flexShrink: 1},
  // or the browser's tab key would reach into them
  hidden: {visibility: 'hidden'} as object,
});
