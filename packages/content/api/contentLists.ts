import {calling, reading} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {
  ColumnRow,
  RankRow,
  RecommendedRow,
  StickRow,
  UserArticleRow,
} from '@/packages/common/contract/contentLists';
import type {RowCreator} from '@/packages/common/contract/feedShapes';
import {array, count, id, isObject, type Kind, number, object, rowsOf, take, text, time} from '@/packages/common/kinds';
import type {IncomingRow} from '../model/actionTypes/lists';
import {Feed} from '../model/records/feed/Feed';
import {StatusMetadata} from '../model/records/feed/Status';
import {Group} from '../model/records/group/Group';

export const fetchRankDatas = reading('wexaFetchRankDatas');
export const fetchRecommendDatas = reading('wexaFetchRecommendDatas');
export const fetchContentFlowDatas = reading('wexaFetchContentFlowDatas');
export const fetchGroupStickFeeds = reading('wexaFetchGroupStickFeeds');
export const stickFeed = calling('wexaStickFeed');
export const unStickFeed = calling('wexaUnStickFeed');

/** A part that a record's own parser reads. */
const part = (parse: (value: any) => object): Kind<any> => ({
  read: value => (isObject(value) ? parse(value) : undefined),
  none: undefined,
});

const feed = part(Feed.parseFeedPureObj);
const group = part(Group.parseGroupPureObject);
const metadata = part(value => (value instanceof StatusMetadata ? value : StatusMetadata.fromCloudFuncResult(value)));

/** User and detail in one; some rows name the user's id otherwise. */
export type ListCreator = Partial<RowCreator> & {objectId?: string; userId?: string};

const creator = object<ListCreator>({
  id,
  objectId: id,
  userId: id,
  detailId: id,
  nickname: text,
  avatar: text,
  type: text,
  gender: number,
  school: text,
  grade: text,
  classNo: text,
});

/** A row of any list; each kind of list has some of these. */
export interface ParsedRow extends IncomingRow {
  metadata?: StatusMetadata;
  creator?: ListCreator;
}

const listRow = object<Partial<RankRow | RecommendedRow | StickRow>>({
  feedId: id,
  feed,
  metadataId: id,
  metadata,
  creator: creator as Kind<any>,
  creatorId: id,
  penName: text,
  contributeTime: time,
  statusId: id,
  contributorId: id,
  contributorNickname: text,
  stickTime: time,
  stickUserId: id,
  // people
  userId: id,
  detailId: id,
  nickname: text,
  avatar: text,
  gender: number,
  type: text,
  school: text,
  grade: text,
  classNo: text,
  remark: text,
  articleCount: number,
  likeDegree: number,
  // reviews and comments
  reviewId: id,
  reviewCreator: id,
  reviewCreatorName: text,
  reviewCreatorAvatar: text,
  reviewCreatorGender: number,
  reviewCreatorType: text,
  commentId: id,
  commentCreator: id,
  commentCreatorName: text,
  commentCreatorAvatar: text,
  commentCreatorGender: number,
  commentCreatorType: text,
  feedTitle: text,
  feedCreator: id,
  feedCreatorName: text,
  abstract: text,
  rankCount: number,
  // groups
  groupId: id,
  name: text,
  coverImage: text,
  articleCnt: number,
}) as Kind<ParsedRow>;

/** Also of rows that were read before. */
export const parseListRows = (rows: readonly object[] | undefined): ParsedRow[] => take(array(listRow), rowsOf(rows));

const followRow = object<Partial<UserArticleRow | ColumnRow>>({
  type: text,
  feedId: id,
  feed,
  groupId: id,
  group,
  sortTime: time,
}) as Kind<IncomingRow>;

interface FollowAnswer {
  rows?: object[];
  nextMaxId?: number;
  statusCount?: number;
}

const followPage = ({rows, nextMaxId, statusCount}: FollowAnswer) => ({
  rows: take(array(followRow), rowsOf(rows)),
  nextMaxId: take(count, nextMaxId),
  statusCount: take(count, statusCount),
});

// Each page is asked for with the marks of the last one, so none is kept.
export const fetchFolloweeStatus = calling(
  'wexaFetchUserTimelineWithGroup',
  ({datas, ...marks}: AnswerOf<'wexaFetchUserTimelineWithGroup'>) => followPage({rows: datas, ...marks}),
);
export const fetchUserTimeLineStatus = calling(
  'wexaFetchUserTimeLineStatus',
  ({feeds, ...marks}: AnswerOf<'wexaFetchUserTimeLineStatus'>) => followPage({rows: feeds, ...marks}),
);
