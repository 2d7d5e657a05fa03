import {useMemo, useState} from 'react';
import {StyleSheet, Text, View} from 'react-native';
import {PagedList} from '@/app/components/lists/PagedList';
import {useSearchPagination} from '@/app/components/lists/useSearchPagination';
import {LoadingOverlay} from '@/app/components/overlays/LoadingOverlay';
import {NAV_BAR_HEIGHT} from '@/app/components/pageMetrics';
import {SearchBar} from '@/app/components/SearchBar';
import {SearchListFooter} from '@/app/components/SearchListFooter';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import type {SceneProps} from '@/app/router';
import {searchTypes} from '@/app/services/searchService';
import {getRecommendClassSiteBySchool} from '@/packages/content/api/SchoolApi';
import type {GroupListProvidedProps} from '@/packages/content/containers/GroupListContainer';
import {ClassSiteApplyCell} from './ClassSiteApplyCell';
import {NoClassFound, RecommendationHeader} from './CreateClassHint';
import {useClassApplications} from './useClassApplications';

/** Finds a class and applies to join it. A user who doesn't find his class can create it. */
export function SearchClassView(props: SceneProps['SEARCH_CLASS'] & GroupListProvidedProps) {
  const {schoolCode, classNo, placeholder, groups} = props;
  const [text, setText] = useState('');
  const {approvingList, addClassSite, openClass} = useClassApplications(props);
  const joined = useMemo(() => new Set(groups?.map(({id}) => id)), [groups]);

  const getRecommendClassSite = (page: number) =>
    getRecommendClassSiteBySchool({schoolCode, classNo, ...(page && {page})});

  const {pages, hasSearched, ...found} = useSearchPagination(searchTypes.searchClasses, {
    fetchOffered: getRecommendClassSite,
  });

  const search = () => found.search(text);
  const {isLoading: refreshLoading} = pages;
  return (
    <View style={styles.page}>
      <SearchBar
        showBackArrow
        placeholder={placeholder || '搜索学校或班级号'}
        onTextChange={setText}
        onSearchBtnClicked={search}
        onSubmitEditing={search}
      />
      {refreshLoading ? (
        <>
          <Text style={styles.hint}>在上方输入关键词开始搜索</Text>
          <LoadingOverlay style={styles.clear} indicatorStyle={styles.spinner} />
        </>
      ) : (
        <PagedList
          pages={pages}
          empty={<NoClassFound hasSearched={hasSearched} />}
          disableRefreshControl
          keyboardShouldPersistTaps="handled"
          onScroll={hideKeyboard}
          keyExtractor={({id}) => id}
          renderHeader={() => (hasSearched ? null : <RecommendationHeader />)}
          renderItem={({item, index}) => (
            <ClassSiteApplyCell
              row={item}
              keyword={text}
              isJoined={joined.has(item.id)}
              isApplied={approvingList.includes(item.id)}
              isLastRow={index === pages.rows.length - 1}
              addClassSite={addClassSite}
              openClass={openClass}
            />
          )}
          footerStyle={styles.again}
          // after a failure the list's own footer offers to reload
          {...(!pages.hasMoreFailed && {
            ListFooterComponent: hasSearched ? <SearchListFooter isLoadAll={!pages.hasMore} /> : null,
          })}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: Colors.bgColor},
  hint: {marginTop: 40, textAlign: 'center', fontSize: Sizes.font16, color: Colors.textB4},
  // the overlay must not cover the search bar, which has the only back button on an iPhone
  clear: {top: NAV_BAR_HEIGHT, backgroundColor: 'transparent'},
  spinner: {marginTop: -NAV_BAR_HEIGHT},
  again: {minHeight: 80},
});
