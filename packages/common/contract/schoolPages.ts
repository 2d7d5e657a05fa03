import type {Paging} from './feedShapes';
import type {GroupSubType, RawGroup, RawSchoolInfo, StatData} from './groupShapes';
import type {GroupFunctions} from './groups';
import type {EmptyResponse, UserWithDetail} from './shapes';

export interface RecommendedTeacher {
  teacher: UserWithDetail;
  intro: string;
  userId: string;
}

export interface FoundSchool {
  schoolInfo: RawSchoolInfo;
  /** `starHistory`: the numbers of the terms in which the school was the star (see `SchoolStar`). */
  starSchoolDetailInfo: {isCurrentStar: boolean; totalStarCnt: number; starHistory: number[]};
}

export interface GroupRankRow {
  groupId: string;
  rankValue: number;
  group: RawGroup;
}

/** School pages, the star of a class, and rankings of groups by activity. */
export interface SchoolPageFunctions {
  wexaSetClassGroupStar: {
    params: {groupId: string; userId: string};
    answer: {starByGroupId: string; starUserId: string};
  };
  wexaCancelSiteClassStar: {params: {groupId: string}; answer: EmptyResponse};
  wexaFetchSchoolBasicInfos: {params: {groupId: string}; answer: {schoolInfo: RawSchoolInfo}};
  wexaFetchSchoolFullInfos: {
    params: {groupId: string};
    answer: {schoolInfo: RawSchoolInfo; group: GroupFunctions['wexaGetGroupInfo_2']['answer']};
  };
  wexaSearchSchoolGroup: {params: {searchKey: string}; answer: {data: FoundSchool[]}};
  wexaUpdateSchoolBasicInfo: {
    params: {
      groupId: string;
      name?: string;
      desc?: string;
      coverImage?: string;
      backgroundCover?: string;
      // Ignored: the backend counts by itself, and a school's code is fixed.
      schoolCode?: string;
      articCnt?: number;
      memberCnt?: number;
      classSiteCnt?: number;
      statData?: object;
    };
    answer: EmptyResponse;
  };
  wexaUpdateSchoolStarDesc: {params: {starId: string; desc: string}; answer: EmptyResponse};
  wexaFetchRecommendTeachers: {params: Paging & {groupId: string}; answer: {data: RecommendedTeacher[]; total: number}};
  wexaFetchGroupStatRankList: {
    params: Paging & {
      groupType: GroupSubType;
      statType?: string;
      period?: string;
      /** The code of an area or, for classes, of their school. */
      areaCode?: string;
    };
    answer: {rankList: GroupRankRow[]; totalCnt: number};
  };
  wexaFetchStatDataSummary: {params: {groupId: string}; answer: StatData};
}
