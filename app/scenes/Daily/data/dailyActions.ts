import {action, type Thunk} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {DailyIssue} from '@/packages/common/contract/daily';
import type {ActionParams} from '@/packages/common/params';
import * as api from './dailyApi';
import {DailyBasicRecord, DailyRecord} from './dailyReducer';
import {getDailyById, type PlainDaily} from './dailySelectors';

/** Months count from 1. */
type ByDate =
  | {fetchType: 'basic'; year: number; month: number}
  | {
      fetchType?: undefined;
      limit?: number;
      /** "refresh" begins the list anew, "loadBefore" goes on to an older issue. */
      type?: 'refresh' | 'loadBefore';
      /** For whoever only wants to know the newest: the list of the daily home stays as it is. */
      keepsOlder?: boolean;
    };

/** The issues of a month in brief, or a page, which is one whole issue. */
export const fetchDailyByDate = asyncAction(
  'fetchDailyByDate',
  {tells: 'valueOrRejection'},
  async ({dispatch, readCached, state, getState, params}: Work<ByDate>) => {
    const {noCache} = params;
    if (params.fetchType === 'basic') {
      const {fetchType, year, month} = params;
      const data = await readCached(api.fetchDailyReport, {fetchType, year, month, noCache});
      const dailyBasicRecord = data.map(issue => new DailyBasicRecord(issue));
      const ids = data.map(({objectId}) => objectId);
      if (ids.length) dispatch(action('FETCH_DAILY_MONTH', {ids, dailyBasicRecord, payloadDate: `${year}.${month}`}));
      return {data};
    }
    const {page, type: fetchType, keepsOlder} = params;
    const data = await readCached(api.fetchDailyReport, {limit: 1, page, noCache});
    const dailyRecord = data.map(issue => new DailyRecord(issue));
    const ids = data.map(({objectId}) => objectId);
    // who left the page and came back begins at the newest: an older issue that comes late would leave a gap
    const isLate = fetchType === 'loadBefore' && getState().daily.dailyIds !== state.daily.dailyIds;
    if (ids.length && !isLate) dispatch(action('FETCH_DAILY', {ids, dailyRecord, fetchType, keepsOlder}));
    return {data};
  },
);

const loadDetail = asyncAction(
  'fetchDailyDetail',
  {tells: 'valueOrRejection'},
  async ({dispatch, read, params}: Work<{reportId: string}>) => {
    const dailyReport = await read(api.fetchDailyReportDetail, {reportId: params.reportId});
    dispatch(action('FETCH_DAILY_DETAIL_BY_ID', {dailyRecord: new DailyRecord(dailyReport)}));
    return dailyReport;
  },
);

/** Answers at once with the issue that is held, which is still loaded anew. */
export const fetchDailyDetail =
  ({reportId}: {reportId: string}): Thunk<Promise<PlainDaily | DailyIssue>> =>
  async (dispatch, getState) => {
    const loading = dispatch(loadDetail({reportId}));
    const held = getDailyById(getState(), reportId);
    // a comment can have left an entry that only counts it
    if (!held.objectId) return loading;
    loading.catch(() => undefined);
    return held;
  };

type Liked = ActionParams<ParamsOf<'wexaPostLike'>>;

export const like = asyncAction('likeDaily', {tells: 'callbacks'}, async ({dispatch, params}: Work<Liked>) => {
  const parent = await api.postLike(params);
  dispatch(changed(action('DAILY_POST_LIKE', {dailyRecord: new DailyRecord(parent)})));
  return {parent};
});

export const unlike = asyncAction('unlikeDaily', {tells: 'callbacks'}, async ({dispatch, params}: Work<Liked>) => {
  const parent = await api.postUnlike(params);
  dispatch(changed(action('DAILY_POST_UN_LIKE', {dailyRecord: new DailyRecord(parent)})));
  return {parent};
});

/** What a class wrote in a month, week by week. */
export {fetchWeeklyCorpusStatDatas as fetchWeeklyCorpus} from '@/packages/content/api/corpora';
