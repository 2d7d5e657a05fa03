import type {ApplyStatus} from '@/packages/common/contract/feedShapes';
import {timeOf} from '@/packages/common/dateFormat';
import {getOwnValue} from '@/packages/common/getOwnValue';

interface StatusRow {
  score?: number;
  createdAt?: string | Date;
  feed?: {readCount?: number; totalSocialCount?: number; wordCount?: number; likeDegree?: number};
}

type Measure = (row: StatusRow) => number | undefined;

const readCount: Measure = row => row.feed?.readCount;
const socialCount: Measure = row => row.feed?.totalSocialCount;
const wordCount: Measure = row => row.feed?.wordCount;
const likeDegree: Measure = row => row.feed?.likeDegree;

const measures: {[sortKey: string]: Measure | undefined} = {
  readCount,
  阅读量: readCount,
  totalSocialCount: socialCount,
  totalCommentCount: socialCount,
  commentCount: socialCount,
  评论数: socialCount,
  wordCount,
  字数: wordCount,
  likeDegree,
  喜欢度: likeDegree,
  喜欢数: likeDegree,
};

const newerFirst = (a: StatusRow, b: StatusRow) => (timeOf(b.createdAt) || 0) - (timeOf(a.createdAt) || 0);

/** Sorts in place. For an unknown key the newest come first, whatever `order` says. */
export function sortStatusList<T extends StatusRow>(rows: T[], sortKey?: string, order: string = 'desc'): T[] {
  const direction = order === 'asc' ? 1 : -1;
  if (sortKey === 'score' || sortKey === '分数') {
    return rows.sort((a, b) => direction * ((a.score || 0) - (b.score || 0) || (a.score ? 0 : newerFirst(b, a))));
  }
  const measure = sortKey ? measures[sortKey] : undefined;
  if (!measure) return rows.sort(newerFirst);
  return rows.sort((a, b) => direction * ((measure(a) || 0) - (measure(b) || 0)));
}

const ranks: Record<ApplyStatus, number> = {approving: 3, approved: 2, rejected: 1};

export const getApplyStatusRank = (status?: string): number => getOwnValue(ranks, status) ?? 0;

/** Whether each wanted text occurs in the list, as a whole text or as part of one. */
export function isContained(list: unknown, wanted: unknown): boolean {
  if (!Array.isArray(list) || !Array.isArray(wanted) || list.length < wanted.length) return false;
  const text = list.join(',');
  return wanted.every(each => text.includes(each));
}
