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

/** Permission names to whether the user has them. */
export type Permissions = {readonly [name: string]: boolean | undefined};

export interface StarDatas {
  starIds?: string[];
  starInfoById?: Map<string, Star>;
  /** The current star. */
  starSuperId?: string;
  totalCnt?: number;
}

export interface Counted<T = any> {
  totalCnt?: number;
  datas?: T[];
}

/** A record of where a user went to school, as the backend gives it. */
export interface EducationRecord extends Partial<Omit<Education, 'period' | 'beginTime' | 'endTime'>> {
  objectId: string;
  period?: string;
  beginTime?: [string | number, string | number];
  endTime?: [string | number, string | number];
}

export type AchvDatas = Partial<AnswerOf<'wexaFetchUserAchvDatas'>>;
/** A comment or a review, as the page of its writer lists it. */
export type WrittenRow = Partial<UserComment> | Partial<UserReview>;

export type Medals = Partial<Medal>[];
export type Invites = Counted<Partial<InviteRecord>>;
export type InviteInfo = Partial<AnswerOf<'wexaFetchUserInviteInfos'>>;

/** Everything known by user id unless a field says otherwise. */
const UserStateProps = {
  isAutoLogin: false,
  activeUser: undefined as string | undefined,
  activeUserWallet: {} as Partial<WalletInfo>,
  registeredUser: undefined as string | undefined,
  /** Changes at every logout. */
  loginSessionKey: undefined as string | undefined,
  verifyTokenResult: undefined as string | undefined,
  profiles: OrderedMap<string, UserProfile>(),
  token: undefined as string | undefined,
  permission: Map<string, Permissions>(),
  editorRole: Map<string, string | undefined>(),
  starDatas: {} as StarDatas,
  achvDatas: Map<string, AchvDatas>(),
  /** By the id of the entry. */
  integralDetailById: Map<string, IntegralDetail>(),
  /** By user id, "_" and the kind of points or "all". */
  integralDetails: Map<string, string[]>(),
  followDetailInfo: {} as {unreadFollowCount?: number},
  followers: Map<string, {followers?: string[]; totalCnt?: number}>(),
  followeeList: Map<string, {readonly [letter: string]: string[]}>(),
  followees: Map<string, {followees?: string[]; totalCnt?: number}>(),
  /** By the id of a user or group. */
  activeUserFollowStatus: Map<string, FollowStatus>(),
  medalInfo: Map<string, Medals>(),
  educationInfo: Map<string, EducationRecord[]>(),
  socialInfoList: Map<string, {comments?: WrittenRow[]; reviews?: WrittenRow[]}>(),
  /** By the path of the ranking. */
  statDataRank: Map<string, Counted & {datas: any[]}>(),
  inviteRecord: Map<string, Invites>(),
  inviteInfo: Map<string, InviteInfo>(),
  teacherIdentifyRecord: Map<string, TeacherIdentify>(),
  miles: Map<string, any>(),
};

export type UserStateFields = typeof UserStateProps;

export class UserState extends Record(UserStateProps, 'UserStateRecord') {}

export const UserStateRecord = UserState;
