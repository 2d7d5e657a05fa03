import {action, batchActions, type Thunk} from '@/packages/common/actions';
import {Cache} from '@/packages/common/cache';
import type {ParamsOf} from '@/packages/common/contract';
import type {ActionParams} from '@/packages/common/params';
import * as api from '../api/points';
import {changed, invokeFailedCallback, invokeSuccessCallback, logFailure, pagingModeOf, quietly} from './support';

export const {parseIncomingSuperStar} = api;

/** Stores the star and who he is; nothing when there is no star. */
export const onSuperStarDatas =
  ({user, starInfo}: ReturnType<typeof api.parseIncomingSuperStar>): Thunk<void> =>
  dispatch => {
    if (!user || !starInfo) return;
    dispatch(action('ADD_USERS', {userList: [user]}));
    dispatch(action('ADD_STAR', {starInfo}));
  };

export const fetchStar =
  (params: ActionParams = {}): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    try {
      const rows = await Cache.fetchPromise(dispatch, getState, api.fetchStar, {});
      dispatch(onSuperStarDatas(api.parseIncomingSuperStar(rows)));
      invokeSuccessCallback(params);
    } catch (error) {
      logFailure('fetchStar', error);
      invokeFailedCallback(params, error);
    }
  };

type TermStars = Awaited<ReturnType<typeof api.fetchTermStars>>;

export const fetchTermStars =
  (given: ActionParams = {}): Thunk<Promise<TermStars | undefined>> =>
  dispatch =>
    quietly('fetchTermStars', async () => {
      const params = {...given, pagingMode: pagingModeOf(given)};
      const stars = await api.fetchTermStars(params);
      dispatch(
        batchActions([
          action('ADD_USERS', {userList: stars.users}),
          action('ADD_STAR_IDS', {starIds: stars.starIds, pagingMode: params.pagingMode, page: params.page}),
          action('ADD_STARS_INFO', {starInfos: stars.starInfos}),
          action('ADD_STAR_TOTAL_CNT', stars.totalCnt),
        ]),
      );
      return stars;
    });

export const searchStarUsers =
  (
    params: ActionParams<ParamsOf<'wexaSearchUsersInStar'>>,
  ): Thunk<Promise<Awaited<ReturnType<typeof api.searchStarUsers>> | undefined>> =>
  dispatch =>
    quietly('searchStarUsers', async () => {
      const rows = await api.searchStarUsers(params);
      dispatch(action('ADD_USERS', {userList: rows.map(({userInfo, userDetail}) => ({userInfo, userDetail}))}));
      return rows;
    });

export const addNewSuperStar =
  (params: ActionParams<ParamsOf<'wexaAddStar'>>): Thunk<Promise<void>> =>
  dispatch =>
    quietly('addNewSuperStar', async () => {
      const {starInfos, ...star} = await api.addNewSuperStar(params);
      dispatch(changed(action('SET_STAR_ID', star), action('ADD_STARS_INFO', {starInfos})));
      invokeSuccessCallback(params);
    });
