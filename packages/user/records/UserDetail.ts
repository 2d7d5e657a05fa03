import {Record} from 'immutable';
import {props} from '@/packages/common/fields';
import {anything, array, count, flag, id, object, text, time, withDefault} from '@/packages/common/schemas';
import {parseUserDetailPureObject, type UserDetailResponse} from './userParsers';

/** The default values of the record's fields. */
export const UserDetailProps = props({
  id,
  userId: id,
  groups: array(id),
  articles: array(anything),
  articleCount: count,
  reviewCount: count,
  /** Likes received. */
  likeCount: count,
  wordCount: count,
  groupCount: count,
  feedFavCount: count,
  school: text,
  schoolCode: text,
  campus: text,
  grade: text,
  classNo: text,
  desc: text,
  personalSign: text,
  backgroundImg: text,
  remark: text,
  teacherInfoImg: text,
  reviewWordCount: count,
  drafts: array(anything),
  followerCount: count,
  followeeCount: count,
  cumulativePoint: count,
  availablePoint: count,
  likeDegree: count,
  /** Comments on the user's message board. */
  totalCommentCount: count,
  integralTimeFrom: time,
  integralTimeTo: time,
  followGroupCount: count,
  /** When the user last read his follow timeline. */
  lastReadTime: time,
  guideTypes: anything,
  inviteCode: text,
  teacherInfoFilled: flag,
  /** "in_review", "review_passed" or "review_rejected". */
  teacherIdentifiedStatus: text,
  /** The last login. Until the backend sends it, the time when the app started. */
  loginInfo: withDefault(object<{time?: string}>({time}), {time: new Date().toISOString()}),
});

export type UserDetailFields = typeof UserDetailProps;

export class UserDetail extends Record(UserDetailProps, 'UserDetailRecord') {
  static parseAsPureObject(detail?: UserDetailResponse): Partial<UserDetailFields> {
    return parseUserDetailPureObject(detail, UserDetailProps);
  }

  static parseAsImmutable(detail?: UserDetailResponse): UserDetail {
    return new UserDetail(UserDetail.parseAsPureObject(detail));
  }
}

export const UserDetailRecord = UserDetail;
