/** What several cloud functions take and answer. Times are ISO texts. */

/** Nobody reads this answer. */
export type Unread = Record<string, never>;

/** Whom anonymous articles show as their author. */
export const ANONYMOUS_NICK_NAME = '匿名用户';

/** "normal" is a student, "abstract" the account of a group. */
export type UserType = 'normal' | 'teacher' | 'parent' | 'other' | 'sysAdmin' | 'abstract' | 'system';

/** Always whole: it replaces what the client knew of that person. */
export interface RawUser {
  objectId: string;
  nickname: string;
  avatar?: string;
  /** 1 is male; absent when nobody told. */
  gender?: 0 | 1;
  type: UserType;
  createdAt: string;
  detail: {objectId: string};
  // Only to the person himself, but then in every answer.
  username?: string;
  mobilePhoneNumber?: string;
  mobilePhoneVerified?: boolean;
  email?: string;
  emailVerified?: boolean;
}

export interface UserCounts {
  articleCnt: number;
  wordCnt: number;
  reviewCnt: number;
  reviewWordCount: number;
  likeCnt: number;
  likeDegree: number;
  followerCnt: number;
  followeeCnt: number;
  followGroupCnt: number;
  groupCnt: number;
  feedFavCnt: number;
  /** Messages and replies on his board. */
  totalCommentCnt: number;
  cumulativePoint: number;
  availablePoint: number;
}

/** What a detail holds besides its counts. */
export interface UserDetailFields {
  school?: string;
  schoolCode?: string;
  /** Id of the school's group. */
  campus?: string;
  grade?: string;
  classNo?: string;
  personalSign?: string;
  desc?: string;
  remark?: string;
  backgroundImg?: string;
  teacherInfoImg?: string;
  teacherIdentifiedStatus?: 'in_review' | 'review_passed' | 'review_rejected';
  teacherInfoFilled: boolean;
  loginInfo?: {time: string};
  // Only to the person himself.
  inviteCode?: string;
  lastReadTime?: string;
}

export interface RawUserDetail extends UserDetailFields, UserCounts {
  objectId: string;
  userId: string;
  group: {objectId: string}[];
}

export type UserWithDetail = Omit<RawUser, 'detail'> & {detail: RawUserDetail};

/** With the session token. */
export type SessionUser = RawUser & {token: string};

export type EditorRole = 'Level0' | 'Level1' | 'Level2' | 'Level3' | 'Level4' | 'Level5' | 'SuperAdmin';

export type Permission =
  | 'REVIEW_ARTICLE'
  | 'POST_ARTICLE_INTO_GROUP'
  | 'EDIT_ARTICLE'
  | 'CHANGE_ARTICLE_TYPE'
  | 'POST_ACTIVITY_ARTICLE'
  | 'HANDLE_USER_REPORT'
  | 'DELETE_ARTICLE'
  | 'DELETE_REVIEW'
  | 'DELETE_COMMENT'
  | 'DELETE_STATUS'
  | 'VIEW_ARTICLE_VERSION'
  | 'RECOVER_ARTICLE_VERSION'
  | 'POST_SITE_NOTIFY_ARTICLE'
  | 'MANAGE_USER'
  | 'MANAGE_USER_AUTH'
  | 'MANAGE_INTEGRAL'
  | 'SET_SUPERSTAR'
  | 'CREATE_CLASS_SITE'
  | 'POST_ACTIVITY_INTO_ALL_PAGE'
  | 'DESTROY_ARTICLE';

/** A piece of a sentence; without `jumpType` plain words. */
export interface LinkSegment {
  text: string;
  jumpType?: 'user' | 'feed' | 'group' | 'status' | 'dailyReport' | 'wallet' | 'score' | 'miles' | 'groupSetting';
  jumpId?: string;
  groupType?: string;
}

/** A picture that leads somewhere. */
export type Banner = {cover: string} & (
  | {type: 'link'; content: {url: string; title: string; useWebLinking?: boolean}}
  | {type: 'feed'; content: {feedId: string}}
  | {type: 'group'; content: {groupId: string}}
);
