import {type ReactNode, useEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {RefreshScrollView, type RefreshScrollViewHandle} from '@/app/components/lists/RefreshScrollView';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT} from '@/app/components/pageMetrics';
import {TabView} from '@/app/components/tabs/TabView';
import {useBlockPressesOnResize} from '@/app/components/useBlockPressesOnResize';
import {Colors} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import {TabContent} from '@/app/scenes/Profile/TabContent';
import {GONE_TEXT} from '@/app/services/cloud';
import {GroupRankTab} from '../blocks/GroupRankTab';
import type {GroupPageProps, GroupTabHandle} from '../groupPage';
import {GroupFeedList} from './GroupFeedList';
import {GroupPlaceholder} from './GroupPlaceholder';
import type {GroupPageOperations, GroupTab} from './groupPageOperations';
import {NewArticlesWatcher} from './NewArticlesWatcher';
import {PullDownBackground, type PullDownBackgroundHandle} from './PullDownBackground';
import {StickyTabs, type StickyTabsHandle, TAB_BAR_HEIGHT, tabLook} from './StickyTabs';
import {useGroupRefresh} from './useGroupRefresh';
import {useOrderMenu} from './useOrderMenu';

interface GroupFrameProps {
  page: GroupPageProps;
  operations: GroupPageOperations;
  head: ReactNode;
  /** Fixed at the bottom of the page. */
  foot?: ReactNode;
  /** Fixed at the top of the page. */
  bar?: ReactNode;
  /** Colour above `head` while the user pulls the page down. */
  groundColor?: string;
  /** Scroll offset at which `groundColor` disappears. */
  groundHeight?: number;
  /** Index of the initial tab. */
  defaultPage?: number;
  /** Shows all articles in one list. */
  hasNoTabs?: boolean;
  onScrollY?: (offset: number) => void;
  /** Replaces the group's own ranking. */
  renderRank?: () => ReactNode;
  /** Called from the second refresh on. The refresh doesn't wait for the result. */
  onRefresh?: () => unknown;
  /** Called when the group and the roles of the user `viewerId` have loaded. */
  onDetail?: (viewerId?: string) => void;
}

const LOWEST_LISTS = 300;
const isLatest = ({text}: GroupTab) => text === '最新';

