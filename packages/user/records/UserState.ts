import {Map, OrderedMap, Record} from 'immutable';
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
export interface EducationRecord {
  objectId: string;
  isDefault?: boolean;
  beginTime?: [string | number, string | number];
  endTime?: [string | number, string | number];
  createdAt?: string;
  [field: string]: any;
}

/** Everything known by user id unless a field says otherwise. */
const UserStateProps = {
  isAutoLogin: false,
  activeUser: undefined as string | undefined,
  activeUserWallet: {} as {[field: string]: any},
  registeredUser: undefined as string | undefined,
  /** Changes at every logout. */
  loginSessionKey: undefined as string | undefined,
  verifyTokenResult: undefined as string | undefined,
  profiles: OrderedMap<string, UserProfile>(),
  token: undefined as string | undefined,
  permission: Map<string, Permissions>(),
  editorRole: Map<string, string | undefined>(),
  starDatas: {} as StarDatas,
  achvDatas: Map<string, {[field: string]: any}>(),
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
  medalInfo: Map<string, any[]>(),
  educationInfo: Map<string, EducationRecord[]>(),
  socialInfoList: Map<string, {comments?: any[]; reviews?: any[]}>(),
  /** By the path of the ranking. */
  statDataRank: Map<string, Counted & {datas: any[]}>(),
  inviteRecord: Map<string, Counted>(),
  inviteInfo: Map<string, any>(),
  teacherIdentifyRecord: Map<string, any>(),
  miles: Map<string, any>(),
};

export type UserStateFields = typeof UserStateProps;

export class UserState extends Record(UserStateProps, 'UserStateRecord') {}

export const UserStateRecord = UserState;
