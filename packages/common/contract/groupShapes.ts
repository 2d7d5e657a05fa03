import type {ApplyStatus, RawArticle, RawFeed} from './feedShapes';
import type {RawUser} from './shapes';

/** "interest" is a column, "plate" a section of the platform, "classSite" a class, "campus" a school. */
export type GroupSubType = 'interest' | 'plate' | 'classSite' | 'campus' | 'activity' | 'event';

/** A group's statistics for this month. `liveness` is the sum of the points that its members earned. */
export interface StatData {
  monthly: {liveness: number; livenessRank: number; articCnt: number; activeMembCnt: number};
}

export interface GroupCounts {
  /** Always equal to `articleCnt`. */
  articCnt: number;
  articleCnt: number;
  memberCnt: number;
  maleCnt: number;
  femaleCnt: number;
  adminCnt: number;
  joinCnt: number;
  followerCount: number;
  commentCount: number;
  directCommentCount: number;
  totalCommentCount: number;
}

/** The backend must send every field: the client would empty its own copy of a missing one. */
export interface RawGroup extends GroupCounts {
  objectId: string;
  id: string;
  name: string;
  desc: string;
  type: 'public';
  subType: GroupSubType;
  createdAt: string;
  updatedAt: string;
  replyTime?: string;
  contributeTime?: string;
  /**
   * Columns: "recognized" is open to contributions, "unrecognized" to its editors only, "unallow" isn't approved yet.
   * Classes and schools: "recognized" is certified. Activities: "activated", "expired".
   */
  status?: string;
  tags: string[];
  coverImage?: string;
  backgroundCover?: string;
  coverCssColor?: string;
  /** '' if there is none. */
  bannerImg: string;
  bannerImgWeb: string;
  creator: RawUser;
  /** The user id of the group's own account, which owns the group's inboxes. */
  abstUser: string;
  adminRole: string;
  membRole: string;
  latestFeed: {objectId: string; id: string}[];
  statData?: StatData;
  // Only for classes. `campus` is the school's name.
  campus?: string;
  schoolCode?: string;
  grade?: string;
  classNo?: string;
  inviteCode?: string;
  siteStarMem?: string;
  // Only for schools.
  classSiteCnt?: number;
  // Only for columns.
  relativePlate?: string;
  columnType?: 'plateRelative';
  preferAuditTime?: string;
  // Only for activities.
  startTime?: string;
  endTime?: string;
  activityType?: ActivityType;
}

export type FoundGroup = Omit<RawGroup, 'creator'> & {
  creatorId: string;
  followCnt: number;
  /** The state of the caller's request to join. */
  applyStatus?: ApplyStatus;
};

export interface RawGroupMember {
  objectId: string;
  user: {objectId: string};
  isOwner: boolean;
  isAdmin: boolean;
  isEditor: boolean;
  penName?: string;
  createdAt: string;
  updatedAt: string;
  contributeCnt: number;
  contributeTopicCnt: number;
  contributeArticleCnt: number;
}

export interface RawNotice {
  objectId: string;
  title: string;
  content: string;
  createdAt: string;
  creator: {objectId: string; nickname: string};
}

export type RawSchoolInfo = RawGroup & {groupId: string};

type ActivityType = 'activity_contributions' | 'leaving_message';

export interface Judge {
  judgeUser: RawUser;
  judgeUserDetail: {school?: string};
  judgeIntro: string;
}

/** The data of an activity besides its `RawGroup`. */
export interface RawActivity {
  groupId: string;
  joinCnt: number;
  status: string;
  /** HTML. */
  introHtml: string;
  isGlobal: boolean;
  /** The number of the caller's contributions. */
  myContributeCnt?: number;
  activityType: {type: ActivityType; label: string};
  judges: Judge[];
  /** The announcement and its text. */
  relatedFeed?: RawFeed;
  article?: RawArticle;
  /** Set when the results are published; `publicFeed` is the article with the results. */
  publicStatus?: string;
  publicFeed?: RawFeed;
}

/** A collection of articles in a class or column. */
export interface RawCorpus {
  objectId: string;
  name: string;
  type: 'topic';
  desc: string;
  inbox: string;
  /** The group's id. */
  parent: string;
  active: number;
  articleCnt: number;
  coverImage?: string;
  contributors: {userId: string}[];
  createdAt: string;
  updatedAt: string;
}
