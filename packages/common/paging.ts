import {getClientInfo} from './cloud/run';
import type {CommonParams} from './contract';

/** "pageLoad" replaces the stored list, "pullLoad" appends to it. Browsers show single pages, phones a growing list. */
export const getPagingMode = (params: Pick<CommonParams, 'pagingMode' | 'platform'> = {}): 'pageLoad' | 'pullLoad' =>
  params.pagingMode || (params.platform === 'web' ? 'pageLoad' : 'pullLoad');

/** How a list container loads a page: the first page always replaces the stored list. */
export const pagingModeFor = ({page, pagingMode, platform}: CommonParams): 'pageLoad' | 'pullLoad' =>
  page ? getPagingMode({pagingMode, platform: platform ?? getClientInfo().platform}) : 'pageLoad';

const ownId = (row: any): unknown => row?.id ?? row?.objectId;

/** Appends a page. Between two requests rows may move to the next page, so rows that are there already are skipped. */
export function addPage<Row>(stored: readonly Row[], page: readonly Row[], idOf: (row: Row) => unknown = ownId): Row[] {
  const known = new Set(stored.map(idOf));
  return [...stored, ...page.filter(row => !idOf(row) || !known.has(idOf(row)))];
}