/** The page of a group: `head` and tabs with articles, which scroll together. */
export function GroupFrame({page, operations, defaultPage = 1, hasNoTabs = false, ...props}: GroupFrameProps) {
  const {head, foot, bar, groundColor, groundHeight, onScrollY, renderRank, onRefresh, onDetail} = props;
  const {site, groupType, activeUserId} = page;
  const tabs = operations.pageConfig().tab;
  const [activeTab, setActiveTab] = useState(defaultPage);
  // height of the scroll view; the lists are at least as high, so that the tabs can always scroll to the top
  const [height, setHeight] = useState(LOWEST_LISTS);
  const [lists] = useState(() => new Map<number, GroupTabHandle | null>());
  const scroll = useRef<RefreshScrollViewHandle>(null);
  const sticky = useRef<StickyTabsHandle>(null);
  const ground = useRef<PullDownBackgroundHandle>(null);
  const offset = useRef(0);
  const tabsTop = useRef(0);
  // some buttons in `head` show only when the viewer's roles have loaded
  const blockPressesOnResize = useBlockPressesOnResize();

  const activeList = () => lists.get(hasNoTabs ? 1 : activeTab) ?? undefined;
  const hasPinned = () => tabs[activeTab].type !== 'ranking';
  const {refreshDatas, hasFailed, isGone} = useGroupRefresh(page, operations, {
    activeList,
    hasPinned,
    onRefresh,
    onDetail,
  });
  const isLoaded = Boolean(site.abstUser);

  // reload after a sign-in, because the new user has other roles
  // biome-ignore lint/correctness/useExhaustiveDependencies: the page loads by itself once for each viewer
  useEffect(() => {
    if (scroll.current) scroll.current.onRefresh();
    else refreshDatas();
  }, [activeUserId]);

  const stickyTop = bar ? NAV_BAR_HEIGHT : 0;
  const hasOrders = !hasNoTabs && isLatest(tabs[activeTab]);
  const showListTop = () => scroll.current?.scrollUpTo(tabsTop.current);
  // the order menu opens below the tabs, or higher if it wouldn't fit on the page
  const {isByReply, orderRow, menu, closeMenu} = useOrderMenu(groupType, showListTop, menuHeight => {
    const top = Math.max(0, tabsTop.current - offset.current) + TAB_BAR_HEIGHT;
    return stickyTop + Math.min(top, height - menuHeight);
  });
  const follow = (y: number) => {
    offset.current = y;
    sticky.current?.follow(y > tabsTop.current);
    ground.current?.follow(y);
    onScrollY?.(y);
  };
  const attachList = (index: number) => (list: GroupTabHandle | null) => void lists.set(index, list);
  const content = (tab: GroupTab, index: number) => {
    if (tab.type === 'ranking') {
      if (renderRank) return renderRank();
      return (
        <GroupRankTab
          {...page}
          listType={tab.type}
          publishNumber={groupType === 'interest'}
          getRef={attachList(index)}
        />
      );
    }
    const listType = isLatest(tab) && !isByReply ? 'newRelease' : tab.type;
    return <GroupFeedList key={listType} {...page} listType={listType} getRef={attachList(index)} />;
  };

  return (
    <View style={styles.page}>
      <PullDownBackground ref={ground} color={isLoaded ? groundColor : undefined} height={groundHeight} />
      {Boolean(bar) && <View style={styles.spacer} />}
      {isLoaded ? (
        <RefreshScrollView
          ref={scroll}
          refreshDatas={refreshDatas}
          refreshControlColor={osName === 'ios' && groundColor ? Colors.white : Colors.greyD9}
          onScrollY={follow}
          onTouchStart={closeMenu}
          onEndReached={() => activeList()?.onLoadMoreDatas?.()}
          onEndReachedThreshold={PAGE_HEIGHT / 2}
          keyboardShouldPersistTaps="handled"
          onLayout={({nativeEvent}) => setHeight(Math.max(LOWEST_LISTS, nativeEvent.layout.height))}
        >
          {/* measures `head`, not the tabs: browsers don't call `onLayout` for a view that has only moved */}
          <View
            onLayout={event => {
              tabsTop.current = event.nativeEvent.layout.height;
              blockPressesOnResize(event);
            }}
          >
            {head}
          </View>
          <View style={[styles.lists, {minHeight: height}]}>
            {hasNoTabs ? (
              <GroupFeedList {...page} listType="newRelease" recognized getRef={attachList(1)} />
            ) : (
              <TabView
                {...tabLook}
                tabType="person"
                defaultPage={defaultPage}
                activeTab={activeTab}
                showDropSelect={hasOrders}
                renderDropSelect={orderRow}
                onTabClicked={(_, index) => setActiveTab(index)}
              >
                {tabs.map((tab, index) => (
                  <TabContent
                    key={tab.type}
                    tabLabel={tab.text}
                    listType={tab.type}
                    analPayload={tab.analPayload}
                    customAnalPayload={tab.customAnalPayload}
                  >
                    {content(tab, index)}
                  </TabContent>
                ))}
              </TabView>
            )}
          </View>
        </RefreshScrollView>
      ) : isGone ? (
        <EmptyView desc={GONE_TEXT} containerStyle={styles.rest} />
      ) : hasFailed ? (
        <LoadFailedView reload={refreshDatas} containerStyle={styles.rest} />
      ) : (
        <GroupPlaceholder onBack={refreshDatas} />
      )}
      {isLoaded && !hasNoTabs && (
        <StickyTabs
          ref={sticky}
          tabs={tabs}
          activeTab={activeTab}
          top={stickyTop}
          onTabClicked={index => {
            setActiveTab(index);
            closeMenu();
            showListTop();
          }}
        >
          {hasOrders && orderRow()}
        </StickyTabs>
      )}
      {isLoaded && foot}
      {isLoaded && <NewArticlesWatcher page={page} onCome={refreshDatas} />}
      {menu}
      {bar}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  spacer: {height: NAV_BAR_HEIGHT},
  lists: {backgroundColor: Colors.white},
  rest: {flexGrow: 1},
});
