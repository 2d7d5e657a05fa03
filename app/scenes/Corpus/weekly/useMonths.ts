import {useState} from 'react';
import {usePages} from '@/app/components/lists/usePages';
import {fetchWeeklyCorpus} from '../../Daily/data/dailyActions';
import type {WeekItem} from '../weeks';

export interface MonthSection {
  /** "2018.3" */
  key: string;
  /** The newest week first. */
  data: WeekItem[];
  month: number;
}

/** Months counted through, so that one less is the month before. */
const monthOf = (date: Date) => date.getFullYear() * 12 + date.getMonth();

async function fetchWeekCorpus(groupId: string, number: number): Promise<MonthSection> {
  const year = Math.floor(number / 12);
  const month = (number % 12) + 1;
  const weeks = await fetchWeeklyCorpus({groupId, year, month});
  return {key: `${year}.${month}`, data: weeks.map(week => ({...week, year, month})).reverse(), month};
}

/** What a class wrote, from this month back to the one in which the class was made. */
export function useMonths(groupId: string, createdAt?: string | Date) {
  const [newest] = useState(() => monthOf(new Date()));
  const oldest = createdAt ? monthOf(new Date(createdAt)) : 0;
  return usePages<MonthSection>({
    fetchPage: async page => [await fetchWeekCorpus(groupId, newest - page)],
    isLast: (_month, held) => newest - held < oldest,
  });
}
