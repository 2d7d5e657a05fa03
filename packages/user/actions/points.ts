import {action, batchActions} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {Cache} from '@/packages/common/cache';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import {payOnce} from '@/packages/common/payOnce';
import * as api from '../api/points';
import type {IntegralDetail} from '../records/IntegralDetail';
import {statDataRankPath} from '../selectors/belongings';

export const {parseIncomingUserStatDataRankList} = api;

/**
 * Credits the points that a user gets for an operation, such as completing his profile. Resolves with the new total as
 * `point`, or with 0 after a failure.
 */
export const handleIntegral = asyncAction(
  'handleIntegral',
  {reportsBy: 'valueOrNothing', fallback: 0},
  async ({dispatch, params}: ActionContext<ParamsOf<'wexaHandleIntegral'>>): Promise<{point: number} | 0> => {
    const answer = await api.handleIntegral(params);
    const {point} = answer;
    const totals = {cumulativePoint: point, availablePoint: point, integralDetails: []};
    dispatch(withCacheClear(action('ADD_USER_INTEGRAL_DETAILS', {...totals, userId: params.constraintId})));
    return answer;
  },
);

export type IntegralPage = Awaited<ReturnType<typeof api.fetchUserIntegralDetails>>;

export const fetchUserIntegralDetails = asyncAction(
  'fetchUserIntegralDetails',
  // `onFailed` isn't called: after a failure the action resolves with undefined
  {reportsBy: {onSuccess: true}},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchUserIntegralDetails'>>) => {
    const {userId, actionType, pagingMode} = params;
    const page = await read(api.fetchUserIntegralDetails, params);
    dispatch(action('ADD_USER_INTEGRAL_DETAILS', {userId, actionType, pagingMode, ...page}));
    return page;
  },
);

/** Changes a user's points by hand, for administrators. */
export const manageIntegral = asyncAction(
  'manageIntegral',
  {reportsBy: 'callbacks', singleFlight: true},
  async (work: ActionContext<ParamsOf<'wexaManageIntegral'>>) => {
    const {dispatch, read, params} = work;
    const {userId, point, desc} = params;
    const answer = await payOnce<object, IntegralDetail>({
      atStart: work,
      key: `${point} points ${userId} ${desc}`,
      pay: () => api.manageIntegral(params),
      fetchGiven: async page => (await read(api.fetchUserIntegralDetails, {userId, page})).integralDetails,
      isSame: one => one.action === 'manage' && one.point === point && one.desc === desc,
      answerOf: () => ({}),
    });
    dispatch(Cache.clearCache());
    return answer;
  },
);

type Ranking = ParamsOf<'wexaFetchUserStatRankList'>;

export const onUserStatDataRankList = (
  {userList, rankList, totalCnt}: ReturnType<typeof api.parseIncomingUserStatDataRankList>,
  params: ActionParams<Ranking>,
) =>
  batchActions([
    action('UPDATE_USERS', {userList}),
    action('ADD_STAT_DATA_RANK_LIST', {
      path: statDataRankPath(params),
      rankList,
      pagingMode: params.pagingMode,
      totalCnt,
    }),
  ]);

export const fetchStatDataRankList = asyncAction(
  'fetchStatDataRankList',
  {reportsBy: 'valueOrNothing'},
  async ({dispatch, readCached, params}: ActionContext<Ranking>) => {
    const answer = await readCached(api.fetchStatDataRankList, params);
    const parsed = api.parseIncomingUserStatDataRankList(answer);
    dispatch(onUserStatDataRankList(parsed, params));
    return {length: parsed.rankList.length};
  },
);

export const fetchUserStatRankPosition = asyncAction(
  'fetchUserStatRankPosition',
  {reportsBy: 'valueOrNothing'},
  ({read, params}: ActionContext<ParamsOf<'wexaFetchUserStatRankPosition'>>) =>
    read(api.fetchUserStatRankPosition, params),
);
