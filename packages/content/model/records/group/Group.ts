import {List, Map, Record} from 'immutable';
import {getObjectId, hasObjectId} from '@/packages/common/objectIds';
import {fieldsOf, idList, storedFields} from '../feed/fields';
import {type Fields, isObject, pureFieldsOf} from './parsing';

/** Times are the backend's ISO texts. */
export const GroupRecordProps = {
  maleCnt: 0,
  tags: List<string>(),
  femaleCnt: 0,
  /** Of a school: its schoolfellows. */
  memberCnt: 0,
  articleCnt: 0,
  joinCnt: 0,
  id: undefined as string | undefined,
  name: undefined as string | undefined,
  desc: undefined as string | undefined,
  type: undefined as string | undefined,
  publicNotice: '',
  /** Ids of the latest feeds. */
  abstFeeds: List<string>(),
  /** The user that stands for the group; the group's inboxes are stored under its id. */
  abstUser: undefined as string | undefined,
  createdAt: undefined as string | undefined,
  creatorId: undefined as string | undefined,
  updatedAt: undefined as string | undefined,
  adminRole: undefined as string | undefined,
  memberRole: undefined as string | undefined,
  groupNotices: List<Map<string, any>>(),
  /** Ids of the feeds that are notices of the group. */
  groupNoticeFeeds: List<string>(),
  coverImage: undefined as string | undefined,
  backgroundCover: undefined as string | undefined,
  /** "plate", "campus", "event", "activity", "classSite" or "interest" (a column). */
  subType: undefined as string | undefined,
  feeds: List<any>(),
  approveFlag: false,
  session: List<any>(),
  readFlag: false,
  newMsgCnt: 0,
  newArticleCnt: 0,
  statData: undefined as Fields | undefined,
  /** Open applications, "approving_joinGroup" and "approving_contribute"; without an entry they were never fetched. */
  processCounts: Map<string, number>(),
  contributeRecords: List<any>(),
  /** User id of the class star. */
  siteStarMem: undefined as string | undefined,
  isTopped: false,
  commentCount: 0,
  directCommentCount: 0,
  totalCommentCount: 0,
  followerCount: 0,
  bannerImg: '',
  bannerImgWeb: '',
  relativePlate: undefined as string | undefined,
  replyTime: undefined as string | undefined,
  contributeTime: undefined as string | undefined,
  /** Of a class: the name of its school. */
  campus: undefined as string | undefined,
  schoolCode: undefined as string | undefined,
  inviteCode: undefined as string | undefined,
  classNo: undefined as string | undefined,
  groupNo: undefined as string | undefined,
  grade: undefined as string | undefined,
  status: undefined as string | undefined,
  startTime: undefined as string | undefined,
  endTime: undefined as string | undefined,
  preferAuditTime: undefined as string | undefined,
  columnType: undefined as string | undefined,
  activityType: undefined as string | undefined,
  adminCnt: 0,
  coverCssColor: undefined as string | undefined,
  classSiteCnt: undefined as number | undefined,
};

export type GroupFields = typeof GroupRecordProps;

/** Statistics come with the group or as a reference to where they are stored; the reference says nothing. */
const ownStatData = (value: any): Fields | undefined => (isObject(value) && !hasObjectId(value) ? value : undefined);

/** Some answers name the creator by a plain `creatorId`. */
const parse = (group: any): Partial<GroupFields> => ({
  ...fieldsOf(group, GroupRecordProps),
  abstUser: getObjectId(group?.abstUser),
  creatorId: getObjectId(group?.creator) ?? group?.creatorId,
  adminRole: getObjectId(group?.adminRole),
  memberRole: getObjectId(group?.membRole) ?? group?.memberRole,
  statData: ownStatData(group?.statData),
});

export class Group extends Record(GroupRecordProps, 'GroupRecord') {
  static fromCloudFuncResult(answer: any): Group {
    return new Group({
      ...parse(answer),
      id: hasObjectId(answer),
      articleCnt: answer?.articCnt || answer?.articleCnt,
      abstFeeds: idList(answer?.latestFeed),
    });
  }

  static fromLeanCloudObject(object: any): Group {
    const stored = storedFields(object);
    return new Group({
      ...parse(stored),
      articleCnt: stored.articCnt,
      abstFeeds: idList(object?.get?.('latestFeed')),
    });
  }

  static parseGroupPureObject(answer: unknown): Partial<GroupFields> {
    return pureFieldsOf(answer, GroupRecordProps, (key, value) => {
      if (key === 'objectId') return {id: value};
      if (key === 'articCnt') return {articleCnt: value};
      if (key === 'creator') return {creatorId: getObjectId(value)};
      if (key === 'membRole') return {memberRole: getObjectId(value)};
      if (key === 'abstUser' || key === 'adminRole') return {[key]: getObjectId(value)};
      if (key === 'latestFeed') return {abstFeeds: idList(value)};
      if (key === 'statData') return ownStatData(value) ? {statData: value} : {};
      return undefined;
    });
  }
}

export const GroupRecord = Group;
