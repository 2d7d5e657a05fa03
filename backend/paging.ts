import {FULL_PAGE} from '@/packages/common/contract/limits';

interface Asked {
  page?: number;
  limit?: number;
  count?: number;
  pageSize?: number;
}

const SIZE = 20;

/** The rows of the page that was asked for. */
export function pageOf<T>(rows: T[], {page = 0, limit, count, pageSize}: Asked, least = 1): T[] {
  const size = Math.max(limit || count || pageSize || SIZE, least);
  const start = Math.max(page, 0) * size;
  return rows.slice(start, start + size);
}

/** In lists of groups: clients take fewer rows as the end. */
export const pageOfGroups = <T>(rows: T[], asked: Asked): T[] => pageOf(rows, asked, FULL_PAGE);

/** Highest first; equal ones keep their order. */
export const byHighest = <T>(rows: T[], valueOf: (row: T) => number | string): T[] =>
  rows
    .map(row => ({row, value: valueOf(row)}))
    .sort((a, b) => (a.value < b.value ? 1 : a.value > b.value ? -1 : 0))
    .map(({row}) => row);

export const newestFirst = <T extends {createdAt: string}>(rows: T[]) => byHighest(rows, ({createdAt}) => createdAt);

/** Each once. */
export const distinct = <T>(values: T[]): T[] => [...new Set(values)];

export const sum = (numbers: number[]): number => numbers.reduce((total, number) => total + number, 0);

/** A time of the parameters: an ISO text or milliseconds. */
export const isoOf = (time: string | number | Date): string => new Date(time).toISOString();
