import {type Ref, useRef, useState} from 'react';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {PageContent} from '@/app/components/lists/PageContent';
import type {PageContentHandle, PageContentProps} from '@/app/components/lists/pageConfig';
import {useHandle} from '@/app/components/useHandle';
import {osName} from '@/app/platform/os';
import {outcome} from '@/packages/common/outcome';
import {type HandInListProps, handInListConfig} from './handInLists';

interface HandInSearchListProps extends Omit<PageContentProps<HandInListProps>, 'pageConfig' | 'ref'> {
  searchKey?: string;
  ref?: Ref<{loadMoreDatas(): Promise<void>}>;
}

/**
 * Lists the user's own articles, so that he can hand one in. Typing filters the loaded articles; the keyboard's search
 * key also searches in the backend.
 */
export function HandInSearchList({ref, searchKey = '', ...props}: HandInSearchListProps) {
  const page = useRef<PageContentHandle>(null);
  const [search, setSearch] = useState<{text: string; state: 'loading' | 'failed' | 'ready'}>();

  async function find() {
    if (!searchKey || !page.current) return;
    const thisSearch = {text: searchKey, state: 'loading'} as const;
    setSearch(thisSearch);
    const asked = {platform: osName, page: 0, pagingMode: 'pullLoad'};
    const {ok} = await outcome(page.current.props.fetchDatas!, asked);
    setSearch(latest => (latest === thisSearch ? {...thisSearch, state: ok ? 'ready' : 'failed'} : latest));
  }
  useHandle(ref, {loadMoreDatas: find});

  const state = search?.text === searchKey ? search.state : undefined;
  const notFound = state === 'ready' ? '很遗憾没有找到哦' : '在上方输入关键词开始搜索';
  const searchState = () => (state === 'failed' ? <LoadFailedView reload={find} /> : <LoadingView />);
  return (
    <PageContent<HandInListProps>
      {...props}
      ref={page}
      keyboardShouldPersistTaps="handled"
      pageConfig={{
        ...handInListConfig,
        empty: {
          emptyType: 'EMPTY_CONTRIBUTE',
          desc: searchKey ? notFound : '还没有自己的小秘密',
          containerStyle: {paddingTop: 150},
        },
        emptyView: state && state !== 'ready' ? searchState : undefined,
        // loads further pages unfiltered, because `SubmitHomeworkView` shows the same stored list
        fetchDataParams: {searchKey: ''},
        refreshDataParams: {pagingMode: 'pullLoad'},
      }}
    />
  );
}
