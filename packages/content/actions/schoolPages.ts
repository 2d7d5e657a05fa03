import {type ActionPayloads, action, batchActions, type Thunk} from '@/packages/common/actions';
import {type ActionContext, asyncAction} from '@/packages/common/asyncAction';
import {invokeSuccessCallback, withCacheClear} from '@/packages/common/callbacks';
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
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached, params}: ActionContext<ParamsOf<'wexaFetchSchoolBasicInfos'>>) => {
    dispatch(onSchoolBasicInfos(parseIncomingSchoolInfo(await readCached(api.fetchSchoolBasicInfos, params), params)));
  },
);

export const onSchoolBasicInfos = (schoolInfo: Partial<SchoolInfoFields>) =>
  action('ADD_SCHOOL_INFOS', {schoolList: [schoolInfo]});

/** Fetches a school with its group and members. */
export const fetchSchoolFullInfos = asyncAction(
  'fetchSchoolFullInfos',
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached, params}: ActionContext<ParamsOf<'wexaFetchSchoolFullInfos'>>) => {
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
  {reportsBy: 'callbacks'},
  async ({dispatch, read, params}: ActionContext<ParamsOf<'wexaSearchSchoolGroup'>>) => {
    const answer = await read(api.searchSchoolGroup, params);
    const {data, schoolInfos: schoolList} = answer;
    dispatch(batchActions([action('ADD_SCHOOL_INFOS', {schoolList}), action('UPDATE_SEARCH_RESULT', {data})]));
    return answer;
  },
);

export const updateSchoolBasicInfo = asyncAction(
  'updateSchoolBasicInfo',
  {reportsBy: 'valueOrRejection'},
  async ({dispatch, params}: ActionContext<ParamsOf<'wexaUpdateSchoolBasicInfo'>>) => {
    const answer = await api.updateSchoolBasicInfo(params);
    const {articCnt, backgroundCover, classSiteCnt, coverImage, desc} = params;
    const {groupId, memberCnt, name, schoolCode, statData} = params;
    const shown = {articCnt, backgroundCover, classSiteCnt, coverImage, desc};
    const schoolInfo = parseIncomingSchoolInfo({...shown, groupId, memberCnt, name, schoolCode, statData});
    dispatch(withCacheClear(onSchoolBasicInfos(schoolInfo)));
    return answer;
  },
);

type Domains = ActionPayloads['ADD_SCHOOL_DOMAIN_INFOS']['schoolDomainInfos'];

/** Stores which school each hostname belongs to. */
export const onSchoolDomainInfos = (schoolDomainInfos: Domains = []) =>
  action('ADD_SCHOOL_DOMAIN_INFOS', {schoolDomainInfos});

type Teachers = Awaited<ReturnType<typeof api.fetchRecommendTeachers>>;

export const fetchRecommendTeachers = asyncAction(
  'fetchRecommendTeachers',
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached, params}: ActionContext<ParamsOf<'wexaFetchRecommendTeachers'>>) => {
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
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached}: ActionContext<{}>) => {
    const banners = await readCached(api.fetchSchoolSquareBanners, {useType: BannerType.SCHOOL_SQUARE});
    dispatch(onSchoolSquareBanners(banners));
    return banners;
  },
);

export const onSchoolSquareBanners = (banners: Banner[]) => action('ADD_SCHOOL_SQUARE_BANNER', {banners});

/** Fetches the banners of a school's own page. */
export const fetchGroupBanners = asyncAction(
  'fetchGroupBanners',
  {reportsBy: 'callbacks'},
  async ({dispatch, readCached, params}: ActionContext<{groupId: string}>) => {
    const asked = {useType: BannerType.SCHOOL_SUBSITE, groupId: params.groupId};
    const banners = await readCached(api.fetchSchoolSquareBanners, asked);
    dispatch(onGroupBanners(banners, params));
    return banners;
  },
);

export const onGroupBanners = (banners: Banner[], {groupId}: {groupId: string}) =>
  action('ADD_GROUP_BANNER', {banners, groupId});

type Ranking = ParamsOf<'wexaFetchGroupStatRankList'>;

/** Fetches a ranking of the most active schools or classes. It is stored with the rankings of users. */
export const fetchStatDataRankList = asyncAction(
  'fetchStatDataRankList',
  {reportsBy: 'ownCallbacks'},
  async ({dispatch, readCached, params}: ActionContext<Ranking>) => {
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

/** Resolves with the statistics of a group's activity this month. Stores nothing. */
export const fetchGroupLiveNessInfo = asyncAction(
  'fetchGroupLiveNessInfo',
  {reportsBy: 'callbacks'},
  ({readCached, params}: ActionContext<ParamsOf<'wexaFetchStatDataSummary'>>) =>
    readCached(api.fetchGroupLiveNessInfo, params),
);
