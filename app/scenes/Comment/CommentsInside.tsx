import {useState} from 'react';
import {PageContent} from '@/app/components/lists/PageContent';
import type {PageContentProps} from '@/app/components/lists/pageConfig';

const FIRST_PAGE = 10;

/** Comments within a page that scrolls them: it refreshes them and asks for more. */
export function CommentsInside({pageConfig, ...props}: PageContentProps) {
  const [isLong, setLong] = useState(false);
  if (!isLong && props.datas.length >= FIRST_PAGE) setLong(true);
  return (
    <PageContent
      {...props}
      manuallyLoadMore
      disableRefreshControl
      scrollEnabled={false}
      // there can't be more after less than a page
      pageConfig={{...pageConfig, hideFooter: !isLong}}
    />
  );
}
