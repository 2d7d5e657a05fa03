import type {ComponentType} from 'react';
import {LoadFailedView} from '@/app/components/lists/EmptyView';
import {LoadingView} from '@/app/components/lists/LoadingView';
import {useLazyModule} from '@/packages/common/useLazyModule';

/**
 * A page of a tab whose code is loaded when the tab is first shown. A `ref` is set to the page itself, once it is
 * mounted.
 */
export function LazyPage<P extends object>({load, ...props}: {load: () => Promise<ComponentType<P>>} & P) {
  const {value: Page, retry} = useLazyModule(load);
  if (Page) return <Page {...(props as unknown as P)} />;
  return retry ? <LoadFailedView reload={retry} /> : <LoadingView />;
}
