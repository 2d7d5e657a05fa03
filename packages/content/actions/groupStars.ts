import {action, batchActions} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed, invokeFailCallback, invokeSuccessCallback} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {StarSchoolRow} from '@/packages/common/contract/points';
import * as api from '../api/schoolPages';

/** Makes a member the star of his class. */
export const setSiteClassStar = asyncAction(
  'setSiteClassStar',
  {tells: 'ownCallbacks'},
  async ({dispatch, params}: Work<ParamsOf<'wexaSetClassGroupStar'>>): Promise<void> => {
    const star = await api.setSiteClassStar(params);
    dispatch(changed(action('SET_GROUP_SITE_STAR', {...star})));
    invokeSuccessCallback(params, star);
  },
);

export const cancelSiteClassStar = asyncAction(
  'cancelSiteClassStar',
  {tells: 'ownCallbacks'},
  async ({dispatch, params}: Work<ParamsOf<'wexaCancelSiteClassStar'>>): Promise<void> => {
    await api.cancelSiteClassStar(params);
    dispatch(changed(action('CANCEL_GROUP_SITE_STAR', {...params})));
    invokeSuccessCallback(params, params);
  },
);

/** Begins a term with this school as its star. */
export const addStarSchool = asyncAction(
  'addStarSchool',
  {tells: 'callbacks'},
  async ({dispatch, params}: Work<{groupId: string}>) => {
    const {star} = await api.addStarSchool(params);
    dispatch(changed(action('ADD_SCHOOL_NEW_STAR', {star, groupId: params.groupId})));
    return {star};
  },
);

export const fetchStarSchoolList = asyncAction(
  'fetchStarSchoolList',
  {tells: 'callbacks'},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaFetchTermStars'>>) => {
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

/** It stands first in a list, before the star among people. */
export const fetchCurrentStarSchool = asyncAction(
  'fetchCurrentStarSchool',
  {tells: 'ownCallbacks'},
  async ({dispatch, readCached, params}: Work<{}>): Promise<void> => {
    const [row] = (await readCached(api.fetchCurrentStarSchool, params)) ?? [];
    if (!row) return invokeFailCallback(params, {message: 'no content'});
    const current = api.parseStarSchool(row as StarSchoolRow);
    dispatch(onCurrentStarSchool(current));
    invokeSuccessCallback(params, current);
  },
);

export const onCurrentStarSchool = ({schoolInfo, star}: ReturnType<typeof api.parseStarSchool>) =>
  batchActions([action('ADD_SCHOOL_INFOS', {schoolList: [schoolInfo]}), action('FETCH_CURRENT_STAR', {star})]);

export const updateStarBaseInfo = asyncAction(
  'updateStarBaseInfo',
  {tells: 'valueOrRejection'},
  async ({dispatch, params}: Work<ParamsOf<'wexaUpdateSchoolStarDesc'>>): Promise<void> => {
    const {desc, starId} = params;
    await api.updateStarBasicInfo(params);
    dispatch(changed(action('UPDATE_STAR_BASIC_INFO', {desc, starId})));
  },
);
