import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {SchoolStar} from '@/packages/common/contract/discovery';
import type {StarSchoolRow} from '@/packages/common/contract/points';
import type {FoundSchool, GroupRankRow} from '@/packages/common/contract/schoolPages';
import type {Banner} from '@/packages/common/contract/shapes';
import {
  array,
  count,
  flag,
  number,
  object,
  optional,
  parse,
  parseRequired,
  rowsOf,
  text,
  textOrEmpty,
  union,
} from '@/packages/common/schemas';
import {Group} from '../model/records/group/Group';
import {parseIncomingSchoolInfo} from '../model/records/group/SchoolInfo';
import {StarSchool} from '../model/records/group/StarSchool';
import {statData} from './rawGroups';

export const setSiteClassStar = createCloudCall('wexaSetClassGroupStar', ({starByGroupId, starUserId}) => ({
  groupId: parseRequired(text, starByGroupId),
  userId: parseRequired(text, starUserId),
}));
export const cancelSiteClassStar = createCloudCall('wexaCancelSiteClassStar');

export const parseIncomingStarInfo = (star: SchoolStar) => StarSchool.fromCloudFuncResult(star);

export const parseStarSchool = ({schoolInfo, star}: StarSchoolRow) => ({
  schoolInfo: parseIncomingSchoolInfo({schoolInfo}, {}),
  star: parseIncomingStarInfo(star),
});

// `wexaAddStar` and `wexaFetchTermStars` also handle star users, so their types are cast
export const addStarSchool = createCloudCall('wexaAddStar', ({star}) => ({
  star: parseIncomingStarInfo(star as SchoolStar),
}));
export const fetchStarSchoolList = createCacheableCall('wexaFetchTermStars', answer => {
  const starList = rowsOf(answer.starList as StarSchoolRow[]).map(parseStarSchool);
  return {starList, length: starList.length, totalCnt: parse(count, answer.totalCnt)};
});
export const fetchCurrentStarSchool = createCacheableCall('wexaGetSuperStar');
export const updateStarBasicInfo = createCloudCall('wexaUpdateSchoolStarDesc');

export const fetchSchoolBasicInfos = createCacheableCall('wexaFetchSchoolBasicInfos');
export const fetchSchoolFullInfos = createCacheableCall('wexaFetchSchoolFullInfos');
export const updateSchoolBasicInfo = createCloudCall('wexaUpdateSchoolBasicInfo');

const terms = object<FoundSchool['starSchoolDetailInfo']>({
  isCurrentStar: flag,
  totalStarCnt: count,
  starHistory: array(number),
});

export const searchSchoolGroup = createCloudCall('wexaSearchSchoolGroup', answer => {
  const data = rowsOf(answer.data).map(({schoolInfo, starSchoolDetailInfo}) => ({
    schoolInfo: parseIncomingSchoolInfo({schoolInfo}, {}),
    starSchoolDetailInfo: parse(terms, starSchoolDetailInfo),
  }));
  return {data, schoolInfos: data.map(({schoolInfo}) => schoolInfo)};
});

type LeadingTo<T extends Banner['type']> = Extract<Banner, {type: T}>;

const shown = {cover: textOrEmpty, type: textOrEmpty};
const bannerKinds = {
  link: object<LeadingTo<'link'>>({
    ...shown,
    content: object<LeadingTo<'link'>['content']>({
      url: textOrEmpty,
      title: textOrEmpty,
      useWebLinking: optional(flag),
    }),
  }),
  feed: object<LeadingTo<'feed'>>({...shown, content: object<LeadingTo<'feed'>['content']>({feedId: textOrEmpty})}),
  group: object<LeadingTo<'group'>>({...shown, content: object<LeadingTo<'group'>['content']>({groupId: textOrEmpty})}),
};
const banners = array(union<Banner>(({type}) => bannerKinds[type as Banner['type']] ?? bannerKinds.link));

export const fetchSchoolSquareBanners = createCacheableCall('wexaFetchRecommendBanners', answer =>
  parseRequired(banners, answer),
);

export const fetchRecommendTeachers = createCacheableCall('wexaFetchRecommendTeachers', ({data, total}) => ({
  data: rowsOf(data).map(({teacher, intro, userId}) => ({
    teacher,
    intro: parse(textOrEmpty, intro),
    userId: parse(textOrEmpty, userId),
  })),
  total: parse(count, total),
}));

export const fetchStatDataRankList = createCacheableCall('wexaFetchGroupStatRankList');

const rank = object<Omit<GroupRankRow, 'group'>>({groupId: textOrEmpty, rankValue: count});

/** Splits each row into its group and the rest. */
export function parseIncomingGroupStatDataRankList(answer: Partial<AnswerOf<'wexaFetchGroupStatRankList'>>) {
  const rows = rowsOf(answer.rankList);
  return {
    rankList: rows.map(row => parse(rank, row)),
    groupInfos: rows.map(({group}) => Group.parseGroupPureObject(group)),
    totalCnt: parse(count, answer.totalCnt),
  };
}

export const fetchGroupLiveNessInfo = createCacheableCall('wexaFetchStatDataSummary', answer =>
  parseRequired(statData, answer),
);
