import {type RefObject, useLayoutEffect} from 'react';
import {StyleSheet} from 'react-native';
import {byName} from '@/app/components/lists/byName';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListOf, PageContentHandle} from '@/app/components/lists/pageConfig';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT} from '@/app/components/pageMetrics';
import {ListViewLocations} from '@/app/constants/listLocations';
import {FeedBankContainer, type FeedBankProps} from '@/packages/content/containers/FeedBankContainer';

export type LibraryChoice = Required<Omit<FeedBankProps, 'sortOrder'>>;

interface LibraryListProps {
  choice: LibraryChoice;
  list: RefObject<RefreshListViewHandle | null>;
  /** Of the tags above the list. */
  tagsHeight: number;
  /** Unknown when nothing could be loaded. */
  onCount: (totalCnt?: number) => void;
}

type Articles = ListOf<typeof FeedBankContainer, 'from'>;

/** The articles of one choice; its owner makes a new list for another one. */
export function LibraryList({choice, list, tagsHeight, onCount}: LibraryListProps) {
  const height = PAGE_HEIGHT - NAV_BAR_HEIGHT - ROOM_ABOVE - tagsHeight;
  useLayoutEffect(
    () => () => {
      list.current = null;
    },
    [list],
  );
  function refreshDataDone(result: {totalCnt?: number} | undefined, {props}: PageContentHandle<Articles>) {
    // a further page that didn't come says nothing about how many there are
    if (result) onCount(result.totalCnt ?? 0);
    else if (!props.datas?.length) onCount(undefined);
  }
  return (
    <FeedBankContainer
      {...choice}
      component={PageContent<Articles>}
      manuallyLoadMore
      scrollEnabled={false}
      getListRef={attached => {
        list.current = attached;
      }}
      pageConfig={{
        listPropName: 'datas',
        hideSeperator: true,
        disableRefreshControl: true,
        location: ListViewLocations.SEARCH_LIBRARY_CELL,
        listCellProps: byName('searchKey', 'from'),
        empty: {emptyType: 'EMPTY_LIST', desc: '很遗憾没有找到哦', containerStyle: {minHeight: height}},
        loadingStyle: styles.loading,
        refreshDataDone,
      }}
    />
  );
}

/** Between the header and the list, without the tags. */
const ROOM_ABOVE = 103;

const styles = StyleSheet.create({
  loading: {height: 280, justifyContent: 'flex-start', paddingTop: 120},
});
