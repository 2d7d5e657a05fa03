import {useRef} from 'react';
import {hideKeyboard} from '@/app/platform/keyboard';
import {searchService} from '@/app/services/searchService';
import {type PagesOptions, usePages} from './usePages';

const PAGE_SIZE = 10;

interface FoundOptions<Hit> extends Pick<PagesOptions<Hit>, 'waits'> {
  /** A page of what stands there before anything was searched for. */
  fetchOffered: (page: number) => Promise<readonly Hit[]>;
}

/** The pages of what a search finds, in the place of what was offered before. */
export function useFoundPages<Hit>(searchType: number, {fetchOffered, ...options}: FoundOptions<Hit>) {
  const searchKey = useRef<string>(undefined);
  const pages = usePages<Hit>({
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
