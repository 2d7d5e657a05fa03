import type {
  AuthorSummary,
  FeedRecordData,
  FeedRow,
  Ptr,
  RawArticle,
  RawComment,
  RawFeed,
  RawFeedLight,
  RawLikeDetail,
  RawReview,
  RawStatus,
  RawStatusMetadata,
  TimelineEntry,
  TimelineEntryType,
} from '@/packages/common/contract/feedShapes';
import type {ReadContext} from '../context';
import type {Row} from '../database';
import {penNameIn} from '../groups/members';
import {contributionsOfFeed} from '../groups/placements';
import {distinct} from '../paging';
import {rawUser} from '../people/responses';
import {pick} from '../pick';
import {shownAuthor} from './access';
import {feedCounts, scoreInGroup} from './counts';
import {draftOf} from './texts';

type Feed = Row<'Feed'>;

const ptr = (objectId: string): Ptr => ({objectId});
const optionalPtr = (objectId?: string) => (objectId ? ptr(objectId) : undefined);

const FIELDS = [
  'feedType',
  'title',
  'cover',
  'category',
  'subCategory',
  'tags',
  'ctrbTags',
  'privacy',
  'isGlobal',
  'anonymousFlag',
  'active',
  'createdAt',
  'pubTime',
] as const satisfies (keyof Feed)[];

function feedFields({db}: ReadContext, feed: Feed) {
  const {objectId, active, abstract} = feed;
  const comments = db.find('Comment', {rootId: objectId});
  const replyTime = comments
    .map(({createdAt}) => createdAt)
    .sort()
    .at(-1);
  return {
    ...pick(feed, FIELDS),
    abstract: active === 1 ? abstract : '',
    replyTime,
    ...feedCounts(db, feed),
  };
}

const postedGroups = ({db}: ReadContext, feedId: string) =>
  contributionsOfFeed(db, feedId).flatMap(({group}) => group ?? []);

/** The fields that `rawFeed` and `rawFeedLight` have in common. */
const rawFields = (reader: ReadContext, feed: Feed) => ({
  ...feedFields(reader, feed),
  objectId: feed.objectId,
  updatedAt: feed.updatedAt,
  creator: ptr(shownAuthor(reader, feed)),
  article: optionalPtr(feed.article),
  articles: feed.articles.map(ptr),
  likeUsers: likers(reader, feed.objectId).map(ptr),
  postedGroups: postedGroups(reader, feed.objectId).map(id => ({id})),
});

export const likers = ({db}: ReadContext, parent: string) => db.find('Like', {parent}).map(({user}) => user);

const ownDraft = ({db, me}: ReadContext, {objectId}: Feed) => draftOf(db, objectId, me?.objectId)?.objectId;

export const rawFeed = (reader: ReadContext, feed: Feed): RawFeed => ({
  ...rawFields(reader, feed),
  draft: optionalPtr(ownDraft(reader, feed)),
  relatedActivity: optionalPtr(feed.relatedActivity),
  homeworkOwners: feed.homeworkOwners.map(id => ({id})),
});

export const rawFeedLight = (reader: ReadContext, feed: Feed): RawFeedLight => ({
  ...rawFields(reader, feed),
  draftArticleId: ownDraft(reader, feed),
  relatedActivityId: feed.relatedActivity,
  homeworkOwners: feed.homeworkOwners,
});

/** Like `rawFeed`, but with `id` and plain ids instead of `objectId` and pointers. */
export const feedRecordData = (reader: ReadContext, feed: Feed): FeedRecordData => ({
  ...feedFields(reader, feed),
  id: feed.objectId,
  creatorId: shownAuthor(reader, feed),
  articleId: feed.article ?? '',
  relatedActivityId: feed.relatedActivity,
  postedGroups: postedGroups(reader, feed.objectId),
  homeworkOwners: feed.homeworkOwners,
});

/** A version of an article's text. Without `withContent` its content and abstract are empty. */
export function rawArticle(
  reader: ReadContext,
  articleId: string,
  feed?: Feed,
  withContent = feed?.active !== 2,
): RawArticle {
  const article = reader.db.getOrThrow('Article', articleId);
  const creator = feed?.creator === article.creator ? shownAuthor(reader, feed) : article.creator;
  return {...article, creator: ptr(creator), ...(!withContent && {content: '', abstract: ''})};
}

export function authorSummary({db}: Pick<ReadContext, 'db'>, userId: string): AuthorSummary {
  const {objectId, detail, ...user} = db.getOrThrow('_User', userId);
  return {
    id: objectId,
    detailId: detail,
    ...pick(user, ['nickname', 'avatar', 'type', 'gender']),
    ...pick(db.getOrThrow('UserDetail', detail), ['school', 'grade', 'classNo']),
  };
}

