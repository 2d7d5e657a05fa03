// Types that several cloud functions use. Times are ISO strings.

/** An empty object: clients need no data from functions with this response. */
export type EmptyResponse = Record<string, never>;

/** The name shown as the author of anonymous articles. */
export const ANONYMOUS_NICK_NAME = '匿名用户';

/** "normal" is a student, "abstract" the account of a group. */
export type UserType = 'normal' | 'teacher' | 'parent' | 'other' | 'sysAdmin' | 'abstract' | 'system';

/** Always complete: it replaces the client's record of the user. */
export interface RawUser {
  objectId: string;
  nickname: string;
  avatar?: string;
  /** 1 is male, 0 female; missing if unknown. */
  gender?: 0 | 1;
  type: UserType;
  createdAt: string;
  detail: {objectId: string};
  // Sent to the user himself only, but then in every response.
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
  /** The messages and replies on the user's board. */
  totalCommentCnt: number;
  cumulativePoint: number;
  availablePoint: number;
}

/** A user's profile without the counts. */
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
  // Sent to the user himself only.
  inviteCode?: string;
  lastReadTime?: string;
}

export interface RawUserDetail extends UserDetailFields, UserCounts {
  objectId: string;
  userId: string;
  group: {objectId: string}[];
}

export type UserWithDetail = Omit<RawUser, 'detail'> & {detail: RawUserDetail};

export type SessionUser = RawUser & {token: string};

/** A user's rights on the whole platform. Each role includes the rights of the roles before it; `Level0` has none. */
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

/** A part of a sentence; with `jumpType` it is a link. */
export interface LinkSegment {
  text: string;
  jumpType?: 'user' | 'feed' | 'group' | 'status' | 'dailyReport' | 'wallet' | 'score' | 'miles' | 'groupSetting';
  jumpId?: string;
  groupType?: string;
}

/** A picture that links to a page. */
export type Banner = {cover: string} & (
  | {type: 'link'; content: {url: string; title: string; useWebLinking?: boolean}}
  | {type: 'feed'; content: {feedId: string}}
  | {type: 'group'; content: {groupId: string}}
);
