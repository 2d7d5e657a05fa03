import type {GroupSummary, TeacherIdentify} from '@/packages/common/contract/education';
import type {WalletInfo} from '@/packages/common/contract/wallet';
import type {FollowStatus} from './followStatus';
import type {IntegralDetail} from './records/IntegralDetail';
import type {Star, StarFields} from './records/Star';
import type {UserDetail, UserDetailFields} from './records/UserDetail';
import type {UserInfo, UserInfoFields} from './records/UserInfo';
import type {
  AchvDatas,
  CommentOrReviewRow,
  EducationRecord,
  InviteInfo,
  Invites,
  Medals,
  Permissions,
} from './records/UserState';

type PagingMode = 'pageLoad' | 'pullLoad';

/** A record replaces all stored fields, a plain object only the fields that it has. */
export type InfoUpdate = UserInfo | Partial<UserInfoFields>;
export type DetailUpdate = UserDetail | Partial<UserDetailFields>;

interface AccountPayloads {
  LOGIN_OUT: {verifyTokenResult?: string};
  LOGIN_SUCCEED: {userInfo: UserInfo; userDetail: UserDetail; isAutoLogin?: boolean};
  REGISTER_SUCCEED: {userInfo: UserInfo; registerType?: string};
  LOGIN_AFTER_REGISTER_SUCCEED: {activeUserId: string};
  ADD_USERS: {userList?: {userInfo?: UserInfo; userDetail?: UserDetail}[]};
  ADD_USER_INFOS: {userList: UserInfo[]};
  ADD_USER_DETAILS: {detailList: UserDetail[]};
  UPDATE_USERS: {userList: {userInfo?: InfoUpdate; userDetail?: DetailUpdate}[]};
  UPDATE_USER_BASIC_INFO: {userInfo: InfoUpdate};
  UPDATE_USER_DETAIL_INFO: {userDetail: DetailUpdate};
  ON_PERMISSION_LOADED: {userId: string; perms: {permissions: Permissions; editorRole?: string}};
  ON_UPDATE_INVITERECORD: {userId: string; pagingMode?: PagingMode; result: Invites};
  ON_UPDATE_INVITE_INFO: {userId: string; data: InviteInfo};
  ON_UPDATE_TEACHER_IDENTIFY_RECORD: {userId: string; identify?: TeacherIdentify};
}

interface SocialPayloads {
  ADD_STAR: {starInfo: Star | Partial<StarFields>};
  ADD_STARS_INFO: {starInfos: Star[]};
  SET_STAR_ID: {
    starIds: string[];
    userIds?: string[];
    starObj?: {termtotalCnt?: number; curStar?: boolean; termCnt?: number};
  };
  ADD_STAR_IDS: {starIds: string[]; pagingMode?: PagingMode; page?: number};
  ADD_STAR_TOTAL_CNT: number;
  ADD_USER_INTEGRAL_DETAILS: {
    userId: string;
    actionType?: string;
    pagingMode?: PagingMode;
    integralDetails: IntegralDetail[];
    cumulativePoint: number;
    availablePoint: number;
  };
  ADD_USER_ACHV_DATAS: {userId: string; achvDatas: AchvDatas};
  ADD_USER_MEDAL: {userId: string; data: Medals};
  UPDATE_USER_WALLET: {userId: string; wallet: Partial<WalletInfo>};
  ADD_USER_COMMENT: {userId: string; results: CommentOrReviewRow[]; isNewest?: boolean};
  ADD_USER_REVIEW: {userId: string; results: CommentOrReviewRow[]; isNewest?: boolean};
}

interface EducationPayloads {
  FETCH_USER_EDUCATION_LIST: {userId: string; data: EducationRecord[]};
  ADD_USER_EDUCATION: {userId: string; data: EducationRecord; groupInfo?: GroupSummary};
  DELETE_USER_EDUCATION: {userId: string; educationId: string};
  UPDATE_USER_EDUCATION: {userId: string; data: EducationRecord};
  SET_DEFAULT_EDUCATION_RECORD: {userId: string; educationId: string; data: Partial<UserDetailFields>};
}

interface FollowPayloads {
  ADD_USER_FOLLOWERS: {userId: string; followerIds: string[]};
  ADD_USER_FOLLOWEES: {userId: string; followeeIds: string[]};
  UPDATE_USER_FOLLOWERS: {
    userId: string;
    followerIds: string[];
    totalCnt: number;
    pagingMode?: PagingMode;
    page?: number;
  };
  UPDATE_USER_FOLLOWEES: {
    userId: string;
    followeeIds: string[];
    totalCnt: number;
    pagingMode?: PagingMode;
    page?: number;
  };
  REMOVE_USER_FOLLOWERS: {userId: string; followerIds: string[]};
  REMOVE_USER_FOLLOWEES: {userId: string; followeeIds: string[]};
  FETCH_ACTIVE_USER_FOLLOWSTATUS: {data?: {userId: string; status: FollowStatus}[]};
  FETCH_ACTIVE_USER_FOLLOW_LIST: {userId: string; data: {[letter: string]: string[]}};
  UPDATE_USER_FOLLOW_INFO_COUNT: {type: 'update' | 'clear'; count?: number};
}

declare module '@/packages/common/actions' {
  interface ActionPayloads extends AccountPayloads, SocialPayloads, EducationPayloads, FollowPayloads {}
}
