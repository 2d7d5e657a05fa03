import {timeOf} from '@/packages/common/dateFormat';

/** Compares rows for sorting, by default by `createdAt`. */
export const newestFirst =
  <T extends object>(timeOfRow = (row: any): unknown => row.createdAt) =>
  (one: T, other: T): number =>
    (timeOf(timeOfRow(other)) || 0) - (timeOf(timeOfRow(one)) || 0);
