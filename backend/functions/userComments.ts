import type {ReadContext} from '../context';
import type {Row} from '../database';
import {isoOf, sortNewestFirst} from '../paging';
import {canSee, shownAuthor} from '../writing/access';
import type {Handlers} from './handlers';

interface PageBefore {
  pageSize: number;
  maxTime: string | number | Date;
}

/** A page of rows created before `maxTime`, newest first. Rows that `show` leaves out don't count for `pageSize`. */
const pageBefore = <T extends {createdAt: string}, R>(
  rows: T[],
  {pageSize, maxTime}: PageBefore,
  show: (row: T) => R[],
): R[] =>
  sortNewestFirst(rows.filter(({createdAt}) => createdAt < isoOf(maxTime)))
    .flatMap(show)
    .slice(0, pageSize);

/** The article to which a comment or review belongs; undefined when the caller can't see it. */
function onFeed(reader: ReadContext, feedId: string) {
  const {db} = reader;
  const feed = db.get('Feed', feedId);
  if (!feed || !canSee(reader, feed)) return undefined;
  const parentCreator = shownAuthor(reader, feed);
  const {nickname} = db.getOrThrow('_User', parentCreator);
  return {feedId, feedTitle: feed.title, parentCreator, parentCreatorName: nickname};
}

function onGroup({db}: ReadContext, groupId: string) {
  const group = db.get('Group', groupId);
  if (!group) return undefined;
  const {creator, subType, name} = group;
  const {nickname} = db.getOrThrow('_User', creator);
  return {
    groupId,
    groupTitle: name,
    groupSubType: subType,
    parentCreator: creator,
    parentCreatorName: nickname,
  };
}

function shownComment(reader: ReadContext, comment: Row<'Comment'>) {
  const {objectId, creator, parentId, parentType, abstract, createdAt} = comment;
  if (parentType !== 'feed' && parentType !== 'group') return [];
  const parent = parentType === 'feed' ? onFeed(reader, parentId) : onGroup(reader, parentId);
  const {avatar} = reader.db.getOrThrow('_User', creator);
  const written = {commentId: objectId, commentCreator: creator, commentCreatorAvatar: avatar, abstract, createdAt};
  return parent ? [{...parent, ...written, parentType}] : [];
}

function shownReview(reader: ReadContext, {objectId, creator, parent, article, score, createdAt}: Row<'Review'>) {
  const {db} = reader;
  const text = db.get('Article', article);
  const feed = onFeed(reader, parent);
  const {avatar} = db.getOrThrow('_User', creator);
  const written = {reviewId: objectId, reviewCreator: creator, reviewCreatorAvatar: avatar, score, createdAt};
  return text && feed ? [{...feed, ...written, abstract: text.abstract}] : [];
}

export const userCommentFunctions = {
  wexaFetchCommentByUser: ({userId, ...older}, context) =>
    pageBefore(context.db.find('Comment', {creator: userId}), older, comment => shownComment(context, comment)),

  wexaFetchReviewByUser: ({userId, ...older}, context) =>
    pageBefore(context.db.find('Review', {creator: userId}), older, review => shownReview(context, review)),
} satisfies Handlers;
