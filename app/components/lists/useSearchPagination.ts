import {useRef} from 'react';
import {hideKeyboard} from '@/app/platform/keyboard';
import {searchService} from '@/app/services/searchService';
import {type PaginationOptions, useLocalPagination} from './useLocalPagination';

const PAGE_SIZE = 10;

interface FoundOptions<Hit> extends Pick<PaginationOptions<Hit>, 'startsManually'> {
  /** Loads a page of the rows that are shown before the first search. */
  fetchOffered: (page: number) => Promise<readonly Hit[]>;
}

/** Loads the pages of search results. Before the first search, `pages` has the rows of `fetchOffered`. */
export function useSearchPagination<Hit>(searchType: number, {fetchOffered, ...options}: FoundOptions<Hit>) {
  const searchKey = useRef<string>(undefined);
  const pages = useLocalPagination<Hit>({
    ...options,
    fetchPage: pageIndex =>
      searchKey.current === undefined
        ? fetchOffered(pageIndex)
        : (searchService({searchKey: searchKey.current, pageIndex, pageSize: PAGE_SIZE, searchType}) as Promise<any>),
    isLast: page => page.length < PAGE_SIZE,
  });
  function search(text: string) {
    hideKeyboard();
    if (pages.isLoading && searchKey.current === text) return;
    searchKey.current = text;
    pages.restart();
  }
  return {pages, hasSearched: searchKey.current !== undefined, search};
}
