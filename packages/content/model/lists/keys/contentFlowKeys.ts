import {timeOf} from '@/packages/common/dateFormat';
import {getOwnValue} from '@/packages/common/getOwnValue';
import type {RootState} from '@/packages/common/state';
import type {ListRow} from '../../actionTypes/lists';
import {joinKey} from './joinKey';
import {addFeedsToRows, type ListRows, type StoredRows, sortValueOf} from './rows';

export type ContentFlowType =
  | 'ORIGINAL'
  | 'LAST_UPDATED_FEED'
  | 'COLUMN_FEED'
  | 'TAG_FEED'
  | 'GROUP_ORIGINAL'
  | 'GROUP_LAST_UPDATED_FEED'
  | 'GROUP_LAST_PUBLISHED_FEED'
  | 'GROUP_STICK_FEED';

export interface ContentFlowParams {
  type?: string;
  category?: string;
  abstUser?: string;
  userId?: string;
  tagName?: string;
  groupId?: string;
  sortIndex?: string;
  dataKey?: string;
  [field: string]: any;
}

interface ListDefinition {
  params: (props: ContentFlowParams) => ContentFlowParams;
  /** The part of the key that distinguishes the lists of one type. */
  key: (params: ContentFlowParams) => string | undefined;
  inGroup?: true;
  index: (row: ListRow) => number;
}

const publishedAt = ({feed}: ListRow) => timeOf(feed?.pubTime) || 0;
const contributedAt = (row: ListRow) => timeOf(row.contributeTime || row.feed?.pubTime) || 0;
const repliedAt = ({feed}: ListRow) => timeOf(feed?.replyTime) || 0;

const byCategory = (index: ListDefinition['index']): ListDefinition => ({
  params: ({type, category = 'All'}) => ({type, category}),
  key: ({category}) => category,
  index,
});

const ofGroup = (index: ListDefinition['index']): ListDefinition => ({
  params: ({type, groupId}) => ({type, groupId}),
  key: ({groupId}) => groupId,
  inGroup: true,
  index,
});

const definitions: {[type in Exclude<ContentFlowType, 'GROUP_STICK_FEED'>]: ListDefinition} = {
  ORIGINAL: byCategory(publishedAt),
  LAST_UPDATED_FEED: byCategory(repliedAt),
  COLUMN_FEED: {
    params: ({type, abstUser}) => ({type, abstUser}),
    key: ({userId, abstUser}) => userId ?? abstUser,
    index: contributedAt,
  },
  TAG_FEED: {
    params: ({type, tagName}) => ({type, tagName}),
    key: ({tagName}) => tagName,
    index: publishedAt,
  },
  GROUP_ORIGINAL: ofGroup(contributedAt),
  GROUP_LAST_UPDATED_FEED: ofGroup(row => Math.max(timeOf(row.contributeTime) || 0, repliedAt(row))),
  GROUP_LAST_PUBLISHED_FEED: ofGroup(publishedAt),
};

const definitionOf = (type: string | undefined): ListDefinition | undefined => getOwnValue(definitions, type);

export function getContentFlowParams(props: ContentFlowParams, overrides: ContentFlowParams = {}): ContentFlowParams {
  const definition = definitionOf(props.type);
  const params: ContentFlowParams = definition ? {...definition.params(props), ...overrides} : {};
  if (props.sortIndex) params.sortIndex = props.sortIndex;
  return {...params, dataKey: getContentFlowDataKey(params)};
}

export function getContentFlowDataKey(params: ContentFlowParams): string | undefined {
  const definition = definitionOf(params.type);
  return definition && joinKey(params.type, definition.key(params));
}

export const getContentFlowPrimaryKey = (type?: string): 'feedId' | undefined =>
  definitionOf(type) ? 'feedId' : undefined;

export const getGroupContentFlowKeys = (groupId: string): string[] =>
  ['GROUP_ORIGINAL', 'GROUP_LAST_UPDATED_FEED', 'GROUP_LAST_PUBLISHED_FEED'].map(type => joinKey(type, groupId));

/** Adds the articles to the rows of a content flow. */
export function wrapContentFlowDatas({type}: ContentFlowParams, rows: StoredRows, state: RootState): ListRows {
  const definition = definitionOf(type);
  if (!definition && type !== 'GROUP_STICK_FEED') return rows;
  return addFeedsToRows(rows, state, !definition || Boolean(definition.inGroup));
}

/** The number by which a row is sorted. */
export const getContentFlowIndex = (row: ListRow, type: string, indexField?: string): any =>
  indexField ? sortValueOf(row, indexField) : (definitionOf(type)?.index(row) ?? 0);
