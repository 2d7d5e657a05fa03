import type {Paging} from './feedShapes';
import type {GroupSubType, RawGroup, RawSchoolInfo, StatData} from './groupShapes';
import type {GroupFunctions} from './groups';
import type {Unread, UserWithDetail} from './shapes';

export interface RecommendedTeacher {
  teacher: UserWithDetail;
  intro: string;
  userId: string;
}

export interface FoundSchool {
  schoolInfo: RawSchoolInfo;
  /** The terms in which it was the star. */
  starSchoolDetailInfo: {isCurrentStar: boolean; totalStarCnt: number; starHistory: number[]};
}

export interface GroupRankRow {
  groupId: string;
  rankValue: number;
  group: RawGroup;
}

/** Schools as their pages show them, the star of a class, and how lively groups are. */
export interface SchoolPageFunctions {
  wexaSetClassGroupStar: {
    params: {groupId: string; userId: string};
    answer: {starByGroupId: string; starUserId: string};
  };
  wexaCancelSiteClassStar: {params: {groupId: string}; answer: Unread};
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
      // The backend counts by itself, and codes are given.
      schoolCode?: string;
      articCnt?: number;
      memberCnt?: number;
      classSiteCnt?: number;
      statData?: object;
    };
    answer: Unread;
  };
  wexaUpdateSchoolStarDesc: {params: {starId: string; desc: string}; answer: Unread};
  wexaFetchRecommendTeachers: {params: Paging & {groupId: string}; answer: {data: RecommendedTeacher[]; total: number}};
  wexaFetchGroupStatRankList: {
    params: Paging & {
      groupType: GroupSubType;
      statType?: string;
      period?: string;
      /** Of an area; for classes it is the school's code. */
      areaCode?: string;
    };
    answer: {rankList: GroupRankRow[]; totalCnt: number};
  };
  wexaFetchStatDataSummary: {params: {groupId: string}; answer: StatData};
}
