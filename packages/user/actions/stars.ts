import {action, batchActions, type Thunk} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {getPagingMode} from '@/packages/common/paging';
import * as api from '../api/points';

export const {parseIncomingSuperStar} = api;

/** Stores the star and who he is; nothing when there is no star. */
export const onSuperStarDatas =
  ({user, starInfo}: ReturnType<typeof api.parseIncomingSuperStar>): Thunk<void> =>
  dispatch => {
    if (!user || !starInfo) return;
    dispatch(action('ADD_USERS', {userList: [user]}));
    dispatch(action('ADD_STAR', {starInfo}));
  };

export const fetchStar = asyncAction('fetchStar', {tells: 'callbacks'}, async ({dispatch, readCached}: Work<{}>) => {
  dispatch(onSuperStarDatas(api.parseIncomingSuperStar(await readCached(api.fetchStar, {}))));
});

export const fetchTermStars = asyncAction(
  'fetchTermStars',
  {tells: 'valueOrNothing'},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaFetchTermStars'>>) => {
    const pagingMode = getPagingMode(params);
    const stars = await read(api.fetchTermStars, {...params, pagingMode});
    dispatch(
      batchActions([
        action('ADD_USERS', {userList: stars.users}),
        action('ADD_STAR_IDS', {starIds: stars.starIds, pagingMode, page: params.page}),
        action('ADD_STARS_INFO', {starInfos: stars.starInfos}),
        action('ADD_STAR_TOTAL_CNT', stars.totalCnt),
      ]),
    );
    return stars;
  },
);

export const searchStarUsers = asyncAction(
  'searchStarUsers',
  {tells: 'valueOrNothing'},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaSearchUsersInStar'>>) => {
    const rows = await read(api.searchStarUsers, params);
    dispatch(action('ADD_USERS', {userList: rows.map(({userInfo, userDetail}) => ({userInfo, userDetail}))}));
    return rows;
  },
);

export const addNewSuperStar = asyncAction(
  'addNewSuperStar',
  // without a value, `onSuccess` alone tells that it went well
  {tells: {onSuccess: true}},
  async ({dispatch, params}: Work<ParamsOf<'wexaAddStar'>>) => {
    const {starInfos, ...star} = await api.addNewSuperStar(params);
    dispatch(changed(action('SET_STAR_ID', star), action('ADD_STARS_INFO', {starInfos})));
  },
);
