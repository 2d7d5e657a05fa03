import {action, batchActions, type Thunk} from '@/packages/common/actions';
import {Cache} from '@/packages/common/cache';
import type {AnswerOf, ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import * as api from '../api/points';
import {statDataRankPath} from '../selectors/belongings';
import {changed, invokeFailedCallback, invokeSuccessCallback, logFailure, quietly} from './support';

export const {parseIncomingUserStatDataRankList} = api;

/** Awards the points of an operation. */
export const handleIntegral =
  (params: ActionParams<ParamsOf<'wexaHandleIntegral'>>): Thunk<Promise<{point: number} | 0>> =>
  async dispatch => {
    try {
      const answer = await api.handleIntegral(params);
      const {point} = answer;
      const totals = {cumulativePoint: point, availablePoint: point, integralDetails: []};
      dispatch(changed(action('ADD_USER_INTEGRAL_DETAILS', {...totals, userId: params.constraintId})));
      return answer;
    } catch (error) {
      logFailure('handleIntegral', error);
      return 0;
    }
  };

export type IntegralPage = Awaited<ReturnType<typeof api.fetchUserIntegralDetails>>;

export const fetchUserIntegralDetails =
  (params: ActionParams<ParamsOf<'wexaFetchUserIntegralDetails'>>): Thunk<Promise<IntegralPage | undefined>> =>
  dispatch =>
    quietly('fetchUserIntegralDetails', async () => {
      const {userId, actionType, pagingMode} = params;
      const page = await api.fetchUserIntegralDetails(params);
      dispatch(action('ADD_USER_INTEGRAL_DETAILS', {userId, actionType, pagingMode, ...page}));
      invokeSuccessCallback(params, page);
      return page;
    });

export const manageIntegral =
  (params: ActionParams<ParamsOf<'wexaManageIntegral'>>): Thunk<Promise<unknown>> =>
  async dispatch => {
    let answer: unknown;
    try {
      answer = await api.manageIntegral(params);
    } catch (error) {
      logFailure('manageIntegral', error);
      invokeFailedCallback(params);
      return undefined;
    }
    dispatch(Cache.clearCache());
    invokeSuccessCallback(params, answer);
    return answer;
  };

type Ranking = ActionParams<ParamsOf<'wexaFetchUserStatRankList'>>;

export const onUserStatDataRankList = (
  {userList, rankList, totalCnt}: ReturnType<typeof api.parseIncomingUserStatDataRankList>,
  params: Ranking,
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

export const fetchStatDataRankList =
  (params: Ranking): Thunk<Promise<{length: number} | undefined>> =>
  (dispatch, getState) =>
    quietly('fetchStatDataRankList', async () => {
      const answer = await Cache.fetchPromise(dispatch, getState, api.fetchStatDataRankList, params);
      const parsed = api.parseIncomingUserStatDataRankList(answer);
      dispatch(onUserStatDataRankList(parsed, params));
      return {length: parsed.rankList.length};
    });

export const fetchUserStatRankPosition =
  (
    params: ActionParams<ParamsOf<'wexaFetchUserStatRankPosition'>>,
  ): Thunk<Promise<AnswerOf<'wexaFetchUserStatRankPosition'> | undefined>> =>
  () =>
    quietly('fetchUserStatRankPosition', () => api.fetchUserStatRankPosition(params));
