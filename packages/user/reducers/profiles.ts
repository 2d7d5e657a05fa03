import {isRecord} from 'immutable';
import {isPlainObject, reuseEqual} from '@/packages/common/reuseEqual';
import type {DetailUpdate, InfoUpdate} from '../actionTypes';
import type {UserDetail, UserDetailFields} from '../records/UserDetail';
import type {UserInfo, UserInfoFields} from '../records/UserInfo';
import type {UserProfile} from '../records/UserProfile';
import type {UserState} from '../records/UserState';
import {serviceProvider} from '../serviceProvider';

const fieldsOf = (value: unknown): any =>
  isRecord(value) ? value.toObject() : isPlainObject(value) ? value : undefined;

function changeProfile(state: UserState, userId: string, change: (profile: UserProfile) => UserProfile): UserState {
  const profile = state.profiles.get(userId) ?? serviceProvider.UserProfile();
  return state.set('profiles', state.profiles.set(userId, change(profile)));
}

export const setInfo = (state: UserState, userId: string, info: UserInfo) =>
  changeProfile(state, userId, profile => profile.set('userInfo', reuseEqual(profile.userInfo, info)));

/** Stores `detail` as it is. `replaceDetail` and `mergeDetail` are for responses: they also convert the grade. */
export const setDetail = (state: UserState, userId: string, detail: UserDetail) =>
  changeProfile(state, userId, profile => profile.set('userDetail', reuseEqual(profile.userDetail, detail)));

export function replaceInfo(state: UserState, info: UserInfo | undefined): UserState {
  const fields: Partial<UserInfoFields> | undefined = fieldsOf(info);
  return fields?.id ? setInfo(state, fields.id, serviceProvider.UserInfo(fields)) : state;
}

export function replaceDetail(state: UserState, detail: UserDetail | undefined, ownerId?: string): UserState {
  const fields: Partial<UserDetailFields> | undefined = fieldsOf(detail);
  const userId = fields?.userId || ownerId;
  return fields && userId ? setDetail(state, userId, serviceProvider.UserDetail(withStage(fields))) : state;
}

export function mergeInfo(state: UserState, info: InfoUpdate | undefined): UserState {
  const fields: Partial<UserInfoFields> | undefined = fieldsOf(info);
  if (!fields?.id) return state;
  const old = state.profiles.get(fields.id)?.userInfo ?? serviceProvider.UserInfo();
  return setInfo(state, fields.id, old.merge(fields));
}

export function mergeDetail(state: UserState, detail: DetailUpdate | undefined): UserState {
  const fields: Partial<UserDetailFields> | undefined = fieldsOf(detail);
  return fields?.id && fields.userId ? mergeDetailFields(state, fields.userId, withStage(fields)) : state;
}

export function mergeDetailFields(state: UserState, userId: string, fields: Partial<UserDetailFields>): UserState {
  const old = state.profiles.get(userId)?.userDetail ?? serviceProvider.UserDetail();
  return setDetail(state, userId, old.merge(fields));
}

/** Replaces a grade such as "高二" by its stage of school, "高中". */
function withStage(detail: Partial<UserDetailFields>): Partial<UserDetailFields> {
  const {grade} = detail;
  if (typeof grade !== 'string') return detail;
  if (grade.includes('初')) return {...detail, grade: '初中'};
  return grade.includes('高') ? {...detail, grade: '高中'} : detail;
}
