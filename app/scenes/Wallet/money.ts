import {countOrDash} from '@/app/components/lists/countOrDash';

export const formatYuan = (cents?: number) => countOrDash(cents, known => (known / 100).toFixed(2));
export const withSign = (amount: number, text: string | number) => (amount > 0 ? `+${text}` : String(text));

const PAGE_SIZE = 10;
const same = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/**
 * Paging options for lists of records, newest first. New records push the last loaded rows into the next page: `join`
 * drops these repeated rows.
 */
export const recordPagingOptions = {
  isLast: (page: readonly unknown[]) => page.length < PAGE_SIZE,
  join<Row>(rows: readonly Row[], page: readonly Row[]): readonly Row[] {
    let repeated = Math.min(rows.length, page.length);
    while (repeated && !same(rows.slice(-repeated), page.slice(0, repeated))) repeated -= 1;
    return [...rows, ...page.slice(repeated)];
  },
};
