import {type Ref, useEffect, useState} from 'react';
import {AppState, Image, StyleSheet, View} from 'react-native';
import {NavBar} from '@/app/components/NavBar';
import {NAV_BAR_HEIGHT, PAGE_WIDTH} from '@/app/components/pageMetrics';
import {TouchButton} from '@/app/components/TouchButton';
import {TabView} from '@/app/components/tabs/TabView';
import {useHandle} from '@/app/components/useHandle';
import {Colors} from '@/app/constants/Theme';
import {SearchBlack} from '@/app/img';
import {osName} from '@/app/platform/os';
import {open} from '@/app/router';
import {collectStatDatas} from '@/app/services/analytics';
import {onAppStateChange} from '@/app/services/appState';
import {fetchConfig, getConfig} from '@/app/services/config';
import type {InjectedViewProps} from '@/packages/common/Container';
import type {RootState} from '@/packages/common/state';
import type {ActiveUserProvidedProps} from '@/packages/user/containers/ActiveUserContainer';
import {getUserFollowInfoCount} from '@/packages/user/selectors/people';
import {TimelineHomeView} from '../Timeline/TimelineHomeView';
import type {FindTabTarget} from './findTabs';
import {LazyPage} from './LazyPage';
import {TopTabBar} from './TopTabBar';
import {useFindPages} from './useFindPages';

export interface FindIndexViewHandle {
  refreshCurrentPage(): void;
  /** Shows the discovery page with this tab. */
  showFindHome(target: FindTabTarget): void;
}

export const injectedProps = {
  pageConfig: (state: RootState) => getConfig(state).mainPage,
  followCount: getUserFollowInfoCount,
};
export const injectedActions = {fetchConfig, onAppStateChange};

interface FindIndexViewProps
  extends ActiveUserProvidedProps,
    InjectedViewProps<typeof injectedProps, typeof injectedActions> {
  ref?: Ref<FindIndexViewHandle>;
}

const loadFindHome = () => import('./FindHomeIndex').then(({FindHomeIndex}) => FindHomeIndex);
const loadRanking = () => import('../Ranking/RankingBoardView').then(({RankingBoardView}) => RankingBoardView);
const FIND = 1;

export function FindIndexView(props: FindIndexViewProps) {
  const {activeUserId, followCount = 0, pageConfig, fetchConfig, onAppStateChange, ref} = props;
  const [activeTab, setActiveTab] = useState(0);
  const pages = useFindPages();
  const showRedDot = Boolean(activeUserId) && followCount > 0;

  useEffect(() => {
    // the app state's listener only reports changes, so the initial state is passed on here
    if (osName !== 'ios') onAppStateChange({appState: AppState.currentState});
  }, [onAppStateChange]);

  const onTabClicked = (index: number) => {
    if (index === 0) collectStatDatas({event: '发现-点击关注', code: 30101});
    setActiveTab(index);
  };
  useHandle(ref, {
    refreshCurrentPage: () => pages.refresh(activeTab),
    showFindHome(target) {
      onTabClicked(FIND);
      pages.jumpTo(target);
    },
  });

  return (
    <View style={styles.page}>
      <TabView
        tabType="person"
        activeTab={activeTab}
        onTabClicked={(_tab, index) => pages.refresh(index)}
        renderTabBar={false}
      >
        <TimelineHomeView
          ref={pages.attachTimeline}
          tabLabel="动态"
          activeUserId={activeUserId}
          onReadFollowFeed={() => showRedDot && props.onReadFollowFeed()}
        />
        <LazyPage
          load={loadFindHome}
          ref={pages.attachFindHome}
          tabLabel="发现"
          pageConfig={pageConfig}
          fetchConfig={fetchConfig}
        />
        <LazyPage
          load={loadRanking}
          ref={pages.attachRanking}
          tabLabel="排行"
          activeUserId={activeUserId}
          fetchUserFollowStatus={props.fetchUserFollowStatus}
        />
      </TabView>
      <NavBar
        leftView={<View style={styles.side} />}
        centerView={
          <TopTabBar
            containerWidth={PAGE_WIDTH - 2 * SIDE}
            indicatorWidth={20}
            tabs={[{text: '动态', showRedDot}, {text: '发现'}, ranking]}
            activeTab={activeTab}
            onTabClicked={onTabClicked}
          />
        }
        rightView={<SearchButton />}
      />
    </View>
  );
}

const ranking = {text: '排行', customAnalPayload: {event: '发现-点击排行', code: 0}};

const SearchButton = () => (
  <TouchButton changeOpacity accessibilityLabel="搜索" onPress={() => open('SEARCH_MODAL')} style={styles.side}>
    <Image source={SearchBlack} />
  </TouchButton>
);

const SIDE = 50;

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.white},
  side: {width: SIDE, height: 44, alignItems: 'center', justifyContent: 'center'},
});
