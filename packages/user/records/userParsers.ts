import type {RawIntegralDetail, RawStar} from '@/packages/common/contract/points';
import type {RawUser, RawUserDetail, SessionUser} from '@/packages/common/contract/shapes';
import {fieldsFrom, type Incoming, type StoredObject} from '@/packages/common/fields';
import type {IntegralDetailFields} from './IntegralDetail';
import type {StarFields} from './Star';
import type {UserDetailFields} from './UserDetail';
import type {UserInfoFields} from './UserInfo';

/** Some responses already name the fields of a user as the record does. */
export type UserAnswer = Incoming<RawUser | SessionUser> | Partial<UserInfoFields> | StoredObject;
export type DetailAnswer = Incoming<RawUserDetail> | Partial<UserDetailFields> | StoredObject;
export type IntegralAnswer = Incoming<RawIntegralDetail>;
export type StarAnswer = Incoming<RawStar>;

export const parseUserInfoPureObject = (user: UserAnswer | undefined, template: UserInfoFields) =>
  fieldsFrom(user, template, {
    objectId: 'id',
    mobilePhoneNumber: 'phone',
    detail: 'detailId',
    mobilePhoneVerified: null,
  });

export const parseUserDetailPureObject = (detail: DetailAnswer | undefined, template: UserDetailFields) =>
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

export const parseIntegralDetailPureObject = (entry: IntegralAnswer | undefined, template: IntegralDetailFields) =>
  fieldsFrom(entry, template, {objectId: 'id', user: 'userId'});

export const parseStarPureObject = (star: StarAnswer | undefined, template: StarFields) =>
  fieldsFrom(star, template, {objectId: 'id'});
