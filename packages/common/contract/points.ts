import type {SchoolStar} from './discovery';
import type {RawSchoolInfo} from './groupShapes';
import type {RawUser, RawUserDetail, Unread, UserWithDetail} from './shapes';

export interface RawStar {
  objectId: string;
  starUserId: string;
  /** The number of the term. */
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

export interface RawIntegralDetail {
  objectId: string;
  type: 'income' | 'payment' | 'deduction';
  desc: string;
  action: string;
  /** Signed. */
  point: number;
  user: {objectId: string};
  platform?: string;
  createdAt: string;
  updatedAt: string;
}

interface Ranking {
  statType?: string;
  period?: string;
  userType?: string;
  areaCode?: string;
}

/** Stars of the term, points and rankings. */
export interface PointFunctions {
  /** Rows of users; with `type` rows of schools. */
  wexaFetchTermStars: {
    params: {page?: number; type?: 'starSchool'};
    answer: {starList: (StarUserRow | StarSchoolRow)[]; totalCnt: number};
  };
  /** Nothing, or the current star school's row and then the current star user's. */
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
      /** Only newer ones. */
      maxTime?: string | number | Date;
      /** Only older ones. */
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
    /** The new available total. */
    answer: {point: number};
  };
  wexaManageIntegral: {params: {userId: string; point: number; desc: string}; answer: Unread};
  wexaFetchUserStatRankList: {
    params: Ranking & {page?: number; limit?: number};
    answer: {totalCnt: number; rankList: {userId: string; rankValue: number; user: UserWithDetail}[]};
  };
  wexaFetchUserStatRankPosition: {params: Ranking & {userId?: string}; answer: {rank: number; rankValue: number}};
}
