import {useState} from 'react';
import {useLocalPagination} from '@/app/components/lists/useLocalPagination';
import {fetchWeeklyCorpus} from '../../Daily/data/dailyActions';
import type {WeekItem} from '../weeks';

export interface MonthSection {
  /** Year and month, such as "2018.3". */
  key: string;
  /** The newest week first. */
  data: WeekItem[];
  month: number;
}

/** Numbers the months through all years, so that subtracting 1 gives the previous month. */
const monthOf = (date: Date) => date.getFullYear() * 12 + date.getMonth();

async function fetchWeekCorpus(groupId: string, number: number): Promise<MonthSection> {
  const year = Math.floor(number / 12);
  const month = (number % 12) + 1;
  const weeks = await fetchWeeklyCorpus({groupId, year, month});
  return {key: `${year}.${month}`, data: weeks.map(week => ({...week, year, month})).reverse(), month};
}

/** Loads the weeks of a class, from this month back to the one in which the class was created. */
export function useMonths(groupId: string, createdAt?: string | Date) {
  const [newest] = useState(() => monthOf(new Date()));
  const oldest = createdAt ? monthOf(new Date(createdAt)) : 0;
  return useLocalPagination<MonthSection>({
    fetchPage: async page => [await fetchWeekCorpus(groupId, newest - page)],
    isLast: (_month, held) => newest - held < oldest,
  });
}
