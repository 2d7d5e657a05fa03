import {StyleSheet, Text} from 'react-native';
import {PagedList} from '@/app/components/lists/PagedList';
import {usePages} from '@/app/components/lists/usePages';
import {SearchListFooter} from '@/app/components/SearchListFooter';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {searchService, searchTypes} from '@/app/services/searchService';
import type {FeedHit} from '@/packages/common/contract/feedLists';
import type {GroupHit} from '@/packages/common/contract/groupShapes';
import type {FoundUser} from '@/packages/common/contract/profiles';
import {SearchArticleCell} from './SearchArticleCell';
import {SearchGroupCell} from './SearchGroupCell';
import {SearchUserCell} from './SearchUserCell';

export interface Question {
  /** Of the search: each has a list of its own. */
  number: number;
  searchKey: string;
  searchType: number;
}

type Hit = FeedHit | FoundUser | GroupHit;

const PAGE_SIZE = 10;

/** What one search found. */
export function SearchHits({searchKey, searchType}: Question) {
  const pages = usePages<Hit>({
    fetchPage: pageIndex => searchService({searchKey, pageIndex, pageSize: PAGE_SIZE, searchType}) as Promise<Hit[]>,
    isLast: page => page.length < PAGE_SIZE,
  });
  return (
    <PagedList
      pages={pages}
      empty={<Text style={styles.nothing}> 很遗憾没有找到哦</Text>}
      disableRefreshControl
      keyboardShouldPersistTaps="handled"
      onScroll={hideKeyboard}
      keyExtractor={(_, index) => String(index)}
      renderItem={({item}) => <SearchHit hit={item} searchKey={searchKey} searchType={searchType} />}
      footerStyle={styles.again}
      // after a failure the list's own footer offers the page again
      {...(!pages.hasMoreFailed && {ListFooterComponent: <SearchListFooter isLoadAll={!pages.hasMore} />})}
    />
  );
}

function SearchHit({hit, ...question}: {hit: Hit; searchKey: string; searchType: number}) {
  switch (question.searchType) {
    case searchTypes.searchArticles:
      return <SearchArticleCell hit={hit as FeedHit} {...question} />;
    case searchTypes.searchUsers:
      return <SearchUserCell hit={hit as FoundUser} {...question} />;
    default:
      return <SearchGroupCell hit={hit as GroupHit} {...question} />;
  }
}

const styles = StyleSheet.create({
  nothing: {marginTop: 40, textAlign: 'center', fontSize: Sizes.font16, color: Colors.textB4},
  again: {minHeight: 80},
});
