import {useRef} from 'react';
import {usePages} from '@/app/components/lists/usePages';
import {outcome} from '@/packages/common/outcome';
import type {ContributeSearchGiven} from '@/packages/content/containers/ContributeSearchContainer';

interface Asked extends Pick<ContributeSearchGiven, 'searchFeeds' | 'activeUserId'> {
  groupId: string;
  searchKey: string;
}

const PAGE_SIZE = 10;

/**
 * Loads the user's articles into the store, page after page. The store's list narrows with what is typed, without a
 * request; so each text has pages of its own, which add to the list what it lacks.
 */
export function useContributePages({searchFeeds, activeUserId, groupId, searchKey}: Asked) {
  const loaded = useRef(new Map<string, {pages: number; isWhole: boolean}>());
  const pages = usePages<unknown>({
    waits: !activeUserId,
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
