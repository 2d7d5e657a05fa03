import {shownCount} from '@/app/components/lists/shownCount';

/** Formats cents as yuan. */
export const yuan = (cents?: number) => shownCount(cents, known => (known / 100).toFixed(2));
export const signed = (amount: number, text: string | number) => (amount > 0 ? `+${text}` : String(text));

const SIZE = 10;
const same = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/**
 * Pages of records that are sorted newest first. New records push the last loaded rows into the next page, so rows at
 * its beginning that repeat the end of the list are dropped.
 */
export const recordPages = {
  isLast: (page: readonly unknown[]) => page.length < SIZE,
  join<Row>(held: readonly Row[], page: readonly Row[]): readonly Row[] {
    let doubles = Math.min(held.length, page.length);
    while (doubles && !same(held.slice(-doubles), page.slice(0, doubles))) doubles -= 1;
    return [...held, ...page.slice(doubles)];
  },
};
