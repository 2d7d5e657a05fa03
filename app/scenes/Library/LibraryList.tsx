import {type RefObject, useLayoutEffect} from 'react';
import {StyleSheet} from 'react-native';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf, PageContentHandle} from '@/app/components/lists/pageConfig';
import {passThrough} from '@/app/components/lists/passThrough';
import type {RefreshListViewHandle} from '@/app/components/lists/RefreshListView';
import {NAV_BAR_HEIGHT, PAGE_HEIGHT} from '@/app/components/pageMetrics';
import {ListViewLocations} from '@/app/constants/listLocations';
import {FeedBankContainer, type FeedBankProps} from '@/packages/content/containers/FeedBankContainer';

export type LibraryChoice = Required<Omit<FeedBankProps, 'sortOrder'>>;

interface LibraryListProps {
  choice: LibraryChoice;
  list: RefObject<RefreshListViewHandle | null>;
  /** Height of the tags above the list. */
  tagsHeight: number;
  /** Called with undefined if nothing could be loaded. */
  onCount: (totalCnt?: number) => void;
}

type Articles = ListPropsOf<typeof FeedBankContainer, 'from'>;

/** The articles that match `choice`. The parent remounts the list for another choice. */
export function LibraryList({choice, list, tagsHeight, onCount}: LibraryListProps) {
  const height = PAGE_HEIGHT - NAV_BAR_HEIGHT - ROOM_ABOVE - tagsHeight;
  useLayoutEffect(
    () => () => {
      list.current = null;
    },
    [list],
  );
  function refreshDataDone(result: {totalCnt?: number} | undefined, {props}: PageContentHandle<Articles>) {
    // a failed further page doesn't change the number of articles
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
        listCellProps: passThrough('searchKey', 'from'),
        empty: {emptyType: 'EMPTY_LIST', desc: '很遗憾没有找到哦', containerStyle: {minHeight: height}},
        loadingStyle: styles.loading,
        refreshDataDone,
      }}
    />
  );
}

/** Height between the header and the list, without the tags. */
const ROOM_ABOVE = 103;

const styles = StyleSheet.create({
  loading: {height: 280, justifyContent: 'flex-start', paddingTop: 120},
});
