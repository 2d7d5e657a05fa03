import {type Ref, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {Divider} from '@/app/components/Divider';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf, PageContentHandle} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {DropLabel, DropMenu} from '@/app/components/menus/DropMenu';
import {useHandle} from '@/app/components/useHandle';
import {ListViewLocations} from '@/app/constants/listLocations';
import {hideTimelineCommunityGuide} from '@/app/services/guide/guideActions';
import {outcome} from '@/packages/common/outcome';
import {TimelineContainer} from '@/packages/content/containers/TimelineContainer';
import {createScrollTracker} from './createScrollTracker';
import {TimelineHeaderContainer} from './TimelineHeaderContainer';
import {newestDailyParams, TimelineHeaderView} from './TimelineHeaderView';
import {TimelineSkeleton} from './TimelineSkeleton';
import {type FilterChoice, TimelineFilters} from './timelineFilters';

interface FollowTimelineProps {
  activeUserId: string;
  onReadFollowFeed: () => void;
  fetchDailyByDate: (params: typeof newestDailyParams) => unknown;
  fetchUserAchvDatas: (params: {userId: string}) => unknown;
  ref?: Ref<FollowTimelineHandle>;
}

export interface FollowTimelineHandle {
  refreshDatas(): void;
  /** Scrolls by one pixel, because some lists stay blank until they move. */
  fixListViewNotVisible(): void;
}

const headerActions = {hideTimelineCommunityGuide};

/** What the user, and the users and groups that he follows, have published, newest first. */
export function FollowTimeline(props: FollowTimelineProps) {
  const {activeUserId, onReadFollowFeed, fetchDailyByDate, fetchUserAchvDatas, ref} = props;
  const [scrollTracker] = useState(createScrollTracker);
  const [{selectMenu, startY}, setChosen] = useState({selectMenu: TimelineFilters[0], startY: 0});
  const [listCount, setListCount] = useState<number>();
  const [menuTop, setMenuTop] = useState<number>();
  const [toggleDropmenu] = useState(() => () => setMenuTop(scrollTracker.menuTop()));
  const page = useRef<PageContentHandle>(null);
  const list = useRef<RefreshListViewHandle>(null);

  useHandle(ref, {
    // keeps older rows, so that the user finds his position again
    refreshDatas: () => void page.current?.refreshDatas({keepsOlder: true}),
    fixListViewNotVisible: () =>
      list.current?.innerListView?.scrollToOffset({offset: scrollTracker.scrollY + 1, animated: true}),
  });

  const closeMenu = () => setMenuTop(undefined);
  const select = (choice: FilterChoice) => {
    if (choice === selectMenu) return;
    setChosen({selectMenu: choice, startY: scrollTracker.reset()});
    setListCount(undefined);
  };
  const {type: filterType} = selectMenu;
  return (
    <View style={styles.page}>
      <TimelineContainer
        key={filterType}
        ref={page}
        component={
          PageContent<
            ListPropsOf<
              typeof TimelineContainer,
              'parent' | 'from' | 'haveDeleteStatusPermission' | 'changeForwardGuideStatus'
            >
          >
        }
        filterType={filterType}
        getListRef={(attached: RefreshListViewHandle | null) => {
          list.current = attached;
        }}
        scrollY={startY}
        parent="timeline"
        from={{source: 'timeline', subSource: 'home', objectId: activeUserId}}
        changeForwardGuideStatus={scrollTracker.changeForwardGuideStatus}
        maintainVisibleContentPosition={keepVisibleRows}
        renderHeader={() => (
          <TimelineHeaderContainer
            component={TimelineHeaderView}
            injectedActions={headerActions}
            selectMenu={selectMenu}
            listCount={listCount}
            getDropmenuTop={scrollTracker.getDropmenuTop}
            toggleDropmenu={toggleDropmenu}
          />
        )}
        onFetchDataDone={({total}: {total: number}) => setListCount(total)}
        pageConfig={{
          listPropName: 'datas',
          location: ListViewLocations.DYNAMIC_LIST,
          notShowEmpty: true,
          renderLoading: TimelineSkeleton,
          fetchDataParams: {filterType},
          refreshDataParams: {operType: 'pull'},
          refreshDataDone() {
            outcome(fetchDailyByDate, newestDailyParams);
            outcome(fetchUserAchvDatas, {userId: activeUserId});
          },
          onReadFollowFeed,
          onScrollY: scrollTracker.onScroll,
          onTouchStart: closeMenu,
          listCellOpers: passThrough('likeTimeline', 'unlikeTimeline', 'deleteTimeline'),
          listCellProps: passThrough('parent', 'from', 'haveDeleteStatusPermission', 'changeForwardGuideStatus'),
        }}
      />
      {menuTop !== undefined && (
        <DropMenu
          choices={TimelineFilters}
          selected={selectMenu.text}
          onSelect={select}
          onClose={closeMenu}
          top={menuTop}
          rowHeight={44}
          style={styles.menu}
        >
          <DropLabel isOpen text={selectMenu.text} onPress={closeMenu} />
          <Divider />
        </DropMenu>
      )}
    </View>
  );
}

/** Keeps the visible rows in place when new ones are added above, except at the very top. */
const keepVisibleRows = {minIndexForVisible: 0, autoscrollToTopThreshold: 10};

const styles = StyleSheet.create({
  page: {flex: 1},
  menu: {borderTopLeftRadius: 8, borderTopRightRadius: 8},
});
