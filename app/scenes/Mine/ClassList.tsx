import {useRef} from 'react';
import {PageContent} from '@/app/components/lists/PageContent';
import type {PageContentHandle, PageContentProps} from '@/app/components/lists/pageConfig';
import {useReturn} from '@/app/components/useReturn';

/** The user's classes. One that he asked to join may have let him in while he was on another page. */
export function ClassList<Given extends object>(props: PageContentProps<Given>) {
  const page = useRef<PageContentHandle>(null);
  useReturn(() => page.current?.refreshDatas());
  return <PageContent<Given> {...props} ref={page} />;
}
