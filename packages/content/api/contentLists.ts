import {createCacheableCall, createCloudCall} from '@/packages/common/cloud/calls';
import type {AnswerOf} from '@/packages/common/contract';
import type {
  FollowedArticleRow,
  FollowedColumnRow,
  PinnedFeedRow,
  RankRow,
  RecommendedFeedRow,
} from '@/packages/common/contract/contentLists';
import type {AuthorSummary} from '@/packages/common/contract/feedShapes';
import {
  array,
  count,
  id,
  isObject,
  number,
  object,
  parse,
  rowsOf,
  type Schema,
  text,
  time,
} from '@/packages/common/schemas';
import type {IncomingRow} from '../model/actionTypes/lists';
import {Feed} from '../model/records/feed/Feed';
import {StatusMetadata} from '../model/records/feed/Status';
import {Group} from '../model/records/group/Group';

export const fetchRankDatas = createCacheableCall('wexaFetchRankDatas');
export const fetchRecommendDatas = createCacheableCall('wexaFetchRecommendDatas');
export const fetchContentFlowDatas = createCacheableCall('wexaFetchContentFlowDatas');
export const fetchGroupStickFeeds = createCacheableCall('wexaFetchGroupStickFeeds');
export const stickFeed = createCloudCall('wexaStickFeed');
export const unStickFeed = createCloudCall('wexaUnStickFeed');

/** Makes a `Schema` from the parser of a record. */
const recordSchema = (parse: (value: any) => object): Schema<any> => ({
  read: value => (isObject(value) ? parse(value) : undefined),
  defaultValue: undefined,
});

const feed = recordSchema(Feed.parseFeedPureObj);
const group = recordSchema(Group.parseGroupPureObject);
const metadata = recordSchema(value =>
  value instanceof StatusMetadata ? value : StatusMetadata.fromCloudFuncResult(value),
);

/** A user and his detail in one object. Depending on the list, the user's id is `id`, `objectId` or `userId`. */
export type ListRowAuthor = Partial<AuthorSummary> & {objectId?: string; userId?: string};

const creator = object<ListRowAuthor>({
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

/** A row of any list. Which fields it has depends on the list. */
export interface ParsedRow extends IncomingRow {
  metadata?: StatusMetadata;
  creator?: ListRowAuthor;
}

const listRow = object<Partial<RankRow | RecommendedFeedRow | PinnedFeedRow>>({
  feedId: id,
  feed,
  metadataId: id,
  metadata,
  creator: creator as Schema<any>,
  creatorId: id,
  penName: text,
  contributeTime: time,
  statusId: id,
  contributorId: id,
  contributorNickname: text,
  stickTime: time,
  stickUserId: id,
  // only in rankings of users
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
  // only in rankings of reviews and comments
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
  // only in rankings of groups
  groupId: id,
  name: text,
  coverImage: text,
  articleCnt: number,
}) as Schema<ParsedRow>;

/** Parses the rows of a list. Also accepts rows that are already parsed. */
export const parseListRows = (rows: readonly object[] | undefined): ParsedRow[] => parse(array(listRow), rowsOf(rows));

const followRow = object<Partial<FollowedArticleRow | FollowedColumnRow>>({
  type: text,
  feedId: id,
  feed,
  groupId: id,
  group,
  sortTime: time,
}) as Schema<IncomingRow>;

interface FollowAnswer {
  rows?: object[];
  nextMaxId?: number;
  statusCount?: number;
}

const followPage = ({rows, nextMaxId, statusCount}: FollowAnswer) => ({
  rows: parse(array(followRow), rowsOf(rows)),
  nextMaxId: parse(count, nextMaxId),
  statusCount: parse(count, statusCount),
});

// Not `createCacheableCall`: each request contains the last response's `nextMaxId`, so a cached response would never be used
// again.
export const fetchFolloweeStatus = createCloudCall(
  'wexaFetchUserTimelineWithGroup',
  ({datas, ...marks}: AnswerOf<'wexaFetchUserTimelineWithGroup'>) => followPage({rows: datas, ...marks}),
);
export const fetchUserTimeLineStatus = createCloudCall(
  'wexaFetchUserTimeLineStatus',
  ({feeds, ...marks}: AnswerOf<'wexaFetchUserTimeLineStatus'>) => followPage({rows: feeds, ...marks}),
);
