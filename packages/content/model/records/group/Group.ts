import {fromJS, Map, Record} from 'immutable';
import type {GroupHit, RawGroup} from '@/packages/common/contract/groupShapes';
import {fieldsFrom, type Incoming, props, recordFrom} from '@/packages/common/fields';
import {
  anything,
  byKey,
  count,
  flag,
  id,
  ids,
  type Kind,
  list,
  number,
  text,
  time,
  words,
} from '@/packages/common/kinds';
import {storedFields} from '../feed/fields';
import {notice} from './GroupNotice';
import {statistics} from './parsing';

/** The same as an immutable map. */
const mapOf = <T extends object>({read}: Kind<T>): Kind<Map<string, any>> => ({
  read(value) {
    const fields = Map.isMap(value) ? value : read(value);
    return fields && (fromJS(fields) as Map<string, any>);
  },
  none: Map(),
});

/** Times are the backend's ISO texts. */
export const GroupRecordProps = props({
  maleCnt: count,
  tags: list(text),
  femaleCnt: count,
  /** Of a school: its schoolfellows. */
  memberCnt: count,
  articleCnt: count,
  joinCnt: count,
  id,
  name: text,
  desc: text,
  type: text,
  publicNotice: words,
  /** Ids of the latest feeds. */
  abstFeeds: ids,
  /** The user that stands for the group; the group's inboxes are stored under its id. */
  abstUser: id,
  createdAt: time,
  creatorId: id,
  updatedAt: time,
  adminRole: id,
  memberRole: id,
  groupNotices: list(mapOf(notice)),
  /** Ids of the feeds that are notices of the group. */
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
  /** Open applications, "approving_joinGroup" and "approving_contribute"; without an entry they were never fetched. */
  processCounts: mapOf(byKey(number)) as Kind<Map<string, number>>,
  contributeRecords: list(anything),
  /** User id of the class star. */
  siteStarMem: id,
  isTopped: flag,
  commentCount: count,
  directCommentCount: count,
  totalCommentCount: count,
  followerCount: count,
  bannerImg: words,
  bannerImgWeb: words,
  relativePlate: text,
  replyTime: time,
  contributeTime: time,
  /** Of a class: the name of its school. */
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

/** Statistics come with the group or as a reference to where they are stored. */
type Answer = Incoming<Omit<RawGroup, 'statData'> | Omit<GroupHit, 'statData'>> & {statData?: object};

const renames = {
  objectId: 'id',
  creator: 'creatorId',
  membRole: 'memberRole',
  latestFeed: 'abstFeeds',
  articCnt: 'articleCnt',
  followCnt: null,
  applyStatus: null,
} as const;

/** The two counts say the same, but for groups that know only one of them. */
const withOneCount = (group?: Answer): Answer => ({
  ...group,
  articCnt: group?.articCnt || (group?.articleCnt ?? group?.articCnt),
});

/** A group among the rows of a list. */
export type GroupRow = Omit<Partial<GroupFields>, 'tags'> & {tags?: string[]};

export class Group extends Record(GroupRecordProps, 'GroupRecord') {
  static fromCloudFuncResult(answer: Answer): Group {
    return recordFrom(Group, withOneCount(answer), GroupRecordProps, renames);
  }

  static fromLeanCloudObject(object: any): Group {
    return Group.fromCloudFuncResult(storedFields(object));
  }

  static parseGroupPureObject(answer?: Answer): GroupRow {
    const {tags, ...fields} = fieldsFrom(withOneCount(answer), GroupRecordProps, renames);
    return {...fields, ...(tags && {tags: tags.toArray()})};
  }
}

export const GroupRecord = Group;
