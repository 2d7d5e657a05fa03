import {memoized} from '@/packages/common/memoized';
import {type Plain, plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {getUserEditorRole} from '@/packages/user/selectors/permissions';
import {activeUserId} from '@/packages/user/selectors/session';
import {type DailyBasicFields, DailyBasicRecord, type DailyFields, DailyRecord} from './dailyReducer';

export type PlainDaily = Plain<DailyFields>;
export type PlainDailyBasic = Plain<DailyBasicFields>;

const NO_ISSUE = new DailyRecord();
const NO_BASIC = new DailyBasicRecord();

export const getDailyById = (state: RootState, id: string | undefined): PlainDaily =>
  plain((id && state.daily.dailyById.get(id)) || NO_ISSUE);

/** The issues of the daily home, newest first. */
export const getDailyData = memoized((state): readonly PlainDaily[] =>
  state.daily.dailyIds.toArray().map(id => getDailyById(state, id)),
);

export interface DailyMonth {
  /** Year and month, such as "2026.3". */
  key: string;
  data: PlainDailyBasic[];
}

export const getMonthDailyBasic = memoized((state): readonly DailyMonth[] => {
  const {monthIds, monthById} = state.daily;
  const basicOf = (id: string) => plain<PlainDailyBasic>(monthById.get(id, NO_BASIC));
  return [...monthIds].map(([key, ids]) => ({key, data: ids.toArray().map(basicOf)}));
});

export const getCurrentUserEditRole = (state: RootState) => getUserEditorRole(state, activeUserId(state));

export {getUserEditorRole} from '@/packages/user/selectors/permissions';
export {activeUserId as getActiveUserId} from '@/packages/user/selectors/session';
