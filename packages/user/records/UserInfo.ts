import {Record} from 'immutable';
import {parseUserInfoPureObject} from './userParsers';

const UserInfoProps = {
  id: undefined as string | undefined,
  email: undefined as string | undefined,
  nickname: '没有名字你是要上天吗',
  username: undefined as string | undefined,
  phone: undefined as string | undefined,
  avatar: undefined as string | undefined,
  /** The session token; on the signed-in user's info only. */
  token: undefined as string | undefined,
  /** 1 is male, 0 female. */
  gender: undefined as number | undefined,
  detailId: undefined as string | undefined,
  type: undefined as string | undefined,
  emailVerified: false,
  createdAt: undefined as string | undefined,
};

export type UserInfoFields = typeof UserInfoProps;

export class UserInfo extends Record(UserInfoProps, 'UserInfoRecord') {
  static parseAsPureObject(user: unknown): Partial<UserInfoFields> {
    return parseUserInfoPureObject(user, UserInfoProps);
  }

  static parseAsImmutable(user: unknown): UserInfo {
    return new UserInfo(UserInfo.parseAsPureObject(user));
  }
}

export const UserInfoRecord = UserInfo;
