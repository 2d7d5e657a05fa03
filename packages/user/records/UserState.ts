import {Map, OrderedMap, Record} from 'immutable';
import type {AnswerOf} from '@/packages/common/contract';
import type {Education, TeacherIdentify} from '@/packages/common/contract/education';
import type {InviteRecord} from '@/packages/common/contract/invites';
import type {Medal, UserComment, UserReview} from '@/packages/common/contract/profiles';
import type {WalletInfo} from '@/packages/common/contract/wallet';
import type {FollowStatus} from '../followStatus';
import type {IntegralDetail} from './IntegralDetail';
import type {Star} from './Star';
import type {UserProfile} from './UserProfile';

/** Tells for each permission whether the user has it. */
export type Permissions = {readonly [name: string]: boolean | undefined};

export interface StarDatas {
  starIds?: string[];
  starInfoById?: Map<string, Star>;
  /** The id of the `Star` of the current term. */
  starSuperId?: string;
  totalCnt?: number;
}

export interface ListWithTotal<T = any> {
  totalCnt?: number;
  datas?: T[];
}

/** One school in a user's education history. */
export interface EducationRecord extends Partial<Omit<Education, 'period' | 'beginTime' | 'endTime'>> {
  objectId: string;
  period?: string;
  beginTime?: [string | number, string | number];
  endTime?: [string | number, string | number];
}

export type AchvDatas = Partial<AnswerOf<'wexaFetchUserAchvDatas'>>;
/** A row in the list of comments or reviews on their author's profile. */
export type CommentOrReviewRow = Partial<UserComment> | Partial<UserReview>;

export type Medals = Partial<Medal>[];
export type Invites = ListWithTotal<Partial<InviteRecord>>;
export type InviteInfo = Partial<AnswerOf<'wexaFetchUserInviteInfos'>>;

/** The maps are keyed by user id unless a field says otherwise. */
const UserStateProps = {
  isAutoLogin: false,
  activeUser: undefined as string | undefined,
  activeUserWallet: {} as Partial<WalletInfo>,
  registeredUser: undefined as string | undefined,
  /** Changes at every sign-out. */
  loginSessionKey: undefined as string | undefined,
  verifyTokenResult: undefined as string | undefined,
  profiles: OrderedMap<string, UserProfile>(),
  token: undefined as string | undefined,
  permission: Map<string, Permissions>(),
  editorRole: Map<string, string | undefined>(),
  starDatas: {} as StarDatas,
  achvDatas: Map<string, AchvDatas>(),
  /** Keyed by the id of the entry. */
  integralDetailById: Map<string, IntegralDetail>(),
  /** The ids of a user's entries. The key is "<user id>_<actionType>", or "<user id>_all" for all types. */
  integralDetails: Map<string, string[]>(),
  followDetailInfo: {} as {unreadFollowCount?: number},
  followers: Map<string, {followers?: string[]; totalCnt?: number}>(),
  followeeList: Map<string, {readonly [letter: string]: string[]}>(),
  followees: Map<string, {followees?: string[]; totalCnt?: number}>(),
  /** Keyed by the id of a user or group. */
  activeUserFollowStatus: Map<string, FollowStatus>(),
  medalInfo: Map<string, Medals>(),
  educationInfo: Map<string, EducationRecord[]>(),
  socialInfoList: Map<string, {comments?: CommentOrReviewRow[]; reviews?: CommentOrReviewRow[]}>(),
  /** Keyed by `statDataRankPath`. */
  statDataRank: Map<string, ListWithTotal & {datas: any[]}>(),
  inviteRecord: Map<string, Invites>(),
  inviteInfo: Map<string, InviteInfo>(),
  teacherIdentifyRecord: Map<string, TeacherIdentify>(),
  miles: Map<string, any>(),
};

export type UserStateFields = typeof UserStateProps;

export class UserState extends Record(UserStateProps, 'UserStateRecord') {}

export const UserStateRecord = UserState;
