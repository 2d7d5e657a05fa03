import {fromJS, Map, Record} from 'immutable';
import type {FoundGroup, RawGroup} from '@/packages/common/contract/groupShapes';
import {fieldsFrom, type PartialResponse, props, recordFrom} from '@/packages/common/fields';
import {
  anything,
  count,
  dictionary,
  flag,
  id,
  ids,
  list,
  number,
  type Schema,
  text,
  textOrEmpty,
  time,
} from '@/packages/common/schemas';
import {backendObjectFields} from '../feed/fields';
import {notice} from './GroupNotice';
import {statistics} from './parsing';

/** Turns the result of a schema into an immutable map. */
const mapOf = <T extends object>({read}: Schema<T>): Schema<Map<string, any>> => ({
  read(value) {
    const fields = Map.isMap(value) ? value : read(value);
    return fields && (fromJS(fields) as Map<string, any>);
  },
  defaultValue: Map(),
});

export const GroupRecordProps = props({
  maleCnt: count,
  tags: list(text),
  femaleCnt: count,
  /** For schools, the number of their users. */
  memberCnt: count,
  articleCnt: count,
  joinCnt: count,
  id,
  name: text,
  desc: text,
  type: text,
  publicNotice: textOrEmpty,
  /** The ids of the latest feeds. */
  abstFeeds: ids,
  /** The user id of the group's own account, which owns the group's inboxes. */
  abstUser: id,
  createdAt: time,
  creatorId: id,
  updatedAt: time,
  adminRole: id,
  memberRole: id,
  groupNotices: list(mapOf(notice)),
  /** The ids of the articles that are notices of the group. */
  groupNoticeFeeds: ids,
  coverImage: text,
  backgroundCover: text,
  /** "plate", "campus", "event", "activity", "classSite" or "interest" (a column). */
  subType: text,
  feeds: list(anything),
  approveFlag: flag,
  session: list(anything),
  readFlag: flag,
  newMsgCnt: count,
  newArticleCnt: count,
  statData: statistics,
  /**
   * The numbers of open requests, under "approving_joinGroup" and "approving_contribute". Missing until they are
   * loaded.
   */
  processCounts: mapOf(dictionary(number)) as Schema<Map<string, number>>,
  contributeRecords: list(anything),
  /** The user id of the class star. */
  siteStarMem: id,
  isTopped: flag,
  commentCount: count,
  directCommentCount: count,
  totalCommentCount: count,
  followerCount: count,
  bannerImg: textOrEmpty,
  bannerImgWeb: textOrEmpty,
  relativePlate: text,
  replyTime: time,
  contributeTime: time,
  /** For classes, the name of the school. */
  campus: text,
  schoolCode: text,
  inviteCode: text,
  classNo: text,
  groupNo: text,
  grade: text,
  status: text,
  startTime: time,
  endTime: time,
  preferAuditTime: text,
  columnType: text,
  activityType: text,
  adminCnt: count,
  coverCssColor: text,
  classSiteCnt: number,
});

export type GroupFields = typeof GroupRecordProps;

/** `statData` holds the statistics or a pointer to them. */
type Answer = PartialResponse<Omit<RawGroup, 'statData'> | Omit<FoundGroup, 'statData'>> & {statData?: object};

const renames = {
  objectId: 'id',
  creator: 'creatorId',
  membRole: 'memberRole',
  latestFeed: 'abstFeeds',
  articCnt: 'articleCnt',
  followCnt: null,
  applyStatus: null,
} as const;

/** `articCnt` and `articleCnt` mean the same, but some responses have only one of them. */
const withOneCount = (group?: Answer): Answer => ({
  ...group,
  articCnt: group?.articCnt || (group?.articleCnt ?? group?.articCnt),
});

/** The fields of a group from a response, with `tags` as an array. */
export type GroupRow = Omit<Partial<GroupFields>, 'tags'> & {tags?: string[]};

export class Group extends Record(GroupRecordProps, 'GroupRecord') {
  static fromCloudFuncResult(answer: Answer): Group {
    return recordFrom(Group, withOneCount(answer), GroupRecordProps, renames);
  }

  static fromLeanCloudObject(object: any): Group {
    return Group.fromCloudFuncResult(backendObjectFields(object));
  }

  static parseGroupPureObject(answer?: Answer): GroupRow {
    const {tags, ...fields} = fieldsFrom(withOneCount(answer), GroupRecordProps, renames);
    return {...fields, ...(tags && {tags: tags.toArray()})};
  }
}

export const GroupRecord = Group;
