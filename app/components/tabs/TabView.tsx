import {Children, isValidElement, type ReactElement, type ReactNode, useEffect, useRef, useState} from 'react';
import {Animated, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';
import {CLIP_OVERFLOW, PAGE_WIDTH} from '../pageMetrics';
import type {AnalyticsPayload} from '../TouchButton';
import {type Tab, TabBar, type TabBarLook, type TabBarProps} from './TabBar';
import {TabPage} from './TabPage';

/** The props by which a page describes its tab. */
export interface TabPageLabel {
  tabLabel: string;
  listType?: string;
  analPayload?: AnalyticsPayload;
  customAnalPayload?: AnalyticsPayload;
}

interface TabViewProps extends TabBarLook {
  /** The pages, each with the props of `TabPageLabel`. */
  children?: ReactNode;
  defaultPage?: number;
  /** With the `tabType` "person", a new value selects another page. */
  activeTab?: number;
  tabType?: string;
  /**
   * Passed to `onTabClicked` instead of the page's own tab when a new `activeTab` selects a page. `currentTab` is
   * another name for this prop.
   */
  currentPage?: Tab;
  currentTab?: Tab;
  /** Called after every change of the page. */
  onTabClicked?: (tab: Tab, index: number) => void;
  /** How many pages on each side of the visible one are rendered in advance. */
  prerenderSiblingsNum?: number;
  /** `false` hides the tab bar; a function renders another one. */
  renderTabBar?: false | ((props: TabBarProps) => ReactNode);
  showDropSelect?: boolean;
  renderDropSelect?: () => ReactNode;
  style?: StyleProp<ViewStyle>;
}

const SLIDE = 250;

/** Shows one of several pages below a tab bar. A page is rendered when it is first shown, and stays mounted. */
export function TabView(props: TabViewProps) {
  const {defaultPage = 0, activeTab, tabType, onTabClicked, prerenderSiblingsNum = 0} = props;
  const {showDropSelect, renderDropSelect, style} = props;
  const pages = Children.toArray(props.children).filter(child => isValidElement<TabPageLabel>(child));
  const tabs = pages.map(tabOf);
  const [chosen, choose] = useState(defaultPage);
  // the selected page may have been removed
  const current = Math.max(0, Math.min(chosen, pages.length - 1));
  const [visited, setVisited] = useState([current]);
  if (!visited.includes(current)) setVisited([...visited, current]);
  const offset = useSlide(-PAGE_WIDTH * current);

  function show(tab: Tab, index: number) {
    choose(index);
    onTabClicked?.(tab, index);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new `activeTab` selects a page
  useEffect(() => {
    if (tabType !== 'person' || activeTab === undefined || activeTab === current) return;
    const named = props.currentPage ?? props.currentTab;
    // `currentPage` may still be an empty object
    show(named?.text ? named : tabs[activeTab], activeTab);
  }, [activeTab]);

  const isNear = (index: number, other: number) => Math.abs(index - other) <= prerenderSiblingsNum;
  return (
    <View style={[styles.view, style]}>
      <Bar {...props} tabs={tabs} activeTab={current} onTabClicked={show} />
      {showDropSelect && renderDropSelect?.()}
      <View style={[styles.window, !tabType && styles.margin]}>
        <Animated.View style={[styles.strip, {width: PAGE_WIDTH * pages.length, transform: [{translateX: offset}]}]}>
          {pages.map((page, index) => (
            <TabPage
              key={`${tabs[index].text}_${index}`}
              shouldUpdate={isNear(index, current)}
              aria-hidden={index !== current}
              style={[styles.page, {left: PAGE_WIDTH * index}, index !== current && (styles.hidden as ViewStyle)]}
            >
              {visited.some(seen => isNear(index, seen)) ? page : null}
            </TabPage>
          ))}
        </Animated.View>
      </View>
    </View>
  );
}

/** Animates to each new value, but starts at the first one. */
function useSlide(toValue: number) {
  const [offset] = useState(() => new Animated.Value(toValue));
  const last = useRef(toValue);
  useEffect(() => {
    if (last.current === toValue) return;
    last.current = toValue;
    Animated.timing(offset, {toValue, duration: SLIDE, useNativeDriver: !isBrowser}).start();
  }, [offset, toValue]);
  return offset;
}

const tabOf = ({props}: ReactElement<TabPageLabel>): Tab => ({
  text: props.tabLabel,
  type: props.listType,
  analPayload: props.analPayload,
  customAnalPayload: props.customAnalPayload,
});

function Bar({
  renderTabBar,
  tabs,
  activeTab,
  onTabClicked,
  ...props
}: TabBarProps & Pick<TabViewProps, 'renderTabBar'>) {
  if (renderTabBar === false) return null;
  const {underLine, tabStyle, defaultItemTextStyle, tabContainer} = props;
  const given = {tabs, activeTab, onTabClicked, underLine, tabStyle, defaultItemTextStyle, tabContainer};
  return renderTabBar ? renderTabBar(given) : <TabBar {...given} />;
}

const styles = StyleSheet.create({
  view: {flex: 1, backgroundColor: Colors.white},
  window: {flex: 1, width: PAGE_WIDTH, overflow: CLIP_OVERFLOW},
  margin: {paddingBottom: 50},
  strip: {flex: 1},
  page: {flex: 1, width: PAGE_WIDTH},
  // Only the visible page sets the height. In browsers, the other pages become invisible once they have slid away,
  // because the Tab key would still reach them.
  hidden: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    visibility: 'hidden',
    transitionProperty: 'visibility',
    transitionDuration: `${SLIDE}ms`,
  } as object,
});
