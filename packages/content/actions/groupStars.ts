import {action, batchActions} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {invokeFailCallback, invokeSuccessCallback, withCacheClear} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {StarSchoolRow} from '@/packages/common/contract/points';
import * as api from '../api/schoolPages';

/** Makes a member the star of a class. */
export const setSiteClassStar = asyncAction(
  'setSiteClassStar',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, params}: ActionContext<ParamsOf<'wexaSetClassGroupStar'>>): Promise<void> => {
    const star = await api.setSiteClassStar(params);
    dispatch(withCacheClear(action('SET_GROUP_SITE_STAR', {...star})));
    invokeSuccessCallback(params, star);
  },
);

export const cancelSiteClassStar = asyncAction(
  'cancelSiteClassStar',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, params}: ActionContext<ParamsOf<'wexaCancelSiteClassStar'>>): Promise<void> => {
    await api.cancelSiteClassStar(params);
    dispatch(withCacheClear(action('CANCEL_GROUP_SITE_STAR', {...params})));
    invokeSuccessCallback(params, params);
  },
);

/** Makes a school the star school of a new term. */
export const addStarSchool = asyncAction(
  'addStarSchool',
  {reportsBy: 'callbacks'},
  async ({dispatch, params}: ActionContext<{groupId: string}>) => {
    const {star} = await api.addStarSchool(params);
    dispatch(withCacheClear(action('ADD_SCHOOL_NEW_STAR', {star, groupId: params.groupId})));
    return {star};
  },
);

export const fetchStarSchoolList = asyncAction(
  'fetchStarSchoolList',
  {reportsBy: 'callbacks'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaFetchTermStars'>>) => {
    const answer = await read(api.fetchStarSchoolList, {...params, type: 'starSchool'});
    dispatch(
      batchActions([
        action('ADD_STAR_LIST', {starList: answer.starList.map(({star}) => star), pagingMode: params.pagingMode}),
        action('ADD_SCHOOL_INFOS', {schoolList: answer.starList.map(({schoolInfo}) => schoolInfo)}),
      ]),
    );
    return answer;
  },
);

/** The response lists the star school first and the star user second. */
export const fetchCurrentStarSchool = asyncAction(
  'fetchCurrentStarSchool',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, readCached, params}: ActionContext<{}>): Promise<void> => {
    const [row] = (await readCached(api.fetchCurrentStarSchool, params)) ?? [];
    if (!row) return invokeFailCallback(params, {message: 'no content'});
    const current = api.parseStarSchool(row as StarSchoolRow);
    dispatch(onCurrentStarSchool(current));
    invokeSuccessCallback(params, current);
  },
);

export const onCurrentStarSchool = ({schoolInfo, star}: ReturnType<typeof api.parseStarSchool>) =>
  batchActions([action('ADD_SCHOOL_INFOS', {schoolList: [schoolInfo]}), action('FETCH_CURRENT_STAR', {star})]);

/** Saves the description of one term of a star school. */
export const updateStarBaseInfo = asyncAction(
  'updateStarBaseInfo',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, params}: ActionContext<ParamsOf<'wexaUpdateSchoolStarDesc'>>): Promise<void> => {
    const {desc, starId} = params;
    await api.updateStarBasicInfo(params);
    dispatch(withCacheClear(action('UPDATE_STAR_BASIC_INFO', {desc, starId})));
  },
);
