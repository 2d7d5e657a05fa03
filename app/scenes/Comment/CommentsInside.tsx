import {useState} from 'react';
import {PageContent} from '@/app/components/lists/PageContent';
import type {ListOf, PageContentProps} from '@/app/components/lists/pageConfig';
import type {MemoizeCommentListContainer} from '@/packages/content/containers/MemoizeCommentListContainer';

/** What a list of the comments on something can name. */
export type Comments = ListOf<typeof MemoizeCommentListContainer, 'from' | 'notifyPayload' | 'parentInfo'>;

const FIRST_PAGE = 10;

interface Rows {
  datas: readonly unknown[];
}

/** Comments within a page that scrolls them: it refreshes them and asks for more. */
export function CommentsInside<Given extends Rows>(list: PageContentProps<Given>) {
  const [isLong, setLong] = useState(false);
  if (!isLong && list.datas.length >= FIRST_PAGE) setLong(true);
  return (
    <PageContent<Given>
      {...list}
      manuallyLoadMore
      disableRefreshControl
      scrollEnabled={false}
      // there can't be more after less than a page
      pageConfig={{...list.pageConfig, hideFooter: !isLong}}
    />
  );
}
