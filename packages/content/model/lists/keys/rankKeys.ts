import {timeOf} from '@/packages/common/dateFormat';
import {getOwnValue} from '@/packages/common/getOwnValue';
import type {RootState} from '@/packages/common/state';
import type {ListRow} from '../../actionTypes/lists';
import {joinKey} from './joinKey';
import {addFeedsToRows, type ListRows, numberOrZero, type RowIdField, type StoredRows, sortValueOf} from './rows';

export type RankListType =
  'RANK_USER' | 'RANK_GROUP' | 'RANK_ARTICLE' | 'RANK_REVIEW' | 'RANK_COMMENT' | 'RANK_GROUP_ARTICLE';

export interface RankParams {
  type?: string;
  rule?: string;
  period?: string;
  category?: string;
  groupId?: string;
  rankIndex?: string;
  dataKey?: string;
  [field: string]: any;
}

interface ListDefinition {
  params: (props: RankParams) => RankParams;
  key: (params: RankParams) => (string | undefined)[];
  primaryKey: RowIdField;
}

const byPeriod = (primaryKey: ListDefinition['primaryKey']): ListDefinition => ({
  params: ({type, rule, period = 'weekly'}) => ({type, rule, period}),
  key: ({type, rule, period}) => [type, rule, period],
  primaryKey,
});

const definitions: {[type in RankListType]: ListDefinition} = {
  RANK_USER: byPeriod('userId'),
  RANK_REVIEW: byPeriod('reviewId'),
  RANK_COMMENT: byPeriod('commentId'),
  RANK_ARTICLE: {
    params: ({type, rule, period = 'daily', category = 'All'}) => ({type, rule, period, category}),
    key: ({type, rule, period, category}) => [type, rule, period || 'daily', category || 'All'],
    primaryKey: 'feedId',
  },
  RANK_GROUP: {
    params: ({type, rule}) => ({type, rule}),
    key: ({type, rule}) => [type, rule],
    primaryKey: 'groupId',
  },
  RANK_GROUP_ARTICLE: {
    params: ({type, rule, period = 'daily', groupId}) => ({type, rule, period, groupId}),
    key: ({type, rule, period, groupId}) => [type, rule, period || 'daily', groupId],
    primaryKey: 'feedId',
  },
};

const definitionOf = (type: string | undefined): ListDefinition | undefined => getOwnValue(definitions, type);

export function getRankParams(props: RankParams, overrides: RankParams = {}): RankParams {
  const definition = definitionOf(props.type);
  const params: RankParams = definition ? {...definition.params(props), ...overrides} : {};
  if (props.rankIndex) params.rankIndex = props.rankIndex;
  return {...params, dataKey: getRankDataKey(params)};
}

export function getRankDataKey(params: RankParams): string | undefined {
  const definition = definitionOf(params.type);
  return definition && joinKey(...definition.key(params));
}

export const getRankPrimayKey = (type?: string): RowIdField | undefined => definitionOf(type)?.primaryKey;

export const getGroupRankKeys = (groupId: string): string[] =>
  ['daily', 'weekly', 'monthly', 'All'].map(period =>
    joinKey('RANK_GROUP_ARTICLE', 'rankByCommentCount', period, groupId),
  );

/** Adds the articles to the rows of a ranking of articles. Other rankings stay as they are. */
export function wrapRankDatas(params: RankParams, rows: StoredRows, state: RootState): ListRows {
  if (params.type === 'RANK_ARTICLE') return addFeedsToRows(rows, state, false);
  return params.type === 'RANK_GROUP_ARTICLE' ? addFeedsToRows(rows, state, true) : rows;
}

const discussionCount = (feed: ListRow['feed']) =>
  numberOrZero(feed?.totalCommentCount) + numberOrZero(feed?.reviewCount);

/** The number by which each rule ranks an article. */
const articleRules: {[rule: string]: (feed: ListRow['feed']) => number} = {
  rankByStarCount: feed => numberOrZero(feed?.score),
  rankByCommentCount: discussionCount,
  rankByReadCount: feed => numberOrZero(feed?.readCount),
  rankByLikeCount: feed => numberOrZero(feed?.likeDegree),
  rankByLikeDegree: feed => numberOrZero(feed?.likeDegree),
  rankByFavCount: feed => numberOrZero(feed?.favCount),
  rankByReplyTime: feed => timeOf(feed?.replyTime) || 0,
};

const groupArticleRules: typeof articleRules = {
  rankByCommentCount: discussionCount,
  topicRankByCommentCount: discussionCount,
  rankByReadCount: articleRules.rankByReadCount,
  rankByLikeCount: articleRules.rankByLikeCount,
  rankByLikeDegree: articleRules.rankByLikeDegree,
};

const userRules: {[rule: string]: 'likeDegree' | 'articleCount'} = {
  rankByLikeCount: 'likeDegree',
  rankByLikeDegree: 'likeDegree',
  rankByArticleCount: 'articleCount',
};

/** The number by which a row is ranked. */
export function getRankIndex(row: ListRow, type: string, rule = '', indexField?: string): any {
  if (indexField) return sortValueOf(row, indexField);
  if (row.rankCount !== undefined && row.rankCount !== null) return row.rankCount;
  switch (type) {
    case 'RANK_USER':
      return numberOrZero(row[userRules[rule]]);
    case 'RANK_ARTICLE':
      return (articleRules[rule] ?? (feed => numberOrZero(feed?.commentCount)))(row.feed);
    case 'RANK_REVIEW':
    case 'RANK_COMMENT':
      return undefined;
    case 'RANK_GROUP':
      return row.articleCnt;
    case 'RANK_GROUP_ARTICLE':
      return groupArticleRules[rule]?.(row.feed) ?? 0;
    default:
      return 0;
  }
}

/** Decides between rows of the same rank. */
export function getSecondRankIndex({feed}: ListRow, type: string, rule?: string): number {
  if (!feed) return 0;
  return type === 'RANK_ARTICLE' && rule === 'rankByStarCount'
    ? numberOrZero(feed.totalScore)
    : timeOf(feed.pubTime) || 0;
}
