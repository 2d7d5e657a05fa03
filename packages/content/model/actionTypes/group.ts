import type {CommonParams} from '@/packages/common/contract';
import type {RawNotice} from '@/packages/common/contract/groupShapes';
import type {FoundSchool} from '@/packages/common/contract/schoolPages';
import type {Banner} from '@/packages/common/contract/shapes';
import type {FeedUpdate, StatusItem} from '../records/feed/FeedState';
import type {ActivityInfoFields} from '../records/group/ActivityInfo';
import type {Group, GroupFields, GroupRow} from '../records/group/Group';
import type {GroupMember, GroupMemberFields} from '../records/group/GroupMember';
import type {ApplyStatus, ContributedFeed, PlateCategory, SchoolDomain} from '../records/group/GroupState';
import type {SchoolInfo, SchoolInfoFields} from '../records/group/SchoolInfo';
import type {StarSchool} from '../records/group/StarSchool';

type PagingMode = CommonParams['pagingMode'];

/**
 * An update replaces only the fields that it contains. `new Group(…)` contains all fields, a `Group` made from a
 * response only those of the response.
 */
export type GroupUpdate = Group | GroupRow | Partial<GroupFields>;
export type MemberUpdate = GroupMember | Partial<GroupMemberFields>;
export type SchoolUpdate = SchoolInfo | Partial<SchoolInfoFields>;

interface GroupPayloads {
  /** Keeps the `processCounts` and `contributeRecords` of a stored group, and merges its `statData`. */
  ADD_GROUP_INFOS: {groupInfos: GroupUpdate[]};
  ADD_GROUP_BASIC_INFOS: {groupInfos: GroupUpdate[]};
  UPDATE_GROUP_INFO: {groupInfo: GroupUpdate};
  DELETE_GROUP_INFOS: {groupIds: string[]};
  ADD_GROUP_TAGS: {groupId: string; tags?: string[]};
  UPDATE_GROUP_COUNT_PROPS: {groupId: string; cntProps: {[counter in keyof GroupFields]?: number}};
  SET_GROUP_LATEST_FEEDS: {groupLatestFeeds: LatestFeeds[]};
  REMOVE_FROM_LATEST_FEEDS: {groupLatestFeeds: LatestFeeds[]};
  FETCH_GROUP_CONTRIBUTE_FEEDS: {groupId: string; contributeRecords: (FeedUpdate & {contributeTime: string})[]};
  SET_GROUP_SITE_STAR: {groupId: string; userId: string};
  CANCEL_GROUP_SITE_STAR: {groupId: string};
  ADD_GROUP_BANNER: {groupId: string; banners?: Banner[]};
  UPDATE_GROUP_NOTICE: {groupId: string; notices: Partial<RawNotice>[]; pagingMode?: PagingMode};
  ADD_GROUP_NOTICE: {groupId: string; notices: Partial<RawNotice>[]};
  DELETE_GROUP_NOTICE: {groupId: string; noticeId: string};
  UPDATE_GROUP_NOTICE_FEEDS: {groupId: string; feedIds: string[]; pagingMode?: PagingMode};
}

interface LatestFeeds {
  groupId: string;
  latestFeedIds: string[];
}

