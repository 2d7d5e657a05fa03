import type {FoundSchool} from '@/packages/common/contract/schoolPages';
import type {Banner} from '@/packages/common/contract/shapes';
import {memoized} from '@/packages/common/memoized';
import {plain} from '@/packages/common/plain';
import type {RootState} from '@/packages/common/state';
import {rankListAt, statDataRankPath} from '@/packages/user/selectors/belongings';
import type {SchoolDomain} from '../../records/group/GroupState';
import {SchoolInfo, type SchoolInfoFields} from '../../records/group/SchoolInfo';
import type {StarSchoolFields} from '../../records/group/StarSchool';
import {groupSlice} from './slice';

const NO_SCHOOL = new SchoolInfo();
const NO_BANNERS: readonly Banner[] = [];
const NOTHING = {};

interface SchoolOfTerm {
  starInfo: Partial<StarSchoolFields>;
  schoolInfo: Partial<SchoolInfoFields>;
  starSchoolDetailInfo: Partial<FoundSchool['starSchoolDetailInfo']>;
}

const NO_STAR: SchoolOfTerm = {starInfo: NOTHING, schoolInfo: NOTHING, starSchoolDetailInfo: NOTHING};

export const schoolInfoById = (state: RootState, groupId?: string): SchoolInfo =>
  (groupId && groupSlice(state).schoolInfoById.get(groupId)) || NO_SCHOOL;

export const getSchoolDomainInfos = (state: RootState): readonly SchoolDomain[] =>
  plain(groupSlice(state).schoolDomainInfos);

/** Reads the banners from the store, without a request. */
export const fetchSchoolSquareBanner = (state: RootState): readonly Banner[] =>
  groupSlice(state).schoolSquare.get('banners') ?? NO_BANNERS;

const detailOf = (state: RootState, groupId?: string) =>
  (groupId && groupSlice(state).starSchool.starSchoolDetailInfo.get(groupId)) || NOTHING;

function schoolOfTerm(state: RootState, starId: string): SchoolOfTerm {
  const star = groupSlice(state).starSchool.starById.get(starId);
  return {
    starInfo: star ? plain(star) : NOTHING,
    schoolInfo: plain(schoolInfoById(state, star?.starGroupId)),
    starSchoolDetailInfo: detailOf(state, star?.starGroupId),
  };
}

export const getCurrentStarSchool = memoized(state => {
  const {currentStar} = groupSlice(state).starSchool;
  return currentStar ? schoolOfTerm(state, currentStar) : NO_STAR;
});

/** The schools that were chosen as star schools, one for each term. */
export const getStarSchoolList = memoized(state =>
  groupSlice(state)
    .starSchool.starIdList.toArray()
    .map(starId => schoolOfTerm(state, starId)),
);

/** The schools that the last search has found. */
export const getSearchList = memoized((state): Omit<SchoolOfTerm, 'starInfo'>[] =>
  groupSlice(state)
    .starSchool.schoolSearchList.toArray()
    .map(groupId => ({
      schoolInfo: plain(schoolInfoById(state, groupId)),
      starSchoolDetailInfo: detailOf(state, groupId),
    })),
);

interface GroupRanking {
  groupType?: string;
  statType?: string;
  period?: string;
  areaCode?: string;
}

/** The user slice stores the rankings of groups, too. */
export const getStatDataRankList = (state: RootState, {groupType, ...ranking}: GroupRanking = {}) =>
  rankListAt(state, statDataRankPath({userType: groupType, ...ranking}));
