import type {CommonParams} from './contract';

/** "pageLoad" replaces a stored list, "pullLoad" adds to it. The browser shows a page by itself, a phone adds it. */
export const getPagingMode = (params: Pick<CommonParams, 'pagingMode' | 'platform'> = {}): 'pageLoad' | 'pullLoad' =>
  params.pagingMode || (params.platform === 'web' ? 'pageLoad' : 'pullLoad');
