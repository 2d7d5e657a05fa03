import {List, Map, type MapOf, OrderedMap, Record} from 'immutable';
import type {FoundSchool} from '@/packages/common/contract/schoolPages';
import type {Banner} from '@/packages/common/contract/shapes';
import type {Plain} from '@/packages/common/plain';
import type {FeedFields} from '../feed/Feed';
import type {ActivityInfoFields} from './ActivityInfo';
import type {Group} from './Group';
import type {GroupMember} from './GroupMember';
import type {Fields} from './parsing';
import type {SchoolInfo} from './SchoolInfo';
import type {StarSchool} from './StarSchool';

export type ApplyStatus = 'approving' | 'approved' | 'rejected';

type Ids = List<string>;
/**
 * Nested maps of lists of ids, or of rows with a `groupId`. The keys are the `middlePath` of the actions on these
 * lists.
 */
type IdTree = Map<string, any>;

/** The members and followers of a column or plate, or the users of a school. */
export class SpecialMembers extends Record(
  {
    /** Undefined until the list is loaded or changed. */
    totalCnt: undefined as number | undefined,
    userIds: List<string>(),
    /** By user id. */
    contributeCnts: Map<string, number>(),
    rankValues: Map<string, number>(),
  },
  'SpecialMembers',
) {}

export interface ManagedGroups {
  /** Entries with `isOnlyCounted` aren't managed by the user; only their open requests were counted. */
  groupList?: {id: string; verifingCount?: number; isOnlyCounted?: true}[];
  isShowButton?: boolean;
}

export interface ActivityFeeds {
  totalCnt?: number;
  ctrbUserCnt?: number;
  feedInfos: readonly {feedId: string; contributedAt?: string}[];
}

/** An article that the user contributed to an activity. */
export type ContributedFeed = Partial<Plain<FeedFields>> & {id: string; contributedAt?: string};

/** The host name under which the website shows a school. */
export interface SchoolDomain {
  hostname: string;
  schoolId: string;
}

/** The users who have published most in a group. */
export type PublishCounts = MapOf<{totalCnt: number; userIdAndCounts: List<{id: string; count: number}>}>;

export interface PlateCategory {
  name?: string;
  datas?: {groupId: string; plateName?: string}[];
}

export class StarSchools extends Record(
  {
    /** The id of the current `StarSchool`. */
    currentStar: undefined as string | undefined,
    starById: Map<string, StarSchool>(),
    /** Newest first. */
    starIdList: List<string>(),
    /** By the group id of the school. */
    starSchoolDetailInfo: Map<string, Partial<FoundSchool['starSchoolDetailInfo']>>(),
    /** The group ids of the schools that the last search has found. */
    schoolSearchList: List<string>(),
  },
  'StarSchools',
) {}

/**
 * Maps are by group id unless their type or a comment says otherwise. For keys made of several values see `keys.ts`.
 */
export const GroupStateRecordProps = {
  groupById: OrderedMap<string, Group>(),
  userGroups: Map() as IdTree,
  userClassGroups: Map() as IdTree,
  toppedGroups: Map() as IdTree,
  taggedGroups: Map() as IdTree,
  columnGroups: List<string>(),
  groupHotTags: List<string>(),
  socialStatus: Map<string, Ids>(),
  corpusSocialStatus: Map<string, Ids>(),
  userProcesses: Map<string, Ids>(),
  contributeApplies: Map<string, Ids>(),
  /** By group id, then user id. */
  userGroupHomeworkFeeds: Map<string, Map<string, Ids>>(),
  groupHomeworkFeeds: Map<string, Ids>(),
  statusRanking: Map<string, Map<string, Ids>>(),
  /** By the type of plate, then "activated" or "expired", then category: a map of the fields of `PlateCategory`. */
  plateList: Map<string, Map<string, Map<string, Map<string, any>>>>(),
  userGroupRelation: Map() as IdTree,
  groupList: Map() as IdTree,
  statDataRank: Map<string, any>(),
  starSchool: new StarSchools(),
  schoolInfoById: Map<string, SchoolInfo>(),
  /** Holds only the activity that was loaded last. */
  activityInfoById: Map<string, Partial<ActivityInfoFields>>(),
  activityFeedsById: Map<string, ActivityFeeds>(),
  /** The current user's contributions to an activity. */
  contributeListById: Map<string, ContributedFeed[]>(),
  groupBannerById: Map<string, List<Banner>>(),
  schoolSquare: Map<'banners', Banner[]>(),
  groupTagsById: Map<string, List<string>>(),
  recommendTeachers: Map<string, {totalCnt?: number; teacherInfos: {userId: string; intro?: string}[]}>(),
  /** By group id, then user id. */
  groupMembById: Map<string, Map<string, GroupMember>>(),
  groupSpecialMembersById: Map<string, SpecialMembers>(),
  /** By group id, then period. */
  publishCountByGroupId: Map<string, Map<string, PublishCounts>>(),
  groupMembIdsByGroupId: Map<string, Ids>(),
  groupAdminIdsByGroupId: Map<string, Ids>(),
  groupEditorIdsByGroupId: Map<string, Ids>(),
  groupUserPermsByGroupId: Map<string, Map<string, Fields>>(),
  /** By user id. */
  userActivitiyGroups: Map<string, {totalCnt?: number; groupList: string[]}>(),
  /** By user id. */
  userManageGroups: Map<string, ManagedGroups>(),
  feedApprovingCnt: 0,
  /** By group id, then feed id. */
  groupFeedsApplyStatuses: Map<string, Map<string, ApplyStatus>>(),
  schoolDomainInfos: List<SchoolDomain>(),
  groupUserPenNames: Map<string, Map<string, string>>(),
  groupSpecialNumber: Map<string, {pubCnt: number; socialCnt: number}>(),
};

export class GroupState extends Record(GroupStateRecordProps, 'GroupStateRecord') {}

export const GroupStateRecord = GroupState;
