import {library} from '@/packages/common/cloud/library';
import type {DetailUpdate, InfoUpdate} from '../actionTypes';
import {serviceProvider} from '../serviceProvider';
import {parseUserFields, type UserFields} from './userRecords';

const queryUsers = async () => {
  const AV = await library();
  return {query: new AV.Query('_User')};
};

export async function isUserRegistered(params: {username: string; verifyPhoneNum?: boolean}): Promise<boolean> {
  const field = params.verifyPhoneNum ? 'mobilePhoneNumber' : 'username';
  const {query} = await queryUsers();
  const found = await query.equalTo(field, params.username).select(['objectId', 'username']).first();
  return Boolean(found);
}

/** Counts the users without the accounts of groups and of the system. */
export async function queryUserCount() {
  const {query} = await queryUsers();
  return query.notContainedIn('type', ['abstract', 'sysAdmin', 'system']).count();
}

/** Resolves with the library's user object, or undefined if there is none. */
export async function fetchUserInfo({userId}: {userId?: string}): Promise<any> {
  // without an id the query would return some other user
  if (!userId) return undefined;
  const {query} = await queryUsers();
  return query.equalTo('objectId', userId).include('detail').first();
}

export const parseIncomingUserInfo = (user: any): UserFields =>
  parseUserFields(user, typeof user.get === 'function' ? user.get('detail') : user.detail);

export async function fetchUserBasicInfo({userId}: {userId: string}) {
  const {query} = await queryUsers();
  const user = await query.equalTo('objectId', userId).first();
  return {userInfo: serviceProvider.parseUserInfoImmutable(user)};
}

export async function batchedFetchUserBasicInfo({userIds}: {userIds: string[]}) {
  const {query} = await queryUsers();
  const users = await query.containedIn('objectId', userIds).limit(1000).find();
  return {userInfos: users.map(serviceProvider.parseUserInfoImmutable)};
}

export async function fetchUserDetailInfo({detailId}: {detailId?: string}) {
  const AV = await library();
  const detail = await new AV.Query('UserDetail').equalTo('objectId', detailId!).first();
  return {userDetail: serviceProvider.parseUserDetailImmutable(detail)};
}

export async function bindMobilePhoneNum({userId, phoneNum}: {userId: string; phoneNum: string}) {
  const AV = await library();
  await AV.Object.createWithoutData('_User', userId).save({
    username: phoneNum,
    mobilePhoneNumber: phoneNum,
    mobilePhoneVerified: true,
  });
  return {userInfo: {id: userId, phone: phoneNum, username: phoneNum}};
}

export async function bindEmailAddress({userId, email}: {userId: string; email: string}) {
  const AV = await library();
  await AV.Object.createWithoutData('_User', userId).save({username: email, email, emailVerified: false});
  return {userInfo: {id: userId, email, emailVerified: false}};
}

export async function setPersonalInfos(params: {
  basicInfo: {id: string; [field: string]: unknown};
  detailInfo: {id: string; [field: string]: unknown};
}): Promise<{userInfo: InfoUpdate; userDetail: DetailUpdate}> {
  const {id: userId, ...basicInfo} = params.basicInfo;
  const {id: detailId, ...detailInfo} = params.detailInfo;
  const AV = await library();
  const user = AV.Object.createWithoutData('_User', userId);
  const detail = AV.Object.createWithoutData('UserDetail', detailId);
  await Promise.all([user.save({mobilePhoneVerified: true, ...basicInfo}), detail.save(detailInfo)]);
  return {
    userInfo: {...serviceProvider.parseUserInfoPureObject(user), id: userId},
    userDetail: {...serviceProvider.parseUserDetailPureObject(detail), id: detailId, userId},
  };
}

/** Parses the users of a response. If one of them can't be parsed, the list is empty. */
export function parseUserList({userList = []}: {userList?: {user?: any; detail?: any}[]}): {
  userList: Partial<UserFields>[];
} {
  try {
    return {userList: userList.map(parseEntry)};
  } catch {
    return {userList: []};
  }
}

function parseEntry({user, detail}: {user?: any; detail?: any}): Partial<UserFields> {
  const userInfo = user && serviceProvider.parseUserInfoPureObject(user);
  const known = detail ?? (userInfo?.detailId && {id: userInfo.detailId, userId: userInfo.id});
  return {userInfo, userDetail: known && serviceProvider.parseUserDetailPureObject(known)};
}