/** A row in a list of articles. For lists of a group, `status` is the article's entry in that group. */
export function feedListRow(reader: ReadContext, feed: Feed, status?: Row<'Status'>): FeedRow {
  const creatorId = shownAuthor(reader, feed);
  const row = {
    feedId: feed.objectId,
    feed: feedRecordData(reader, feed),
    creator: authorSummary(reader, creatorId),
    creatorId,
  };
  if (!status) return row;
  const {db} = reader;
  const metadata = db.get('StatusMetadata', status.metadata);
  return {
    ...row,
    penName: status.group && penNameIn(reader, status.group, creatorId),
    contributeTime: status.createdAt,
    statusId: status.objectId,
    metadataId: metadata?.objectId,
    metadata: metadata && rawMetadata(reader, metadata),
  };
}

export function rawReview({db}: ReadContext, review: Row<'Review'>, ownDraft = false): RawReview {
  const {objectId, parent, creator, article, draft} = review;
  const text = db.get('Article', ownDraft ? draft : article);
  const likeUsers = db.find('Like', {parent: objectId}).map(({user}) => ptr(user));
  return {
    ...pick(review, ['objectId', 'score', 'atUsers', 'pubTime', 'createdAt', 'updatedAt']),
    parent: ptr(parent),
    creator: ptr(creator),
    article: optionalPtr(article),
    draft: ownDraft ? optionalPtr(draft) : undefined,
    abstract: text?.abstract ?? '',
    hasContent: Boolean(text?.content),
    likeUsers,
    likeCount: likeUsers.length,
    commentCount: db.count('Comment', {rootId: objectId}),
  };
}

export function rawComment({db}: ReadContext, comment: Row<'Comment'>): RawComment {
  const {objectId, parentId, creator, replyTo} = comment;
  const likeUsers = db.find('Like', {parent: objectId}).map(({user}) => ptr(user));
  return {
    ...pick(comment, ['objectId', 'text', 'abstract', 'parentType', 'atUsers', 'createdAt']),
    parent: ptr(parentId),
    creator: ptr(creator),
    replyTo: optionalPtr(replyTo),
    likeUsers,
    likeCount: likeUsers.length,
    commentCount: db.count('Comment', {parentId: objectId}),
  };
}

export function rawLikeDetail({feed, sender, receiver, ...detail}: Row<'LikeDetail'>): RawLikeDetail {
  return {...detail, feed: ptr(feed), sender: ptr(sender), receiver: ptr(receiver)};
}

/** Returns a function that replaces the id of an anonymous author, and returns other ids unchanged. */
function hideAnonymousAuthor(reader: ReadContext, feedId: string) {
  const feed = reader.db.get('Feed', feedId);
  return (id: string) => (feed?.creator === id ? shownAuthor(reader, feed) : id);
}

export function rawStatus(reader: ReadContext, status: Row<'Status'>): RawStatus {
  const shown = hideAnonymousAuthor(reader, status.content);
  return {
    ...pick(status, ['objectId', 'type', 'inboxType', 'messageId', 'createdAt', 'updatedAt']),
    content: ptr(status.content),
    source: ptr(shown(status.source)),
    contributor: status.contributor ? ptr(shown(status.contributor)) : undefined,
    group: optionalPtr(status.group),
    metadata: optionalPtr(status.metadata),
  };
}

export function rawMetadata(reader: ReadContext, row: Row<'StatusMetadata'>): RawStatusMetadata {
  const {approver, sourceGroup, scoreTime: _scoreTime, ...metadata} = row;
  return {
    ...metadata,
    score: scoreInGroup(reader.db, row),
    userIds: metadata.userIds.map(hideAnonymousAuthor(reader, metadata.contentId)),
    approver: optionalPtr(approver),
    sourceGroup: optionalPtr(sourceGroup),
  };
}

/** What a timeline entry says about the user who caused it. */
const TIMELINE_TEXTS: Record<TimelineEntryType, string> = {
  postFeed: '发布了文章',
  repostFeed: '转发了文章',
  reviewAndRepostFeed: '点评并转发了文章',
  commentAndRepostFeed: '评论并转发了文章',
  recommendAndRepostFeed: '推荐了文章',
  contributeAndRepostFeed: '收录了文章',
};

export function timelineEntry({db, me}: ReadContext, status: Row<'Status'>): TimelineEntry {
  const {objectId: id, content, source, group, message = '', atUsers = [], messageId = 0, createdAt} = status;
  const type = status.type as TimelineEntryType;
  const likes = db.find('Like', {parent: id});
  return {
    id,
    type,
    feedId: content,
    sourceId: source,
    groupId: group,
    message,
    atUsers,
    timelineTypeText: TIMELINE_TEXTS[type] ?? '',
    messageId,
    likeFlag: likes.some(({user}) => user === me?.objectId),
    likeCount: likes.length,
    commentCount: db.count('Comment', {parentId: id}),
    totalCommentCount: db.count('Comment', {rootId: id}),
    createdAt,
  };
}

export const rawUsers = (reader: ReadContext, ids: string[]) => distinct(ids).map(id => rawUser(reader, id));

export const authorsOf = (reader: ReadContext, feeds: Feed[]) =>
  rawUsers(
    reader,
    feeds.map(feed => shownAuthor(reader, feed)),
  );
