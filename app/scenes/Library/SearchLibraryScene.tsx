import {useEffect, useRef, useState} from 'react';
import {type ScrollView, StyleSheet, View} from 'react-native';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {RefreshScrollView} from '@/app/components/lists/RefreshScrollView';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {setStatusBar} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {FeedBankService} from '@/app/services/FeedBankService';
import {CATEGORY_ROW_HEIGHT, CategoryRow} from './CategoryRow';
import {LibraryHeader} from './LibraryHeader';
import {type LibraryChoice, LibraryList} from './LibraryList';
import {type SortKind, transformSearchKey} from './libraryOptions';
import {SortBar, StickySortBar, type StickySortBarHandle} from './SortBar';
import {TagRows} from './TagRows';
import {getDefaultCurrentTagObject, type ShownRow, shownRows, switchTagObject, type TagObject} from './tagObjects';
import {useAnswer} from './useAnswer';

const TAGS_MARGIN = 12;

/** Browses the article library by categories and tags, and searches it. */
export default function SearchLibraryView({categoryType, tagObject}: SceneProps['SEARCH_LIBRARY']) {
  const [currentCategory, setCurrentCategory] = useState(0);
  const [currentTagObject, setCurrentTagObject] = useState<TagObject>({});
  const [search, setSearch] = useState<Omit<LibraryChoice, 'category' | 'tagObject'>>({
    searchKey: '',
    searchType: 'title',
    sortBy: 'totalSocialCount',
  });
  const [totalCnt, setTotalCnt] = useState<number>();
  const [tagsHeight, setTagsHeight] = useState(0);
  /** What is typed counts with the next choice. */
  const typedKey = useRef('');
  const list = useRef<RefreshListViewHandle>(null);
  const stickyBar = useRef<StickySortBarHandle>(null);
  const scroll = useRef<{view?: ScrollView; offset: number}>({offset: 0});
  useEffect(() => setStatusBar({isDark: true}), []);

  const {
    answer: generalCategory = [],
    hasFailed,
    reload,
    isLoading,
  } = useAnswer(
    () => FeedBankService.fetchFeedBankCategoryTags({}),
    categories => {
      const index = categories.findIndex(({type}) => type === categoryType);
      setCurrentCategory(index);
      setCurrentTagObject(getDefaultCurrentTagObject(categories[index], tagObject));
    },
  );
  const category = generalCategory[currentCategory];

  /** Another choice brings another list, which begins at its top. */
  function choose(changes: Partial<typeof search>) {
    setSearch(old => ({...old, searchKey: typedKey.current, ...changes}));
    showListTop();
  }
  function showListTop() {
    const top = tagsHeight + TAGS_MARGIN;
    if (scroll.current.offset > top) scroll.current.view?.scrollTo({y: top, animated: false});
  }
  function switchCategory(index: number) {
    setCurrentCategory(index);
    setCurrentTagObject(getDefaultCurrentTagObject(generalCategory[index]));
    choose({});
  }
  function switchTag(row: ShownRow, tag: string) {
    setCurrentTagObject(old => switchTagObject(category, old, row, tag));
    showListTop();
  }
  function handleChangeSearchKey(text: string, cleared?: boolean) {
    typedKey.current = transformSearchKey(text);
    if (cleared) choose({sortBy: 'totalSocialCount'});
  }
  const handleInputSearch = (_: string, isEmpty: boolean) => choose({sortBy: isEmpty ? 'totalSocialCount' : 'keyword'});
  const switchOrderType = (sortBy: SortKind) => choose({sortBy});

  const sortBar = {...search, totalCnt, switchOrderType};
  const choice = {...search, category: category?.type ?? 'all', tagObject: currentTagObject};
  return (
    <View style={styles.page}>
      <LibraryHeader
        searchType={search.searchType}
        switchSearchType={searchType => choose({searchType})}
        handleChangeSearchKey={handleChangeSearchKey}
        handleInputSearch={handleInputSearch}
      />
      {generalCategory.length > 0 && (
        <CategoryRow categories={generalCategory} current={currentCategory} switchCategory={switchCategory} />
      )}
      <RefreshScrollView
        disableRefreshControl
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        refScrollView={view => {
          scroll.current.view = view;
        }}
        onScrollY={offset => {
          scroll.current.offset = offset;
          stickyBar.current?.show(offset > tagsHeight + TAGS_MARGIN);
        }}
        onEndReached={() => list.current?.onLoadMoreDatas()}
      >
        <TagRows
          rows={shownRows(category, currentTagObject)}
          chosen={currentTagObject}
          onPress={switchTag}
          onHeight={setTagsHeight}
        />
        <SortBar {...sortBar} style={styles.sortBar} />
        <View style={styles.list}>
          {generalCategory.length > 0 ? (
            <LibraryList
              key={JSON.stringify(choice)}
              choice={choice}
              list={list}
              tagsHeight={tagsHeight}
              onCount={setTotalCnt}
            />
          ) : isLoading ? (
            <LoadingView style={styles.loading} />
          ) : hasFailed ? (
            <LoadFailedView reload={reload} />
          ) : (
            <EmptyView desc="很遗憾没有找到哦" />
          )}
        </View>
      </RefreshScrollView>
      <View style={styles.stickyBar}>
        <StickySortBar ref={stickyBar} {...sortBar} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.white},
  sortBar: {marginTop: TAGS_MARGIN},
  // a short list must not pull down what stands above it
  list: {minHeight: PAGE_HEIGHT - NAV_BAR_HEIGHT - CATEGORY_ROW_HEIGHT - 40},
  loading: {height: 280},
  stickyBar: {position: 'absolute', top: NAV_BAR_HEIGHT + CATEGORY_ROW_HEIGHT, left: 0},
});
