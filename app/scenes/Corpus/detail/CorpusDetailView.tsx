import {type ReactElement, useEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {PageContent} from '@/app/components/lists/PageContent';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {RefreshScrollView, type RefreshScrollViewHandle} from '@/app/components/lists/RefreshScrollView';
import {choicesOf, DROP_LABEL_HEIGHT, DropMenu} from '@/app/components/menus/DropMenu';
import {NavBar} from '@/app/components/NavBar';
import {showToast} from '@/app/components/overlays/Toast';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {useBlockPressesOnResize} from '@/app/components/useBlockPressesOnResize';
import {Colors} from '@/app/constants/Theme';
import {popIfShowing, useScene} from '@/app/router';
import {ERROR_CODES} from '@/packages/common/contract/refusals';
import {outcome} from '@/packages/common/outcome';
import type {CorpusProvidedProps} from '@/packages/content/containers/CorpusContainer';
import {CorpusFeedsContainer} from '@/packages/content/containers/CorpusFeedsContainer';
import type {CorpusDetailProps} from '../corpusProps';
import {rankNames, rankValues, sortNames, sortValues} from './ClassHomeworkRankOptions';
import {CorpusHeader} from './CorpusHeader';
import {CorpusMenuBar, type MenuType, PinnedBar} from './CorpusMenuBar';
import {articleListConfig, type CorpusArticlesProps, getFeedStatFrom, kindOf} from './corpusKinds';
import {createMenuBarTracker} from './createMenuBarTracker';
import {FilteredArticles} from './FilteredArticles';

/** Only a homework set's page has a container, which provides `fetchCorpusInfo`. */
interface CorpusDetailViewProps extends CorpusDetailProps, Partial<Pick<CorpusProvidedProps, 'fetchCorpusInfo'>> {
  /** Replaces the header of a week or homework set. */
  renderHeader?: () => ReactElement;
}

const menus = {ranking: choicesOf(rankNames), sort: choicesOf(sortNames)};

/** The articles of a week or a homework set, or all homework of a class. */
export function CorpusDetailView(props: CorpusDetailViewProps) {
  const {title = '详情', renderHeader} = props;
  const [barPosition] = useState(createMenuBarTracker);
  const [menuType, setMenuType] = useState<MenuType>();
  const [chosen, setChosen] = useState({ranking: 0, sort: 0});
  const [hasChanged, setChanged] = useState(false);
  const page = useRef<RefreshScrollViewHandle>(null);
  const list = useRef<RefreshListViewHandle>(null);
  const retryCorpusInfo = useCorpusInfo(props);
  const blockPressesOnResize = useBlockPressesOnResize();

  const names = {rankName: rankNames[chosen.ranking], sortName: sortNames[chosen.sort]};
  const choice = {rankValue: rankValues[chosen.ranking], sortValue: sortValues[chosen.sort]};
  const closeMenu = () => setMenuType(undefined);
  const toggleMenu = (menu: MenuType) => setMenuType(menuType === menu ? undefined : menu);
  const bar = <CorpusMenuBar {...names} menuType={menuType} toggleMenu={toggleMenu} />;
  const kind = kindOf(props);
  const setSelectMenu = (index: number) => {
    if (chosen[menuType!] === index) return;
    // the current list is about to be replaced: the scrolling in the next line must not make it load more rows
    list.current = null;
    page.current?.scrollUpTo(barPosition.top());
    setChosen({...chosen, [menuType!]: index});
    setChanged(true);
  };
  return (
    <View style={styles.page}>
      <RefreshScrollView
        ref={page}
        disableRefreshControl
        onScrollY={barPosition.scroll}
        onTouchStart={closeMenu}
        onEndReached={() => list.current?.onLoadMoreDatas()}
        contentContainerStyle={styles.content}
      >
        {/* measures the header, not the bar: browsers don't call `onLayout` for a view that has only moved */}
        <View
          onLayout={event => {
            barPosition.setTop(event.nativeEvent.layout.height);
            blockPressesOnResize(event);
          }}
        >
          {renderHeader ? renderHeader() : <CorpusHeader {...props} />}
        </View>
        {bar}
        <View style={styles.list}>
          <CorpusFeedsContainer
            key={kind.keyOf(props, choice)}
            component={hasChanged ? FilteredArticles : PageContent<CorpusArticlesProps>}
            {...kind.listOf(props)}
            markup={choice.rankValue}
            sortBy={choice.sortValue}
            sortOrder="desc"
            from={getFeedStatFrom(props)}
            manuallyLoadMore
            scrollEnabled={false}
            onFetchDataDone={({totalCnt}: {totalCnt?: number}) => totalCnt !== undefined && retryCorpusInfo()}
            getListRef={(attached: RefreshListViewHandle | null) => {
              list.current = attached;
            }}
            pageConfig={articleListConfig(kind)}
          />
        </View>
      </RefreshScrollView>
      <PinnedBar barPosition={barPosition}>{bar}</PinnedBar>
      {menuType && (
        <DropMenu
          top={barPosition.menuTop()}
          choices={menus[menuType]}
          selected={menus[menuType][chosen[menuType]].text}
          onSelect={(_choice, index) => setSelectMenu(index)}
          onClose={closeMenu}
        >
          {bar}
        </DropMenu>
      )}
      <NavBar title={title} showLeftImage containerStyle={styles.bar} />
    </View>
  );
}

const CLOSE_DELAY = 200;

/**
 * Loads the homework set, and closes the page if the set has been deleted. The returned function repeats a failed
 * request; the page calls it when the articles have loaded.
 */
function useCorpusInfo({corpusType, corpusId, fetchCorpusInfo}: CorpusDetailViewProps) {
  const {id} = useScene();
  const hasFailed = useRef(false);
  async function load() {
    hasFailed.current = false;
    if (corpusType !== 'corpusTopic' || !corpusId || !fetchCorpusInfo) return;
    const result = await outcome(fetchCorpusInfo, {corpusId});
    if (result.ok) return;
    if (result.error?.code !== ERROR_CODES.corpusGone) {
      hasFailed.current = true;
      return;
    }
    showToast({text: '该内容不存在'});
    setTimeout(() => popIfShowing(id), CLOSE_DELAY);
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the page opens
  useEffect(() => void load(), []);
  return () => {
    if (hasFailed.current) load();
  };
}

const styles = StyleSheet.create({
  page: {flex: 1, paddingTop: NAV_BAR_HEIGHT, backgroundColor: Colors.bgColor},
  content: {paddingBottom: PAGE_PADDING_BOTTOM},
  // keeps the menu bar in place while another list loads
  list: {minHeight: PAGE_HEIGHT - NAV_BAR_HEIGHT - DROP_LABEL_HEIGHT, backgroundColor: Colors.bgColor},
  bar: {backgroundColor: Colors.navBarColorGreen},
});
