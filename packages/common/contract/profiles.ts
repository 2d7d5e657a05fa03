import type {GroupSummary} from './education';
import type {SearchRequest} from './feedLists';
import type {EditorRole, EmptyResponse, RawUser, RawUserDetail, UserType, UserWithDetail} from './shapes';

interface ProfileCounts {
  articleCount: number;
  wordCount: number;
  likeDegree: number;
  followeeCount: number;
  followerCount: number;
}

export interface Medal {
  name: string;
  imgUrl: string;
  desc: string;
  require: string;
  applyCondition: string;
  canApply: boolean;
}

/** A column that a teacher sells in the external shop. */
export interface CompetitiveColumn {
  columnId: string;
  cover: string;
  title: string;
  isFree: boolean;
  /** In cents. */
  price: number;
  priceUnit: string;
  articleCnt: number;
  followerCnt: number;
}

/**
 * Requests the entries from before `maxTime`, newest first. A page with fewer than `pageSize` entries is the last one.
 */
interface WrittenBefore {
  userId: string;
  pageSize: number;
  maxTime: string | number | Date;
}

export interface UserComment {
  commentId: string;
  commentCreator: string;
  commentCreatorAvatar?: string;
  parentType: 'feed' | 'group';
  parentCreator: string;
  parentCreatorName: string;
  feedId?: string;
  feedTitle?: string;
  groupId?: string;
  groupSubType?: string;
  groupTitle?: string;
  abstract: string;
  createdAt: string;
}

export interface UserReview {
  reviewId: string;
  reviewCreator: string;
  reviewCreatorAvatar?: string;
  feedId: string;
  feedTitle: string;
  parentCreator: string;
  parentCreatorName: string;
  score: number;
  abstract: string;
  createdAt: string;
}

/** A search inside a group also returns the user's role there. */
export type FoundUser = UserWithDetail & {id: string; isAdmin?: boolean; isOwner?: boolean};

/** Profiles, searches and editor roles. */
export interface ProfileFunctions {
  wexaUpdateUserBasicInfo: {
    params: {id: string; avatar?: string; nickname?: string; gender?: number; type?: UserType};
    answer: {user: RawUser; point?: number};
  };
  /** Callers often send only the ids; this must succeed without changing anything. */
  wexaUpdateUserDetailInfo: {
    params: {
      /** The id of the `RawUserDetail`. */
      id: string;
      userId: string;
      school?: string;
      schoolCode?: string;
      campus?: string;
      grade?: string;
      classNo?: string;
      personalSign?: string;
      backgroundImg?: string;
      teacherInfoFilled?: boolean;
      lastReadTime?: string;
    };
    answer: {detail: RawUserDetail; point?: number};
  };
  wexaFetchUserProfileCounts: {params: {userId: string; detailId?: string}; answer: ProfileCounts};
  wexaFetchUserPopoverAvatarInfo: {params: {userId: string}; answer: ProfileCounts};
  wexaFetchUserAchvDatas: {
    params: {userId: string};
    answer: {
      feedCount: number;
      reviewCount: number;
      wordCount: number;
      integralValue: number;
      /** -1 if the user is too far down to be ranked. */
      integralRank: number;
      hasSchool: boolean;
      groups: GroupSummary[];
    };
  };
  wexaFetchUserMedal: {params: {userId: string}; answer: {data: Medal[]}};
  wexaFindUserVovodPayInfo: {params: {userId: string}; answer: object[]};
  wexaFetchUserCompetitiveColumn: {params: {userId: string}; answer: {data: CompetitiveColumn[]}};
  wexaSearchUsers: {
    params: SearchRequest & {groupId?: string};
    answer: FoundUser[] | {userList: FoundUser[]; totalCnt: number};
  };
  wexaSearchPlatformUsers: {params: {searchKey: string}; answer: UserWithDetail[]};
  wexaSearchGroupTeachers: {params: {groupId: string; searchKey: string}; answer: UserWithDetail[]};
  wexaFetchCommentByUser: {params: WrittenBefore; answer: UserComment[]};
  wexaFetchReviewByUser: {params: WrittenBefore; answer: UserReview[]};
  wexaGetAuthorizedRoleList: {params: {userId: string}; answer: EditorRole[]};
  wexaGrantEditorRoleToUsers: {params: {userIds: string[]; roleName: EditorRole}; answer: EmptyResponse};
}
