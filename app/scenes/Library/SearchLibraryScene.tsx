import {useEffect, useRef, useState} from 'react';
import {StyleSheet, View} from 'react-native';
import {EmptyView, LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {RefreshScrollView, type RefreshScrollViewHandle} from '@/app/components/lists/RefreshScrollView';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT, PAGE_PADDING_BOTTOM} from '@/app/components/pageMetrics';
import {Colors} from '@/app/constants/Theme';
import {setStatusBar} from '@/app/router';
import type {SceneProps} from '@/app/router/sceneTable';
import {CATEGORY_TABS_HEIGHT, CategoryTabs} from './CategoryTabs';
import {LibraryHeader} from './LibraryHeader';
import {LibraryList} from './LibraryList';
import {SortBar, StickySortBar, type StickySortBarHandle} from './SortBar';
import {TagRows} from './TagRows';
import {shownRows} from './tagObjects';
import {useLibraryChoice} from './useLibraryChoice';

const TAGS_MARGIN = 12;

/** Browses the article library by categories and tags, and searches it. */
export default function SearchLibraryView(props: SceneProps['SEARCH_LIBRARY']) {
  const [totalCnt, setTotalCnt] = useState<number>();
  const [tagsHeight, setTagsHeight] = useState(0);
  const list = useRef<RefreshListViewHandle>(null);
  const stickyBar = useRef<StickySortBarHandle>(null);
  const page = useRef<RefreshScrollViewHandle>(null);
  useEffect(() => setStatusBar({isDark: true}), []);

  const listTop = tagsHeight + TAGS_MARGIN;
  const library = useLibraryChoice(props, () => page.current?.scrollUpTo(listTop));
  const {categories, category, choice} = library;
  const hasCategories = categories.answer.length > 0;

  const {sortBy, searchKey, tagObject} = choice;
  const sortBar = {sortBy, searchKey, totalCnt, switchOrderType: library.switchOrderType};
  return (
    <View style={styles.page}>
      <LibraryHeader {...library} searchType={choice.searchType} />
      {categories.isLoading && <View style={styles.room} />}
      {hasCategories && (
        <CategoryTabs
          categories={categories.answer}
          current={library.currentCategory}
          switchCategory={library.switchCategory}
        />
      )}
      <RefreshScrollView
        ref={page}
        disableRefreshControl
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        onScrollY={offset => stickyBar.current?.show(offset > listTop)}
        onEndReached={() => list.current?.onLoadMoreDatas()}
        contentContainerStyle={styles.content}
      >
        <TagRows
          rows={shownRows(category, tagObject)}
          chosen={tagObject}
          onPress={library.switchTag}
          onHeight={setTagsHeight}
        />
        <SortBar {...sortBar} style={styles.sortBar} />
        <View style={styles.list}>
          {hasCategories ? (
            <LibraryList
              key={JSON.stringify(choice)}
              choice={choice}
              list={list}
              tagsHeight={tagsHeight}
              onCount={setTotalCnt}
            />
          ) : categories.isLoading ? (
            <LoadingView style={styles.loading} />
          ) : categories.hasFailed ? (
            <LoadFailedView reload={categories.reload} />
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
  content: {paddingBottom: PAGE_PADDING_BOTTOM},
  // height of the categories and the first row of tags
  room: {height: CATEGORY_TABS_HEIGHT + 40},
  sortBar: {marginTop: TAGS_MARGIN},
  // as high as the page, or else the page would scroll back when a short list shows
  list: {minHeight: PAGE_HEIGHT - NAV_BAR_HEIGHT - CATEGORY_TABS_HEIGHT - 40},
  loading: {height: 280},
  stickyBar: {position: 'absolute', top: NAV_BAR_HEIGHT + CATEGORY_TABS_HEIGHT, left: 0},
});
