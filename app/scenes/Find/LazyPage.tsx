import type {ComponentType} from 'react';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {useLoaded} from '@/packages/common/useLoaded';

/** A tab's page whose code comes when the tab is first shown. A `ref` reaches the page itself, once that stands. */
export function LazyPage<P extends object>({load, ...props}: {load: () => Promise<ComponentType<P>>} & P) {
  const {value: Page, retry} = useLoaded(load);
  if (Page) return <Page {...(props as unknown as P)} />;
  return retry ? <LoadFailedView reload={retry} /> : <LoadingView />;
}
