import type {FoundUser} from '@/packages/common/contract/profiles';
import type {RawUser, RawUserDetail, UserWithDetail} from '@/packages/common/contract/shapes';
import {
  array,
  count,
  flag,
  number,
  object,
  optional,
  type Schemas,
  text,
  textOrEmpty,
  time,
  timeOrEmpty,
} from '@/packages/common/schemas';

// Parsers for users that pages receive as plain objects, not as records.

const reference = object<{objectId: string}>({objectId: textOrEmpty});

const userFields: Schemas<Omit<RawUser, 'detail'>> = {
  objectId: textOrEmpty,
  nickname: textOrEmpty,
  avatar: text,
  gender: number,
  type: textOrEmpty,
  createdAt: timeOrEmpty,
  username: text,
  mobilePhoneNumber: text,
  mobilePhoneVerified: optional(flag),
  email: text,
  emailVerified: optional(flag),
};

/** Schema for a user whose `detail` is a pointer. */
export const rawUser = object<RawUser>({...userFields, detail: reference});

const detail = object<RawUserDetail>({
  objectId: textOrEmpty,
  userId: textOrEmpty,
  group: array(reference),
  articleCnt: count,
  wordCnt: count,
  reviewCnt: count,
  reviewWordCount: count,
  likeCnt: count,
  likeDegree: count,
  followerCnt: count,
  followeeCnt: count,
  followGroupCnt: count,
  groupCnt: count,
  feedFavCnt: count,
  totalCommentCnt: count,
  cumulativePoint: count,
  availablePoint: count,
  school: text,
  schoolCode: text,
  campus: text,
  grade: text,
  classNo: text,
  personalSign: text,
  desc: text,
  remark: text,
  backgroundImg: text,
  teacherInfoImg: text,
  teacherIdentifiedStatus: text,
  teacherInfoFilled: flag,
  loginInfo: optional(object<{time: string}>({time: timeOrEmpty})),
  inviteCode: text,
  lastReadTime: time,
});

/** Schema for a user with all fields of his `detail`. */
export const userWithDetail = object<UserWithDetail>({...userFields, detail});

/** Schema for a user in search results. */
export const foundUser = object<FoundUser>({
  ...userFields,
  detail,
  id: textOrEmpty,
  isAdmin: optional(flag),
  isOwner: optional(flag),
});
