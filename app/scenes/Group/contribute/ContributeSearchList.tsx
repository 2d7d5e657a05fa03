import {type Ref, useEffect, useRef, useState} from 'react';
import {StyleSheet} from 'react-native';
import {EmptyView} from '@/app/components/lists/EmptyView';
import {PagedList} from '@/app/components/lists/PagedList';
import {useHandle} from '@/app/components/useHandle';
import type {
  ContributeSearchProps,
  ContributeSearchProvidedProps,
} from '@/packages/content/containers/ContributeSearchContainer';
import type {ContributionRow} from '@/packages/content/model/lists/feedList/selectors';
import {ContributeArticleCell, contributeLabel} from './ContributeArticleCell';
import {useContributePages} from './useContributePages';

export interface ContributeSearchListHandle {
  /** Requests further articles that match the current search text. */
  loadMoreDatas(): Promise<void>;
}

interface ContributeSearchListProps
  extends ContributeSearchProvidedProps,
    Pick<ContributeSearchProps, 'destination' | 'feedOwner' | 'searchKey' | 'getSearchFeeds' | 'groupType'> {
  canAutoContribute?: boolean;
  showAlertType?: string;
  /** True while the search page is open. It replaces the stored articles, so this list reloads afterwards. */
  isCovered?: boolean;
  ref?: Ref<ContributeSearchListHandle>;
}

const NO_ROWS: readonly ContributionRow[] = [];

/** The user's articles, each with its status in the group. */
export function ContributeSearchList({ref, ...props}: ContributeSearchListProps) {
  const {datas = NO_ROWS, searchKey = '', searchFeeds, activeUserId, isCovered, groupType, destination} = props;
  const groupId = destination?.groupId ?? '';
  const pages = useContributePages({searchFeeds, activeUserId, groupId, searchKey});
  const {isLoading, hasFailed, hasMoreFailed, hasMore, refresh, loadMore, list} = pages;
  const [isSearching, setSearching] = useState(false);

  const wasCovered = useRef(false);
  useEffect(() => {
    if (wasCovered.current && !isCovered) refresh();
    wasCovered.current = Boolean(isCovered);
  }, [isCovered, refresh]);

  async function loadMoreDatas() {
    if (!hasMore || isSearching) return;
    if (datas.length) return list.current?.onLoadMoreDatas();
    setSearching(true);
    await loadMore();
    setSearching(false);
  }
  useHandle(ref, {loadMoreDatas});

  // typing only filters the loaded articles: if there are more, invite the user to search for them
  const notFound = hasMore ? '在上方输入关键词开始搜索' : '很遗憾没有找到哦';
  const shown = {
    ...pages,
    // the stored list may come from the page of the user's public articles, which also contains his notices. They would go
    // when this list has loaded, and the buttons below them would move
    rows: isLoading ? datas.filter(({feed}: ContributionRow) => feed.category !== 'noticeFeed') : datas,
    isLoading: isLoading || isSearching || !activeUserId,
    hasFailed: hasFailed || hasMoreFailed,
    restart: hasFailed ? pages.restart : loadMoreDatas,
  };
  return (
    <PagedList<ContributionRow>
      pages={shown}
      disableRefreshControl
      disableLoadMore={isCovered}
      keyboardShouldPersistTaps="handled"
      empty={
        <EmptyView
          emptyType="EMPTY_CONTRIBUTE"
          desc={searchKey ? notFound : `你还没有发布文章哦\n快写文章${contributeLabel(groupType)}吧`}
          containerStyle={styles.empty}
        />
      }
      keyExtractor={({feed}, index) => feed.id ?? String(index)}
      renderItem={({item}) => (
        <ContributeArticleCell
          {...item}
          groupId={groupId}
          groupType={groupType}
          activeUserId={activeUserId}
          isGroupAdmin={props.isGroupAdmin}
          canAutoContribute={props.canAutoContribute}
          showAlertType={props.showAlertType}
          contributeFeed={props.contributeFeed}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({empty: {flexGrow: 1, paddingTop: 150}});
