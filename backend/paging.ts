import {MIN_PAGE_SIZE} from '@/packages/common/contract/limits';

interface PageParams {
  page?: number;
  limit?: number;
  count?: number;
  pageSize?: number;
}

const DEFAULT_SIZE = 20;

/** Returns the requested page. The page size is at least `minSize`, even if the request asks for less. */
export function pageOf<T>(rows: T[], {page = 0, limit, count, pageSize}: PageParams, minSize = 1): T[] {
  const size = Math.max(limit || count || pageSize || DEFAULT_SIZE, minSize);
  const start = Math.max(page, 0) * size;
  return rows.slice(start, start + size);
}

/**
 * For lists of groups and lists within a group: clients take a page with fewer than `MIN_PAGE_SIZE` rows as the last one,
 * so the page size is never smaller.
 */
export const pageWithMinSize = <T>(rows: T[], params: PageParams): T[] => pageOf(rows, params, MIN_PAGE_SIZE);

/** Sorts by value, highest first; equal rows keep their order. */
export const sortHighestFirst = <T>(rows: T[], valueOf: (row: T) => number | string): T[] =>
  rows
    .map(row => ({row, value: valueOf(row)}))
    .sort((a, b) => (a.value < b.value ? 1 : a.value > b.value ? -1 : 0))
    .map(({row}) => row);

export const sortNewestFirst = <T extends {createdAt: string}>(rows: T[]) =>
  sortHighestFirst(rows, ({createdAt}) => createdAt);

export const distinct = <T>(values: T[]): T[] => [...new Set(values)];

export const sum = (numbers: number[]): number => numbers.reduce((total, number) => total + number, 0);

/** Converts a time in the parameters, which can be ISO text or milliseconds. */
export const isoOf = (time: string | number | Date): string => new Date(time).toISOString();
