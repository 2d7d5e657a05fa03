import {action, batchActions, type Thunk} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import {getPagingMode} from '@/packages/common/paging';
import * as api from '../api/points';

export const {parseIncomingSuperStar} = api;

/** Stores the user who is the star of the current term. */
export const onSuperStarDatas =
  ({user, starInfo}: ReturnType<typeof api.parseIncomingSuperStar>): Thunk<void> =>
  dispatch => {
    if (!user || !starInfo) return;
    dispatch(action('ADD_USERS', {userList: [user]}));
    dispatch(action('ADD_STAR', {starInfo}));
  };

export const fetchStar = asyncAction(
  'fetchStar',
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached}: ActionContext<{}>) => {
    dispatch(onSuperStarDatas(api.parseIncomingSuperStar(await readCached(api.fetchStar, {}))));
  },
);

export const fetchTermStars = asyncAction(
  'fetchTermStars',
  {reportsBy: 'valueOrNothing'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchTermStars'>>) => {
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
  {reportsBy: 'valueOrNothing'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaSearchUsersInStar'>>) => {
    const rows = await read(api.searchStarUsers, params);
    dispatch(action('ADD_USERS', {userList: rows.map(({userInfo, userDetail}) => ({userInfo, userDetail}))}));
    return rows;
  },
);

/** Starts a new term, with this user or school as its star. */
export const addNewSuperStar = asyncAction(
  'addNewSuperStar',
  // there is no result, so success is only known from `onSuccess`
  {reportsBy: {onSuccess: true}},
  async ({dispatch, params}: ActionContext<ParamsOf<'wexaAddStar'>>) => {
    const {starInfos, ...star} = await api.addNewSuperStar(params);
    dispatch(withCacheClear(action('SET_STAR_ID', star), action('ADD_STARS_INFO', {starInfos})));
  },
);
