import {type ActionPayloads, action, batchActions, type Thunk} from '@/packages/common/actions';
import {asyncAction, type Work} from '@/packages/common/asyncAction';
import {changed, invokeSuccessCallback} from '@/packages/common/callbacks';
import type {ParamsOf} from '@/packages/common/contract';
import type {Banner} from '@/packages/common/contract/shapes';
import type {ActionParams} from '@/packages/common/params';
import {statDataRankPath} from '@/packages/user/selectors/belongings';
import {parseIncomingGroupDetail} from '../api/groupMaking';
import {distinctUsers} from '../api/parts';
import * as api from '../api/schoolPages';
import {parseIncomingSchoolInfo, type SchoolInfoFields} from '../model/records/group/SchoolInfo';
import {BannerType} from '../model/utils/bannerType';
import {getPagingMode} from '../model/utils/contentUtils';
import {onGroupDetailDatas} from './groupMaking';
import {addUsers} from './support';

export const fetchSchoolBasicInfos = asyncAction(
  'fetchSchoolBasicInfos',
  {tells: 'callbacks'},
  async ({dispatch, readCached, params}: Work<ParamsOf<'wexaFetchSchoolBasicInfos'>>) => {
    dispatch(onSchoolBasicInfos(parseIncomingSchoolInfo(await readCached(api.fetchSchoolBasicInfos, params), params)));
  },
);

export const onSchoolBasicInfos = (schoolInfo: Partial<SchoolInfoFields>) =>
  action('ADD_SCHOOL_INFOS', {schoolList: [schoolInfo]});

/** The school with its group and the people there. */
export const fetchSchoolFullInfos = asyncAction(
  'fetchSchoolFullInfos',
  {tells: 'callbacks'},
  async ({dispatch, readCached, params}: Work<ParamsOf<'wexaFetchSchoolFullInfos'>>) => {
    const answer = await readCached(api.fetchSchoolFullInfos, params);
    const schoolInfo = parseIncomingSchoolInfo(answer, params);
    dispatch(onSchoolFullInfos({group: parseIncomingGroupDetail(answer.group), schoolInfo}, params));
  },
);

interface FullInfos {
  group: ReturnType<typeof parseIncomingGroupDetail>;
  schoolInfo: Partial<SchoolInfoFields>;
}

export const onSchoolFullInfos =
  ({group, schoolInfo}: FullInfos, params: ActionParams<{groupId: string}>): Thunk<void> =>
  dispatch => {
    dispatch(onGroupDetailDatas(group, params));
    dispatch(onSchoolBasicInfos(schoolInfo));
  };

export const searchSchoolGroup = asyncAction(
  'searchSchoolGroup',
  {tells: 'callbacks'},
  async ({dispatch, read, params}: Work<ParamsOf<'wexaSearchSchoolGroup'>>) => {
    const answer = await read(api.searchSchoolGroup, params);
    const {data, schoolInfos: schoolList} = answer;
    dispatch(batchActions([action('ADD_SCHOOL_INFOS', {schoolList}), action('UPDATE_SEARCH_RESULT', {data})]));
    return answer;
  },
);

export const updateSchoolBasicInfo = asyncAction(
  'updateSchoolBasicInfo',
  {tells: 'valueOrRejection'},
  async ({dispatch, params}: Work<ParamsOf<'wexaUpdateSchoolBasicInfo'>>) => {
    const answer = await api.updateSchoolBasicInfo(params);
    const {articCnt, backgroundCover, classSiteCnt, coverImage, desc} = params;
    const {groupId, memberCnt, name, schoolCode, statData} = params;
    const shown = {articCnt, backgroundCover, classSiteCnt, coverImage, desc};
    const schoolInfo = parseIncomingSchoolInfo({...shown, groupId, memberCnt, name, schoolCode, statData});
    dispatch(changed(onSchoolBasicInfos(schoolInfo)));
    return answer;
  },
);

type Domains = ActionPayloads['ADD_SCHOOL_DOMAIN_INFOS']['schoolDomainInfos'];

