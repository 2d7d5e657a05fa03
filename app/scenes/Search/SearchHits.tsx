import {StyleSheet, Text} from 'react-native';
import {PagedList} from '@/app/components/lists/PagedList';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import {SearchListFooter} from '@/app/components/SearchListFooter';
import {Colors, Sizes} from '@/app/constants/Theme';
import {hideKeyboard} from '@/app/platform/keyboard';
import {searchService, searchTypes} from '@/app/services/searchService';
import type {FoundArticle} from '@/packages/common/contract/feedLists';
import type {FoundGroup} from '@/packages/common/contract/groupShapes';
import type {FoundUser} from '@/packages/common/contract/profiles';
import {SearchArticleCell} from './SearchArticleCell';
import {SearchGroupCell} from './SearchGroupCell';
import {SearchUserCell} from './SearchUserCell';

export interface SearchQuery {
  /** Number of the search, used as `key`: each search gets a new list. */
  number: number;
  searchKey: string;
  searchType: number;
}

type Hit = FoundArticle | FoundUser | FoundGroup;

const PAGE_SIZE = 10;

export function SearchHits({searchKey, searchType}: SearchQuery) {
  const pages = useLocalPagination<Hit>({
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
      // after a failed page, the list's default footer offers to load it again
      {...(!pages.hasMoreFailed && {ListFooterComponent: <SearchListFooter isLoadAll={!pages.hasMore} />})}
    />
  );
}

function SearchHit({hit, ...query}: {hit: Hit; searchKey: string; searchType: number}) {
  switch (query.searchType) {
    case searchTypes.searchArticles:
      return <SearchArticleCell hit={hit as FoundArticle} {...query} />;
    case searchTypes.searchUsers:
      return <SearchUserCell hit={hit as FoundUser} {...query} />;
    default:
      return <SearchGroupCell hit={hit as FoundGroup} {...query} />;
  }
}

const styles = StyleSheet.create({
  nothing: {marginTop: 40, textAlign: 'center', fontSize: Sizes.font16, color: Colors.textB4},
  again: {minHeight: 80},
});
