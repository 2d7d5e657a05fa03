import type {WeekSummary} from '@/packages/common/contract/corpora';

/** A week of a class, in the month that it was asked for with. */
export interface WeekItem extends WeekSummary {
  year: number;
  month: number;
}

/** "2018-03-05" is "03.05". */
const shortDate = (date = '') => date.split('-').slice(1).join('.');

export const daysOf = ({from, to}: Partial<WeekItem>) => `${shortDate(from)}-${shortDate(to)}`;
