import type {ApplyStatus, RawArticle, RawFeed} from './feedShapes';
import type {RawUser} from './shapes';

/** Columns, plates, classes, schools, activities. */
export type GroupSubType = 'interest' | 'plate' | 'classSite' | 'campus' | 'activity' | 'event';

export interface StatData {
  monthly: {liveness: number; livenessRank: number; articCnt: number; activeMembCnt: number};
}

export interface GroupCounts {
  /** Twice the same. */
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

/** Always whole: a missing field overwrites the one that the client holds. */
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
   * Columns: "recognized" open to contributions, "unrecognized" editors only, "unallow" not granted yet. Classes and
   * schools: "recognized" is certified. Activities: "activated", "expired".
   */
  status?: string;
  tags: string[];
  coverImage?: string;
  backgroundCover?: string;
  coverCssColor?: string;
  /** '' is none. */
  bannerImg: string;
  bannerImgWeb: string;
  creator: RawUser;
  /** The group's own account. */
  abstUser: string;
  adminRole: string;
  membRole: string;
  latestFeed: {objectId: string; id: string}[];
  statData?: StatData;
  // Classes; `campus` is the school's name.
  campus?: string;
  schoolCode?: string;
  grade?: string;
  classNo?: string;
  inviteCode?: string;
  siteStarMem?: string;
  // Schools.
  classSiteCnt?: number;
  // Columns.
  relativePlate?: string;
  columnType?: 'plateRelative';
  preferAuditTime?: string;
  // Activities.
  startTime?: string;
  endTime?: string;
  activityType?: ActivityType;
}

export type GroupHit = Omit<RawGroup, 'creator'> & {
  creatorId: string;
  followCnt: number;
  /** The caller's own request to join. */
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

/** One shape wherever a school is described. */
export type RawSchoolInfo = RawGroup & {groupId: string};

type ActivityType = 'activity_contributions' | 'leaving_message';

export interface Judge {
  judgeUser: RawUser;
  judgeUserDetail: {school?: string};
  judgeIntro: string;
}

/** What an activity has beside its group. */
export interface RawActivity {
  groupId: string;
  joinCnt: number;
  status: string;
  /** HTML. */
  introHtml: string;
  isGlobal: boolean;
  /** Contributions of the caller. */
  myContributeCnt?: number;
  activityType: {type: ActivityType; label: string};
  judges: Judge[];
  /** The announcement and its text. */
  relatedFeed?: RawFeed;
  article?: RawArticle;
  /** The published results. */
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
