import type {ReactNode} from 'react';
import {LoadFailedView} from './EmptyView';
import {LoadingView} from './LoadingView';
import {RefreshListView, type RefreshListViewProps} from './RefreshListView';
import type {Pagination} from './useLocalPagination';

interface PagedListProps<Row> extends Omit<RefreshListViewProps<Row>, 'data' | 'ref'> {
  pages: Pagination<Row>;
  empty: ReactNode;
}

/** Shows the rows of `useLocalPagination`, or that they are still loading or couldn't be loaded. */
export function PagedList<Row>({pages, empty, ...props}: PagedListProps<Row>) {
  const {rows, isLoading, hasFailed, hasMoreFailed, hasMore, list, refresh, reload, loadMore} = pages;
  if (!rows.length) {
    if (isLoading) return <LoadingView />;
    return hasFailed ? <LoadFailedView reload={reload} containerStyle={{flexGrow: 1}} /> : empty;
  }
  return (
    <RefreshListView<Row>
      hideSeperator
      {...props}
      {...(hasMoreFailed && {moreText: '点击重新加载'})}
      ref={list}
      data={rows}
      hasMoreDatas={hasMore}
      refreshDatas={refresh}
      loadMoreDatas={loadMore}
    />
  );
}
