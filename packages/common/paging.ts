import {getClient} from './cloud/run';
import type {CommonParams} from './contract';

/** "pageLoad" replaces a stored list, "pullLoad" adds to it. The browser shows a page by itself, a phone adds it. */
export const getPagingMode = (params: Pick<CommonParams, 'pagingMode' | 'platform'> = {}): 'pageLoad' | 'pullLoad' =>
  params.pagingMode || (params.platform === 'web' ? 'pageLoad' : 'pullLoad');

/** How a list container asks for a page: the first one always replaces what is held. */
export const pagingModeFor = ({page, pagingMode, platform}: CommonParams): 'pageLoad' | 'pullLoad' =>
  page ? getPagingMode({pagingMode, platform: platform ?? getClient().platform}) : 'pageLoad';

const ownId = (row: any): unknown => row?.id ?? row?.objectId;

/** Adds a page to the rows held. While somebody reads, others move from page to page: whoever comes again stays out. */
export function addPage<Row>(held: readonly Row[], page: readonly Row[], idOf: (row: Row) => unknown = ownId): Row[] {
  const known = new Set(held.map(idOf));
  return [...held, ...page.filter(row => !idOf(row) || !known.has(idOf(row)))];
}
