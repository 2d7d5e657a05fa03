import {timeOf} from '@/packages/common/dateFormat';

/** Sorts rows by a time, `createdAt` unless said otherwise. */
export const newestFirst =
  <T extends object>(timeOfRow = (row: any): unknown => row.createdAt) =>
  (one: T, other: T): number =>
    (timeOf(timeOfRow(other)) || 0) - (timeOf(timeOfRow(one)) || 0);