interface MemberPayloads {
  ADD_GROUP_MEMBERS: {
    groupInfos: {
      groupId: string;
      members: MemberUpdate[];
      /** The members have just joined, so the group's counts are raised. */
      isLocalAdd?: boolean;
      /** The group's new number of members, including `members`. If missing, it is estimated. */
      memberCnt?: number;
      maleCnt?: number;
      femaleCnt?: number;
    }[];
    pagingMode?: PagingMode;
    adminOnly?: boolean;
    editorOnly?: boolean;
  };
  DELETE_GROUP_MEMBERS: {groupId: string; removedMembs: {userId: string}[]};
  UPDATE_GROUP_MEMB_INFOS: {groupId: string; userId: string; membInfo: MemberUpdate};
  ADD_USER_PERM_OF_GROUP: {groupId: string; userId: string; userPerm: {[permission: string]: boolean}};
  ADD_GROUP_ADMINS: {
    groupId: string;
    userIds?: string[];
    memberIds?: (string | undefined)[];
    members?: GroupMember[];
    pagingMode?: PagingMode;
  };
  REMOVE_GROUP_ADMINS: {groupId: string; userIds?: string[]; memberIds?: (string | undefined)[]};
  ADD_GROUP_SPECIAL_MEMBERS: {groupId: string; userIds: string[]};
  REMOVE_GROUP_SPECIAL_MEMBERS: {groupId: string; userIds: string[]};
  ADD_GROUP_SPECIAL_USERS: {
    groupId: string;
    userIds: string[];
    totalCnt: number;
    contributeCnts?: {[userId: string]: number};
    rankValue?: {[userId: string]: number};
    pagingMode?: PagingMode;
  };
  ADD_GROUP_PUBLISH_COUNT_USERS: {
    groupId: string;
    period: string;
    totalCnt: number;
    userIdAndCounts: {id: string; count: number}[];
    pagingMode?: PagingMode;
  };
  ADD_USER_PENNAME_OF_GROUP: {groupId: string; penNameInfos: {userId?: string; penName?: string}[]};
  FETCH_GROUP_SPECIAL_NUMER: {id: string; pubCnt: number; socialCnt: number} | undefined;
  FETCH_GROUP_RECOMMEND_TEACHERS: {
    groupId: string;
    teacherInfos: {userId: string; intro?: string}[];
    totalCnt?: number;
    pagingMode?: PagingMode;
  };
}

interface PlateAndActivityPayloads {
  SET_PLATE_LIST: {plateType: string; plateList?: {[category: string]: PlateCategory}; expiredFlag?: boolean};
  ADD_ACTIVITY_INFO: {groupId: string; activityInfo: Partial<ActivityInfoFields>};
  UPDATE_ACTIVITY_INFO: {
    groupId?: string;
    clearMyContributeList?: boolean;
    /** Sets `myContributeCnt` to `totalCnt`. */
    isUpdateMyContributeCnt?: boolean;
    totalCnt?: number;
    /** Counts one more article that the current user has contributed. */
    isUpdateCnt?: boolean;
    /** With `isUpdateCnt`: also raises the `articleCnt` of the group. */
    isUpdateArticleCnt?: boolean;
    isGlobal?: boolean;
    isUpdatePublishGroups?: boolean;
    ctrbTags?: string[];
  };
  SET_ACTIVITY_FEEDS: {
    groupId: string;
    reviewStatus?: string;
    sortBy?: string;
    feedInfos: {feedId: string; contributedAt?: string}[];
    totalCnt?: number;
    ctrbUserCnt?: number;
    pagingMode?: PagingMode;
  };
  ADD_ACTIVITY_FEED: {groupId: string; feedId: string};
  DELETE_ACTIVITY_FEED: {groupId: string; feedId: string};
  ADD_MY_CONTRIBUTE_LIST: {groupId: string; feedList: ContributedFeed[]; page?: number};
  FETCH_USER_ACTIVITIES: {
    userId: string;
    groupIds: string[];
    totalCnt?: number;
    pagingMode?: PagingMode;
    groups?: GroupUpdate[];
  };
}

interface SchoolPayloads {
  ADD_SCHOOL_INFOS: {schoolList?: (SchoolUpdate | undefined)[]};
  ADD_SCHOOL_SQUARE_BANNER: {banners?: Banner[]};
  ADD_SCHOOL_DOMAIN_INFOS: {schoolDomainInfos: SchoolDomain[]};
  ADD_SCHOOL_NEW_STAR: {star: StarSchool; groupId: string};
  ADD_STAR_LIST: {starList: StarSchool[]; pagingMode?: PagingMode};
  FETCH_CURRENT_STAR: {star: StarSchool};
  UPDATE_STAR_BASIC_INFO: {starId: string; desc: string};
  UPDATE_SEARCH_RESULT: {
    data: {schoolInfo: SchoolUpdate; starSchoolDetailInfo?: FoundSchool['starSchoolDetailInfo']}[];
  };
}

/**
 * Identifies a list of group ids in the store: `listPropName` is a field of `GroupState`, `middlePath` the keys below
 * it, such as a user id.
 */
interface GroupIdList {
  groupIds: (string | {groupId: string})[];
  listPropName: 'userGroups' | 'userClassGroups' | 'toppedGroups' | 'taggedGroups' | 'groupList' | 'userGroupRelation';
  middlePath?: (string | undefined)[];
}

