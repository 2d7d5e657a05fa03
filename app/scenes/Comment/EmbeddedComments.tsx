import {useState} from 'react';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListPropsOf, PageContentProps} from '@/app/components/lists/pageConfig';
import type {MemoizeCommentListContainer} from '@/packages/content/containers/MemoizeCommentListContainer';

/** The props of a comment list. Its `PageConfig` refers to them by name. */
export type CommentListViewProps = ListPropsOf<
  typeof MemoizeCommentListContainer,
  'from' | 'notifyPayload' | 'parentInfo'
>;

const FIRST_PAGE = 10;

interface Rows {
  datas: readonly unknown[];
}

/** A comment list that doesn't scroll itself: the page around it scrolls, refreshes and loads more. */
export function EmbeddedComments<Given extends Rows>(list: PageContentProps<Given>) {
  const [isLong, setLong] = useState(false);
  if (!isLong && list.datas.length >= FIRST_PAGE) setLong(true);
  return (
    <PageContent<Given>
      {...list}
      manuallyLoadMore
      disableRefreshControl
      scrollEnabled={false}
      // if the first page isn't full, there are no more comments to load
      pageConfig={{...list.pageConfig, hideFooter: !isLong}}
    />
  );
}