export const onSchoolDomainInfos = (schoolDomainInfos: Domains = []) =>
  action('ADD_SCHOOL_DOMAIN_INFOS', {schoolDomainInfos});

type Teachers = Awaited<ReturnType<typeof api.fetchRecommendTeachers>>;

export const fetchRecommendTeachers = asyncAction(
  'fetchRecommendTeachers',
  {tells: 'callbacks'},
  async ({dispatch, readCached, params}: Work<ParamsOf<'wexaFetchRecommendTeachers'>>) => {
    const answer = await readCached(api.fetchRecommendTeachers, params);
    dispatch(onGroupRecommendTeachers(answer, params));
    return {...answer, length: answer.data.length, totalCnt: answer.total};
  },
);

export const onGroupRecommendTeachers = ({data, total}: Teachers, params: ActionParams<{groupId: string}>) =>
  batchActions([
    ...addUsers(distinctUsers(data.map(({teacher}) => teacher))),
    action('FETCH_GROUP_RECOMMEND_TEACHERS', {
      groupId: params.groupId,
      teacherInfos: data.map(({intro, userId}) => ({intro, userId})),
      totalCnt: total,
      pagingMode: getPagingMode(params),
    }),
  ]);

export const fetchSchoolSquareBanners = asyncAction(
  'fetchSchoolSquareBanners',
  {tells: 'callbacks'},
  async ({dispatch, readCached}: Work<{}>) => {
    const banners = await readCached(api.fetchSchoolSquareBanners, {useType: BannerType.SCHOOL_SQUARE});
    dispatch(onSchoolSquareBanners(banners));
    return banners;
  },
);

export const onSchoolSquareBanners = (banners: Banner[]) => action('ADD_SCHOOL_SQUARE_BANNER', {banners});

/** Those of a school's own page. */
export const fetchGroupBanners = asyncAction(
  'fetchGroupBanners',
  {tells: 'callbacks'},
  async ({dispatch, readCached, params}: Work<{groupId: string}>) => {
    const asked = {useType: BannerType.SCHOOL_SUBSITE, groupId: params.groupId};
    const banners = await readCached(api.fetchSchoolSquareBanners, asked);
    dispatch(onGroupBanners(banners, params));
    return banners;
  },
);

export const onGroupBanners = (banners: Banner[], {groupId}: {groupId: string}) =>
  action('ADD_GROUP_BANNER', {banners, groupId});

type Ranking = ParamsOf<'wexaFetchGroupStatRankList'>;

/** Schools or classes by how lively they are; kept beside the rankings of people. */
export const fetchStatDataRankList = asyncAction(
  'fetchStatDataRankList',
  {tells: 'ownCallbacks'},
  async ({dispatch, readCached, params}: Work<Ranking>) => {
    const answer = await readCached(api.fetchStatDataRankList, params);
    const parsed = api.parseIncomingGroupStatDataRankList(answer);
    dispatch(onGroupStatDataRankList(parsed, params));
    invokeSuccessCallback(params);
    return {length: parsed.rankList.length, totalCnt: parsed.totalCnt};
  },
);

export const onGroupStatDataRankList = (
  {rankList, groupInfos, totalCnt}: ReturnType<typeof api.parseIncomingGroupStatDataRankList>,
  {groupType: userType, pagingMode, ...ranking}: ActionParams<Ranking>,
) =>
  batchActions([
    action('ADD_GROUP_INFOS', {groupInfos}),
    action('ADD_STAT_DATA_RANK_LIST', {
      path: statDataRankPath({userType, ...ranking}),
      rankList,
      pagingMode,
      totalCnt,
    }),
  ]);

export const fetchGroupLiveNessInfo = asyncAction(
  'fetchGroupLiveNessInfo',
  {tells: 'callbacks'},
  ({readCached, params}: Work<ParamsOf<'wexaFetchStatDataSummary'>>) => readCached(api.fetchGroupLiveNessInfo, params),
);
