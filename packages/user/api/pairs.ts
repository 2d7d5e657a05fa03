import type {UserDetail, UserDetailFields} from '../records/UserDetail';
import type {UserInfo, UserInfoFields} from '../records/UserInfo';
import type {DetailAnswer, UserAnswer} from '../records/userParsers';
import {serviceProvider} from '../serviceProvider';

export interface UserPair {
  userInfo: UserInfo;
  userDetail: UserDetail;
}

/** Plain fields. A missing one leaves the stored value as it is. */
export interface PlainPair {
  userInfo: Partial<UserInfoFields>;
  userDetail: Partial<UserDetailFields>;
}

export const parsePair = (user?: UserAnswer, detail?: DetailAnswer): UserPair => ({
  userInfo: serviceProvider.parseUserInfoImmutable(user),
  userDetail: serviceProvider.parseUserDetailImmutable(detail),
});

export const parsePlainPair = (user?: UserAnswer, detail?: DetailAnswer): PlainPair => ({
  userInfo: serviceProvider.parseUserInfoPureObject(user),
  userDetail: serviceProvider.parseUserDetailPureObject(detail),
});
