import type {UserDetail, UserDetailFields} from '../records/UserDetail';
import type {UserInfo, UserInfoFields} from '../records/UserInfo';
import type {UserDetailResponse, UserResponse} from '../records/userParsers';
import {serviceProvider} from '../serviceProvider';

export interface UserRecords {
  userInfo: UserInfo;
  userDetail: UserDetail;
}

/** Plain fields. A missing one leaves the stored value as it is. */
export interface UserFields {
  userInfo: Partial<UserInfoFields>;
  userDetail: Partial<UserDetailFields>;
}

export const parseUserRecords = (user?: UserResponse, detail?: UserDetailResponse): UserRecords => ({
  userInfo: serviceProvider.parseUserInfoImmutable(user),
  userDetail: serviceProvider.parseUserDetailImmutable(detail),
});

export const parseUserFields = (user?: UserResponse, detail?: UserDetailResponse): UserFields => ({
  userInfo: serviceProvider.parseUserInfoPureObject(user),
  userDetail: serviceProvider.parseUserDetailPureObject(detail),
});
