import {useRef} from 'react';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import {outcome} from '@/packages/common/outcome';
import type {ContributeSearchProvidedProps} from '@/packages/content/containers/ContributeSearchContainer';

interface ContributePagesOptions extends Pick<ContributeSearchProvidedProps, 'searchFeeds' | 'activeUserId'> {
  groupId: string;
  searchKey: string;
}

const PAGE_SIZE = 10;

/**
 * Loads the user's articles into the store, page by page. Typing only filters the stored articles; `loadMore` requests
 * more that match `searchKey`. Each `searchKey` has its own page count.
 */
export function useContributePages({searchFeeds, activeUserId, groupId, searchKey}: ContributePagesOptions) {
  const loaded = useRef(new Map<string, {pages: number; isWhole: boolean}>());
  const pages = useLocalPagination<unknown>({
    startsManually: !activeUserId,
    async fetchPage(page) {
      if (!page) loaded.current = new Map();
      const texts = loaded.current;
      const number = texts.get(searchKey)?.pages ?? 0;
      const answer = await outcome(searchFeeds, {
        groupId,
        searchKey,
        feedType: 'article',
        pageSize: PAGE_SIZE,
        page: number,
        pagingMode: texts.size ? 'pullLoad' : 'pageLoad',
      });
      if (!answer.ok || !answer.value) throw answer;
      const {length, totalCnt} = answer.value;
      texts.set(searchKey, {pages: number + 1, isWhole: !length || (number + 1) * PAGE_SIZE >= totalCnt});
      return Array.from({length});
    },
  });
  const isWhole = (text: string) => Boolean(loaded.current.get(text)?.isWhole);
  return {...pages, hasMore: !isWhole('') && !isWhole(searchKey)};
}
