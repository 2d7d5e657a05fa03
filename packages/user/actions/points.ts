import {action, batchActions} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {Cache} from '@/packages/common/cache';
import {changed} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import {payOnce} from '@/packages/common/payOnce';
import * as api from '../api/points';
import type {IntegralDetail} from '../records/IntegralDetail';
import {statDataRankPath} from '../selectors/belongings';

export const {parseIncomingUserStatDataRankList} = api;

/** Awards the points of an operation; 0 when that fails. */
export const handleIntegral = asyncAction(
  'handleIntegral',
  {tells: 'valueOrNothing', fallback: 0},
  async ({dispatch, params}: Work<ParamsOf<'wexaHandleIntegral'>>): Promise<{point: number} | 0> => {
    const answer = await api.handleIntegral(params);
    const {point} = answer;
    const totals = {cumulativePoint: point, availablePoint: point, integralDetails: []};
    dispatch(changed(action('ADD_USER_INTEGRAL_DETAILS', {...totals, userId: params.constraintId})));
    return answer;
  },
);

export type IntegralPage = Awaited<ReturnType<typeof api.fetchUserIntegralDetails>>;

export const fetchUserIntegralDetails = asyncAction(
  'fetchUserIntegralDetails',
  // of a failure, the missing page tells
  {tells: {onSuccess: true}},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaFetchUserIntegralDetails'>>) => {
    const {userId, actionType, pagingMode} = params;
    const page = await read(api.fetchUserIntegralDetails, params);
    dispatch(action('ADD_USER_INTEGRAL_DETAILS', {userId, actionType, pagingMode, ...page}));
    return page;
  },
);

export const manageIntegral = asyncAction(
  'manageIntegral',
  {tells: 'callbacks', once: true},
  async (work: Work<ParamsOf<'wexaManageIntegral'>>) => {
    const {dispatch, read, params} = work;
    const {userId, point, desc} = params;
    const answer = await payOnce<object, IntegralDetail>({
      begun: work,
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
  {tells: 'valueOrNothing'},
  async ({dispatch, readCached, params}: Work<Ranking>) => {
    const answer = await readCached(api.fetchStatDataRankList, params);
    const parsed = api.parseIncomingUserStatDataRankList(answer);
    dispatch(onUserStatDataRankList(parsed, params));
    return {length: parsed.rankList.length};
  },
);

export const fetchUserStatRankPosition = asyncAction(
  'fetchUserStatRankPosition',
  {tells: 'valueOrNothing'},
  ({read, params}: Work<ParamsOf<'wexaFetchUserStatRankPosition'>>) => read(api.fetchUserStatRankPosition, params),
);
