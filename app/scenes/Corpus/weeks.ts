import type {WeekSummary} from '@/packages/common/contract/corpora';

/** A week of a class, with the month for which it was requested. */
export interface WeekItem extends WeekSummary {
  year: number;
  month: number;
}

/** Shortens "2018-03-05" to "03.05". */
const shortDate = (date = '') => date.split('-').slice(1).join('.');

export const dateRangeOf = ({from, to}: Partial<WeekItem>) => `${shortDate(from)}-${shortDate(to)}`;
