import {useRef} from 'react';
import {PageContent} from '@/app/components/lists/PageContent';
import type {PageContentHandle, PageContentProps} from '@/app/components/lists/pageConfig';
import {useOnReturn} from '@/app/components/useOnReturn';

/** The user's classes. Reloads on return to the page, because a request to join may have been accepted meanwhile. */
export function ClassList<Given extends object>(props: PageContentProps<Given>) {
  const page = useRef<PageContentHandle>(null);
  useOnReturn(() => page.current?.refreshDatas());
  return <PageContent<Given> {...props} ref={page} />;
}
