import {timeOf} from '@/packages/common/dateFormat';

/** Returns a function for `sort` that compares rows by time, by default by their `createdAt`. */
export const newestFirst =
  <T extends object>(timeOfRow = (row: any): unknown => row.createdAt) =>
  (one: T, other: T): number =>
    (timeOf(timeOfRow(other)) || 0) - (timeOf(timeOfRow(one)) || 0);
