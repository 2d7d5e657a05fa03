import {calling, reading} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {SchoolStar} from '@/packages/common/contract/discovery';
import type {StarSchoolRow} from '@/packages/common/contract/points';
import type {FoundSchool, GroupRankRow} from '@/packages/common/contract/schoolPages';
import type {Banner} from '@/packages/common/contract/shapes';
import {
  array,
  choice,
  count,
  flag,
  maybe,
  need,
  number,
  object,
  rowsOf,
  take,
  text,
  words,
} from '@/packages/common/kinds';
import {Group} from '../model/records/group/Group';
import {parseIncomingSchoolInfo} from '../model/records/group/SchoolInfo';
import {StarSchool} from '../model/records/group/StarSchool';
import {statData} from './rawGroups';

export const setSiteClassStar = calling('wexaSetClassGroupStar', ({starByGroupId, starUserId}) => ({
  groupId: need(text, starByGroupId),
  userId: need(text, starUserId),
}));
export const cancelSiteClassStar = calling('wexaCancelSiteClassStar');

export const parseIncomingStarInfo = (star: SchoolStar) => StarSchool.fromCloudFuncResult(star);

export const parseStarSchool = ({schoolInfo, star}: StarSchoolRow) => ({
  schoolInfo: parseIncomingSchoolInfo({schoolInfo}, {}),
  star: parseIncomingStarInfo(star),
});

// the same functions serve the stars among people
export const addStarSchool = calling('wexaAddStar', ({star}) => ({star: parseIncomingStarInfo(star as SchoolStar)}));
export const fetchStarSchoolList = reading('wexaFetchTermStars', answer => {
  const starList = rowsOf(answer.starList as StarSchoolRow[]).map(parseStarSchool);
  return {starList, length: starList.length, totalCnt: take(count, answer.totalCnt)};
});
export const fetchCurrentStarSchool = reading('wexaGetSuperStar');
export const updateStarBasicInfo = calling('wexaUpdateSchoolStarDesc');

export const fetchSchoolBasicInfos = reading('wexaFetchSchoolBasicInfos');
export const fetchSchoolFullInfos = reading('wexaFetchSchoolFullInfos');
export const updateSchoolBasicInfo = calling('wexaUpdateSchoolBasicInfo');

const terms = object<FoundSchool['starSchoolDetailInfo']>({
  isCurrentStar: flag,
  totalStarCnt: count,
  starHistory: array(number),
});

export const searchSchoolGroup = calling('wexaSearchSchoolGroup', answer => {
  const data = rowsOf(answer.data).map(({schoolInfo, starSchoolDetailInfo}) => ({
    schoolInfo: parseIncomingSchoolInfo({schoolInfo}, {}),
    starSchoolDetailInfo: take(terms, starSchoolDetailInfo),
  }));
  return {data, schoolInfos: data.map(({schoolInfo}) => schoolInfo)};
});

type LeadingTo<T extends Banner['type']> = Extract<Banner, {type: T}>;

const shown = {cover: words, type: words};
const bannerKinds = {
  link: object<LeadingTo<'link'>>({
    ...shown,
    content: object<LeadingTo<'link'>['content']>({url: words, title: words, useWebLinking: maybe(flag)}),
  }),
  feed: object<LeadingTo<'feed'>>({...shown, content: object<LeadingTo<'feed'>['content']>({feedId: words})}),
  group: object<LeadingTo<'group'>>({...shown, content: object<LeadingTo<'group'>['content']>({groupId: words})}),
};
const banners = array(choice<Banner>(({type}) => bannerKinds[type as Banner['type']] ?? bannerKinds.link));

export const fetchSchoolSquareBanners = reading('wexaFetchRecommendBanners', answer => need(banners, answer));

export const fetchRecommendTeachers = reading('wexaFetchRecommendTeachers', ({data, total}) => ({
  data: rowsOf(data).map(({teacher, intro, userId}) => ({
    teacher,
    intro: take(words, intro),
    userId: take(words, userId),
  })),
  total: take(count, total),
}));

export const fetchStatDataRankList = reading('wexaFetchGroupStatRankList');

const rank = object<Omit<GroupRankRow, 'group'>>({groupId: words, rankValue: count});

/** Splits each row into its group and the rest. */
export function parseIncomingGroupStatDataRankList(answer: Partial<AnswerOf<'wexaFetchGroupStatRankList'>>) {
  const rows = rowsOf(answer.rankList);
  return {
    rankList: rows.map(row => take(rank, row)),
    groupInfos: rows.map(({group}) => Group.parseGroupPureObject(group)),
    totalCnt: take(count, answer.totalCnt),
  };
}

export const fetchGroupLiveNessInfo = reading('wexaFetchStatDataSummary', answer => need(statData, answer));
