import type {SchoolStar} from './discovery';
import type {RawSchoolInfo} from './groupShapes';
import type {EmptyResponse, RawUser, RawUserDetail, UserWithDetail} from './shapes';

/** A user who was chosen as the star of a term. Terms are numbered; a new one begins with each new star. */
export interface RawStar {
  objectId: string;
  starUserId: string;
  /** The number of the term, not a count. */
  termCnt: number;
  curStar: boolean;
  type: 'user';
  createdAt: string;
}

export interface StarUserRow {
  userInfo: RawUser;
  userDetailInfo: RawUserDetail;
  star: RawStar;
}

export interface StarSchoolRow {
  schoolInfo: RawSchoolInfo;
  star: SchoolStar;
}

/** Points that a user earned, spent or lost. */
export interface RawIntegralDetail {
  objectId: string;
  type: 'income' | 'payment' | 'deduction';
  desc: string;
  action: string;
  /** Negative for payments and deductions. */
  point: number;
  user: {objectId: string};
  platform?: string;
  createdAt: string;
  updatedAt: string;
}

interface RankingParams {
  statType?: string;
  period?: string;
  userType?: string;
  areaCode?: string;
}

/** Points, rankings and stars. A star is a user or school chosen for a term. */
export interface PointFunctions {
  /** Returns rows of users, or rows of schools if `type` is set. */
  wexaFetchTermStars: {
    params: {page?: number; type?: 'starSchool'};
    answer: {starList: (StarUserRow | StarSchoolRow)[]; totalCnt: number};
  };
  /** The current star school, then the current star user; or an empty list. */
  wexaGetSuperStar: {params: {}; answer: (StarUserRow | StarSchoolRow)[]};
  wexaAddStar: {
    params: {userId?: string; groupId?: string};
    /** `termtotalCnt`: how often that user was the star. */
    answer: {star: (RawStar & {termtotalCnt: number}) | SchoolStar};
  };
  wexaSearchUsersInStar: {params: {searchKey: string}; answer: {user: UserWithDetail; star?: RawStar}[]};
  wexaFetchUserIntegralDetails: {
    params: {
      userId: string;
      actionType?: 'income' | 'payment' | 'deduction';
      page?: number;
      count?: number;
      /** A lower bound, despite its name: only entries from after this time. */
      maxTime?: string | number | Date;
      /** An upper bound, despite its name: only entries from before this time. */
      minTime?: string | number | Date;
    };
    answer: {
      integralDetails: RawIntegralDetail[];
      cumulativePoint: number;
      availablePoint: number;
      totalCnt: number;
    };
  };
  wexaHandleIntegral: {
    params: {constraintId: string; constraintType: 'user'; action: string; payload: {platform?: string}};
    /** The user's new total, not what was earned. */
    answer: {point: number};
  };
  wexaManageIntegral: {params: {userId: string; point: number; desc: string}; answer: EmptyResponse};
  wexaFetchUserStatRankList: {
    params: RankingParams & {page?: number; limit?: number};
    answer: {totalCnt: number; rankList: {userId: string; rankValue: number; user: UserWithDetail}[]};
  };
  wexaFetchUserStatRankPosition: {params: RankingParams & {userId?: string}; answer: {rank: number; rankValue: number}};
}
