import {type ReactNode, useEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {RefreshScrollView, type RefreshScrollViewHandle} from '@/app/components/lists/RefreshScrollView';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT} from '@/app/components/pageMetrics';
import {TabView} from '@/app/components/tabs/TabView';
import {Colors} from '@/app/constants/Theme';
import {osName} from '@/app/platform/os';
import {TabContent} from '@/app/scenes/Profile/TabContent';
import {GONE_TEXT} from '@/app/services/cloud';
import {GroupRankTab} from '../blocks/GroupRankTab';
import type {GroupPageProps, GroupTabHandle} from '../groupPage';
import {AwaitedGroup} from './AwaitedGroup';
import {GroupFeedList} from './GroupFeedList';
import type {GroupPageOperations, GroupTab} from './groupPageOperations';
import {NewTexts} from './NewTexts';
import {PullGround, type PullGroundHandle} from './PullGround';
import {StickyTabs, type StickyTabsHandle, TAB_BAR_HEIGHT, tabLook} from './StickyTabs';
import {useGroupRefresh} from './useGroupRefresh';
import {useOrderMenu} from './useOrderMenu';

interface GroupFrameProps {
  page: GroupPageProps;
  operations: GroupPageOperations;
  head: ReactNode;
  /** Stays under the lists. */
  foot?: ReactNode;
  /** Stays over them, at the top. */
  bar?: ReactNode;
  /** Behind the head, while the page is pulled down. */
  groundColor?: string;
  /** Up to which offset it shows. */
  groundHeight?: number;
  /** The tab that shows first. */
  defaultPage?: number;
  /** All articles in one list. */
  hasNoTabs?: boolean;
  onScrollY?: (offset: number) => void;
  /** Shows in the place of the group's own ranking. */
  renderRank?: () => ReactNode;
  /** From the second time on; nothing waits for it. */
  onRefresh?: () => unknown;
  /** The group has come as it is for this viewer, with what he may do there. */
  onDetail?: (viewerId?: string) => void;
}

const LOWEST_LISTS = 300;
const isLatest = ({text}: GroupTab) => text === '最新';

/** The page of a group: a head, and tabs with its articles. All of it scrolls as one. */
export function GroupFrame({page, operations, defaultPage = 1, hasNoTabs = false, ...props}: GroupFrameProps) {
  const {head, foot, bar, groundColor, groundHeight, onScrollY, renderRank, onRefresh, onDetail} = props;
  const {site, groupType, activeUserId} = page;
  const tabs = operations.pageConfig().tab;
  const [activeTab, setActiveTab] = useState(defaultPage);
  // of what scrolls; the tabs can always come to its top, or a short list would throw the page back to its head
  const [height, setHeight] = useState(LOWEST_LISTS);
  const [lists] = useState(() => new Map<number, GroupTabHandle | null>());
  const scroll = useRef<RefreshScrollViewHandle>(null);
  const sticky = useRef<StickyTabsHandle>(null);
  const ground = useRef<PullGroundHandle>(null);
  const offset = useRef(0);
  const tabsTop = useRef(0);

  const activeList = () => lists.get(hasNoTabs ? 1 : activeTab) ?? undefined;
  const hasPinned = () => tabs[activeTab].type !== 'ranking';
  const {refreshDatas, hasFailed, isGone} = useGroupRefresh(page, operations, {
    activeList,
    hasPinned,
    onRefresh,
    onDetail,
  });
  const isHeld = Boolean(site.abstUser);

  // whoever signs in here has roles of his own
  // biome-ignore lint/correctness/useExhaustiveDependencies: the page loads by itself once for each viewer
  useEffect(() => {
    if (scroll.current) scroll.current.onRefresh();
    else refreshDatas();
  }, [activeUserId]);

  const stickyTop = bar ? NAV_BAR_HEIGHT : 0;
  const hasOrders = !hasNoTabs && isLatest(tabs[activeTab]);
  const showListTop = () => scroll.current?.showFrom(tabsTop.current);
  // under the tabs, as far as it fits there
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
  const keep = (index: number) => (list: GroupTabHandle | null) => void lists.set(index, list);
  const content = (tab: GroupTab, index: number) => {
    if (tab.type === 'ranking') {
      if (renderRank) return renderRank();
      return (
        <GroupRankTab {...page} listType={tab.type} publishNumber={groupType === 'interest'} getRef={keep(index)} />
      );
    }
    const listType = isLatest(tab) && !isByReply ? 'newRelease' : tab.type;
    return <GroupFeedList key={listType} {...page} listType={listType} getRef={keep(index)} />;
  };

  return (
    <View style={styles.page}>
      <PullGround ref={ground} color={isHeld ? groundColor : undefined} height={groundHeight} />
      {Boolean(bar) && <View style={styles.spacer} />}
      {isHeld ? (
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
          {/* the browser tells when a box grows, not when it moves */}
          <View
            onLayout={({nativeEvent}) => {
              tabsTop.current = nativeEvent.layout.height;
            }}
          >
            {head}
          </View>
          <View style={[styles.lists, {minHeight: height}]}>
            {hasNoTabs ? (
              <GroupFeedList {...page} listType="newRelease" recognized getRef={keep(1)} />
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
        <AwaitedGroup onBack={refreshDatas} />
      )}
      {isHeld && !hasNoTabs && (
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
      {isHeld && foot}
      {isHeld && <NewTexts page={page} onCome={refreshDatas} />}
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
