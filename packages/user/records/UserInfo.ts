import {Record} from 'immutable';
import {props} from '@/packages/common/fields';
import {flag, id, number, text, time, withDefault} from '@/packages/common/schemas';
import {parseUserInfoPureObject, type UserResponse} from './userParsers';

/** The default values of the record's fields. */
export const UserInfoProps = props({
  id,
  email: text,
  nickname: withDefault(text, '没有名字你是要上天吗'),
  username: text,
  phone: text,
  avatar: text,
  /** The session token, only set for the signed-in user. */
  token: text,
  /** 1 is male, 0 female. */
  gender: number,
  detailId: id,
  type: text,
  emailVerified: flag,
  createdAt: time,
});

export type UserInfoFields = typeof UserInfoProps;

export class UserInfo extends Record(UserInfoProps, 'UserInfoRecord') {
  static parseAsPureObject(user?: UserResponse): Partial<UserInfoFields> {
    return parseUserInfoPureObject(user, UserInfoProps);
  }

  static parseAsImmutable(user?: UserResponse): UserInfo {
    return new UserInfo(UserInfo.parseAsPureObject(user));
  }
}

export const UserInfoRecord = UserInfo;
