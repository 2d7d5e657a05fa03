import {action, type Thunk} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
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
      /** "refresh" restarts the list with the newest issue, "loadBefore" adds an older one. */
      type?: 'refresh' | 'loadBefore';
      /** Keeps the older issues in the list if the newest one is still the same. */
      keepsOlder?: boolean;
    };

/** Loads one whole issue (`page` 0 is the newest), or with "basic" short versions of all issues of a month. */
export const fetchDailyByDate = asyncAction(
  'fetchDailyByDate',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, readCached, state, getState, params}: ActionContext<ByDate>) => {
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
    // the list was restarted during this request: adding this older issue would leave a gap in the list
    const isLate = fetchType === 'loadBefore' && getState().daily.dailyIds !== state.daily.dailyIds;
    if (ids.length && !isLate) dispatch(action('FETCH_DAILY', {ids, dailyRecord, fetchType, keepsOlder}));
    return {data};
  },
);

const loadDetail = asyncAction(
  'fetchDailyDetail',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, read, params}: ActionContext<{reportId: string}>) => {
    const dailyReport = await read(api.fetchDailyReportDetail, {reportId: params.reportId});
    dispatch(action('FETCH_DAILY_DETAIL_BY_ID', {dailyRecord: new DailyRecord(dailyReport)}));
    return dailyReport;
  },
);

/** Returns a stored issue at once, and refreshes it in the background. */
export const fetchDailyDetail =
  ({reportId}: {reportId: string}): Thunk<Promise<PlainDaily | DailyIssue>> =>
  async (dispatch, getState) => {
    const loading = dispatch(loadDetail({reportId}));
    const stored = getDailyById(getState(), reportId);
    // a comment on an issue that isn't loaded creates a record with nothing but a comment count
    if (!stored.objectId) return loading;
    loading.catch(() => undefined);
    return stored;
  };

type Liked = ActionParams<ParamsOf<'wexaPostLike'>>;

export const like = asyncAction(
  'likeDaily',
  {reportsBy: 'callbacks'},
  async ({dispatch, params}: ActionContext<Liked>) => {
    const parent = await api.postLike(params);
    dispatch(withCacheClear(action('DAILY_POST_LIKE', {dailyRecord: new DailyRecord(parent)})));
    return {parent};
  },
);

export const unlike = asyncAction(
  'unlikeDaily',
  {reportsBy: 'callbacks'},
  async ({dispatch, params}: ActionContext<Liked>) => {
    const parent = await api.postUnlike(params);
    dispatch(withCacheClear(action('DAILY_POST_UN_LIKE', {dailyRecord: new DailyRecord(parent)})));
    return {parent};
  },
);

/** Loads how many articles and authors the homework of a class had in each week of a month. */
export {fetchWeeklyCorpusStatDatas as fetchWeeklyCorpus} from '@/packages/content/api/corpora';
