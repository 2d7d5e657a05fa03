import {Children, isValidElement, type ReactElement, type ReactNode, useEffect, useRef, useState} from 'react';
import {Animated, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native';
import {Colors} from '@/app/constants/Theme';
import {isBrowser} from '@/app/platform/os';
import {CLIPPED, PAGE_WIDTH} from '../pageMetrics';
import type {AnalPayload} from '../TouchButton';
import {type Tab, TabBar, type TabBarLook, type TabBarProps} from './TabBar';
import {TabPage} from './TabPage';

/** The props by which a page describes its tab. */
export interface TabPageLabel {
  tabLabel: string;
  listType?: string;
  analPayload?: AnalPayload;
  customAnalPayload?: AnalPayload;
}

interface TabViewProps extends TabBarLook {
  /** The pages, each with the props of `TabPageLabel`. */
  children?: ReactNode;
  defaultPage?: number;
  /** With the `tabType` "person" the view goes where its owner changes this to. */
  activeTab?: number;
  tabType?: string;
  /** Reported as the tab when the owner changed the page; some owners call it the one way, some the other. */
  currentPage?: Tab;
  currentTab?: Tab;
  /** After every change of the page. */
  onTabClicked?: (tab: Tab, index: number) => void;
  /** How many neighbours of the page that shows are kept ready. */
  prerenderSiblingsNum?: number;
  /** `false` for none, or a bar of the owner's. */
  renderTabBar?: false | ((props: TabBarProps) => ReactNode);
  showDropSelect?: boolean;
  renderDropSelect?: () => ReactNode;
  style?: StyleProp<ViewStyle>;
}

const SLIDE = 250;

/** Pages side by side, one of which shows. A page is built when it is first shown, and stays. */
export function TabView(props: TabViewProps) {
  const {defaultPage = 0, activeTab, tabType, onTabClicked, prerenderSiblingsNum = 0} = props;
  const {showDropSelect, renderDropSelect, style} = props;
  const pages = Children.toArray(props.children).filter(child => isValidElement<TabPageLabel>(child));
  const tabs = pages.map(tabOf);
  const [chosen, choose] = useState(defaultPage);
  // the chosen page may have gone with its tab
  const current = Math.max(0, Math.min(chosen, pages.length - 1));
  const [visited, setVisited] = useState([current]);
  if (!visited.includes(current)) setVisited([...visited, current]);
  const offset = useSlide(-PAGE_WIDTH * current);

  function show(tab: Tab, index: number) {
    choose(index);
    onTabClicked?.(tab, index);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: only a change by the owner moves the pages
  useEffect(() => {
    if (tabType !== 'person' || activeTab === undefined || activeTab === current) return;
    const named = props.currentPage ?? props.currentTab;
    // owners begin with an empty tab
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

/** A place that is moved to; the first one is simply taken. */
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
  window: {flex: 1, width: PAGE_WIDTH, overflow: CLIPPED},
  margin: {paddingBottom: 50},
  strip: {flex: 1},
  page: {flex: 1, width: PAGE_WIDTH},
  // The page that shows gives the height. In the browser the others are hidden once they have slid away, or the tab key
  // would reach into them.
  hidden: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    visibility: 'hidden',
    transitionProperty: 'visibility',
    transitionDuration: `${SLIDE}ms`,
  } as object,
});
