import {Record} from 'immutable';
import {parseUserDetailPureObject} from './userParsers';

const UserDetailProps = {
  id: undefined as string | undefined,
  userId: undefined as string | undefined,
  groups: [] as string[],
  articles: [] as any[],
  articleCount: 0,
  reviewCount: 0,
  /** Likes received. */
  likeCount: 0,
  wordCount: 0,
  groupCount: 0,
  feedFavCount: 0,
  school: undefined as string | undefined,
  schoolCode: undefined as string | undefined,
  campus: undefined as string | undefined,
  grade: undefined as string | undefined,
  classNo: undefined as string | undefined,
  desc: undefined as string | undefined,
  personalSign: undefined as string | undefined,
  backgroundImg: undefined as string | undefined,
  remark: undefined as string | undefined,
  teacherInfoImg: undefined as string | undefined,
  reviewWordCount: 0,
  drafts: [] as any[],
  followerCount: 0,
  followeeCount: 0,
  cumulativePoint: 0,
  availablePoint: 0,
  likeDegree: 0,
  /** Comments on the user's message board. */
  totalCommentCount: 0,
  integralTimeFrom: undefined as any,
  integralTimeTo: undefined as any,
  followGroupCount: 0,
  /** When the user last read the follow notices. */
  lastReadTime: undefined as string | undefined,
  guideTypes: undefined as any,
  inviteCode: undefined as string | undefined,
  teacherInfoFilled: false,
  /** "in_review", "review_passed" or "review_rejected". */
  teacherIdentifiedStatus: undefined as string | undefined,
  /** The last login; until the backend tells, the start of the app. */
  loginInfo: {time: new Date().toISOString()} as {time?: string},
};

export type UserDetailFields = typeof UserDetailProps;

export class UserDetail extends Record(UserDetailProps, 'UserDetailRecord') {
  static parseAsPureObject(detail: unknown): Partial<UserDetailFields> {
    return parseUserDetailPureObject(detail, UserDetailProps);
  }

  static parseAsImmutable(detail: unknown): UserDetail {
    return new UserDetail(UserDetail.parseAsPureObject(detail));
  }
}

export const UserDetailRecord = UserDetail;