interface GroupIdListPayloads {
  SET_GROUP_ID_LIST: GroupIdList;
  ADD_INTO_GROUP_ID_LIST: GroupIdList & {pagingMode?: PagingMode};
  DELETE_FROM_GROUP_ID_LIST: GroupIdList;
  ADD_USER_GROUP_LIST: {userId: string; groupIds: string[]; groupType: string};
}

interface Inbox {
  userId: string;
  inboxType: string;
  feedType?: string;
  searchKey?: string;
  statusIds: string[];
  pagingMode?: PagingMode;
}

/** Identifies a corpus (`corpusType` "topic"), or a class's homework of one week ("weekly"). */
export interface CorpusRef {
  corpusType?: string;
  corpusId?: string;
  groupId?: string;
  year?: number | string;
  month?: number | string;
  week?: number | string;
}

interface StatusListPayloads {
  ADD_SOCIAL_STATUS: Inbox;
  ADD_SOCIAL_FILTER_GROUP_STATUS: Inbox & {groupId?: string};
  DELETE_SOCIAL_STATUS: {
    userId?: string;
    inboxType?: string;
    isReceiver?: boolean;
    statuses: {statusId: string; feedType?: string}[];
  };
  ADD_GROUP_CORPUS_STATUS: CorpusRef & {markup?: number; statusIds: string[]; pagingMode?: PagingMode};
  UPDATE_GROUP_FEED_MARKUP: CorpusRef & {
    statusId?: string;
    markup?: number;
    customMarkup?: string[];
    feedMarkups?: {value: number}[];
  };
  UPDATE_CORPUS_SOCIAL_DATA: CorpusRef & {statusId: string; markup?: number};
  UPDATE_ALL_SOCIAL_DATA: {statusId?: string};
  ADD_USER_GROUP_HOMEWORK_FEEDS: {groupId: string; userId: string; statusIds: string[]; pagingMode?: PagingMode};
  ADD_GROUP_HOMEWORK_FEEDS: {groupId: string; markup?: number; statusIds: string[]; pagingMode?: PagingMode};
  SET_GROUP_STATUS_RANK_DATA: {groupId: string; rule: string; period: string; feedIds: string[]};
}

interface ApplicationPayloads {
  ADD_USER_PROCESSES: {
    userId: string;
    processType?: string;
    datas: StatusItem[];
    pagingMode?: PagingMode;
  };
  ADD_GROUP_CONTRIBUTE_APPLIES: {
    groupId: string;
    applyStatus?: string;
    filterBy?: string;
    statusInfos: {statusId?: string; feedId?: string; isRecommended?: boolean}[];
    pagingMode?: PagingMode;
  };
  FORGET_GROUP_REQUESTS: {groupId: string};
  DELETE_GROUP_CONTRIBUTE_APPLY: {groupId: string; statusId?: string};
  UPDATE_GROUP_RECOMMEND_FEEDIDS: {groupId: string; feedIds: string[]; operType: 'add' | 'delete'};
  REVOKE_APPLY_REJECT_STATUS: {groupId: string; statusId: string; userId?: string};
  ADD_GROUP_PROCESS_COUNTS: {
    groupId: string;
    joinGroupCount?: number;
    contributeCount?: number;
  };
  ADD_GROUP_FEEDS_APPLY_STATUS: {groupId: string; applyStatusList: {feedId: string; applyStatus?: ApplyStatus}[]};
  FETCH_I_CAN_MANAGE_GROUP: {
    userId: string;
    groupIdAndDatas?: {id: string; verifingCount?: number}[];
    totalCnt?: number;
    isShowButton?: boolean;
  };
  USER_APPROVING_COUNT_SUB: {groupId?: string; userId?: string};
  GET_GROUP_APPROVING_COUNT: {groupId: string; userId: string; count: number};
}

declare module '@/packages/common/actions' {
  interface ActionPayloads
    extends GroupPayloads,
      MemberPayloads,
      PlateAndActivityPayloads,
      SchoolPayloads,
      GroupIdListPayloads,
      StatusListPayloads,
      ApplicationPayloads {}
}
