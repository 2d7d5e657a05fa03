import type {RawIntegralDetail, RawStar} from '@/packages/common/contract/points';
import type {RawUser, RawUserDetail, SessionUser} from '@/packages/common/contract/shapes';
import {type BackendObject, fieldsFrom, type PartialResponse} from '@/packages/common/fields';
import type {IntegralDetailFields} from './IntegralDetail';
import type {StarFields} from './Star';
import type {UserDetailFields} from './UserDetail';
import type {UserInfoFields} from './UserInfo';

/** Some responses already name the fields of a user as the record does. */
export type UserResponse = PartialResponse<RawUser | SessionUser> | Partial<UserInfoFields> | BackendObject;
export type UserDetailResponse = PartialResponse<RawUserDetail> | Partial<UserDetailFields> | BackendObject;
export type IntegralDetailResponse = PartialResponse<RawIntegralDetail>;
export type StarResponse = PartialResponse<RawStar>;

export const parseUserInfoPureObject = (user: UserResponse | undefined, template: UserInfoFields) =>
  fieldsFrom(user, template, {
    objectId: 'id',
    mobilePhoneNumber: 'phone',
    detail: 'detailId',
    mobilePhoneVerified: null,
  });

export const parseUserDetailPureObject = (detail: UserDetailResponse | undefined, template: UserDetailFields) =>
  fieldsFrom(detail, template, {
    objectId: 'id',
    group: 'groups',
    articleCnt: 'articleCount',
    wordCnt: 'wordCount',
    reviewCnt: 'reviewCount',
    likeCnt: 'likeCount',
    followerCnt: 'followerCount',
    followeeCnt: 'followeeCount',
    followGroupCnt: 'followGroupCount',
    groupCnt: 'groupCount',
    feedFavCnt: 'feedFavCount',
    totalCommentCnt: 'totalCommentCount',
  });

export const parseIntegralDetailPureObject = (
  entry: IntegralDetailResponse | undefined,
  template: IntegralDetailFields,
) => fieldsFrom(entry, template, {objectId: 'id', user: 'userId'});

export const parseStarPureObject = (star: StarResponse | undefined, template: StarFields) =>
  fieldsFrom(star, template, {objectId: 'id'});
