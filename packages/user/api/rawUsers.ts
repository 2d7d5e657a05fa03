import type {FoundUser} from '@/packages/common/contract/profiles';
import type {RawUser, RawUserDetail, UserWithDetail} from '@/packages/common/contract/shapes';
import {array, count, date, flag, type Kinds, maybe, number, object, text, time, words} from '@/packages/common/kinds';

// Users that pages get as they came, without a record.

const reference = object<{objectId: string}>({objectId: words});

const userFields: Kinds<Omit<RawUser, 'detail'>> = {
  objectId: words,
  nickname: words,
  avatar: text,
  gender: number,
  type: words,
  createdAt: date,
  username: text,
  mobilePhoneNumber: text,
  mobilePhoneVerified: maybe(flag),
  email: text,
  emailVerified: maybe(flag),
};

export const rawUser = object<RawUser>({...userFields, detail: reference});

const detail = object<RawUserDetail>({
  objectId: words,
  userId: words,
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
  loginInfo: maybe(object<{time: string}>({time: date})),
  inviteCode: text,
  lastReadTime: time,
});

export const userWithDetail = object<UserWithDetail>({...userFields, detail});

export const foundUser = object<FoundUser>({
  ...userFields,
  detail,
  id: words,
  isAdmin: maybe(flag),
  isOwner: maybe(flag),
});
