import {timeOf} from '@/packages/common/dateFormat';
import type {RootState} from '@/packages/common/state';
import type {ListRow} from '../../actionTypes/lists';
import {joinKey} from './joinKey';
import {addFeedsToRows, type ListRows, type StoredRows, sortValueOf} from './rows';

export type RecommendListType = 'GROUP_RECOMMENDATION';

export interface RecommendParams {
  type?: string;
  groupId?: string;
  sortIndex?: string;
  dataKey?: string;
  [field: string]: any;
}

const GROUP: RecommendListType = 'GROUP_RECOMMENDATION';

export function getRecParams(props: RecommendParams, overrides: RecommendParams = {}): RecommendParams {
  const params: RecommendParams = props.type === GROUP ? {type: props.type, groupId: props.groupId, ...overrides} : {};
  if (props.sortIndex) params.sortIndex = props.sortIndex;
  return {...params, dataKey: getRecDataKey(params)};
}

export const getRecDataKey = ({type, groupId}: RecommendParams): string | undefined =>
  type === GROUP ? joinKey(type, groupId) : undefined;

export const getRecPrimayKey = (type?: string): 'feedId' | undefined => (type === GROUP ? 'feedId' : undefined);

export const getGroupRecommendationKeys = (groupId: string): string[] => [joinKey(GROUP, groupId)];

/** Adds the articles to the rows of a list of recommendations. */
export const wrapRecommendDatas = ({type}: RecommendParams, rows: StoredRows, state: RootState): ListRows =>
  type === GROUP ? addFeedsToRows(rows, state, true) : rows;

/** The number by which a row is sorted. */
export function getRecIndex(row: ListRow, type: string, indexField?: string): any {
  if (indexField) return sortValueOf(row, indexField);
  return type === GROUP ? timeOf(row.contributeTime || row.feed?.pubTime) || 0 : 0;
}
