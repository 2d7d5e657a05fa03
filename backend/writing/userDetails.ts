import type {RawUserDetail, UserCounts, UserWithDetail} from '@/packages/common/contract/shapes';
import type {ReadContext} from '../context';
import type {Database, Row} from '../database';
import {sum} from '../paging';
import {pointTotals} from '../people/points';
import {rawUser} from '../people/responses';
import {canSee, isPublicOriginal} from './access';
import {likeDegreeOf} from './counts';

/** The user's public original articles, without anonymous ones. */
export const publicOriginalsBy = (db: Database, creator: string): Row<'Feed'>[] =>
  db.find('Feed', {creator}).filter(feed => isPublicOriginal(feed) && !feed.anonymousFlag);

/** The user's published reviews of public original articles. */
const reviewsOfOriginalsBy = (db: Database, creator: string): Row<'Review'>[] =>
  db.find('Review', {creator}).filter(({article, parent}) => {
    const feed = db.get('Feed', parent);
    return article && feed && isPublicOriginal(feed);
  });

const wordsOf = (db: Database, texts: {article?: string}[]) =>
  sum(texts.map(({article}) => db.get('Article', article)?.wordCount ?? 0));

/** The user's statistics, computed with each call. Favourites that the reader may not see aren't counted. */
export function countsOf(reader: ReadContext, user: string): UserCounts {
  const {db} = reader;
  const favourites = db.find('FeedFav', {user}).map(({feed}) => feed);
  const feeds = publicOriginalsBy(db, user);
  const reviews = reviewsOfOriginalsBy(db, user);
  return {
    articleCnt: feeds.length,
    wordCnt: wordsOf(db, feeds),
    reviewCnt: reviews.length,
    reviewWordCount: wordsOf(db, reviews),
    likeCnt: sum(feeds.map(({objectId}) => db.count('Like', {parent: objectId}))),
    likeDegree: sum(feeds.map(({objectId}) => likeDegreeOf(db, objectId))),
    followerCnt: db.count('Follow', {followee: user}),
    followeeCnt: db.count('Follow', {follower: user}),
    followGroupCnt: db.count('GroupFollow', {user}),
    groupCnt: db.count('GroupMember', {user}),
    feedFavCnt: db.getAll('Feed', favourites).filter(feed => canSee(reader, feed)).length,
    totalCommentCnt: db.count('Comment', {rootId: user}),
    ...pointTotals(db, user),
  };
}

export function rawUserDetail(reader: ReadContext, detailId: string): RawUserDetail {
  const {db, me} = reader;
  const {
    inviteCode,
    lastReadTime,
    group,
    userId = '',
    updatedAt,
    createdAt,
    ...fields
  } = db.getOrThrow('UserDetail', detailId);
  return {
    ...fields,
    userId,
    group: group.map(objectId => ({objectId})),
    ...countsOf(reader, userId),
    ...(userId === me?.objectId && {inviteCode, lastReadTime}),
  };
}

export function userWithDetail(reader: ReadContext, userId: string): UserWithDetail {
  const user = rawUser(reader, userId);
  return {...user, detail: rawUserDetail(reader, user.detail.objectId)};
}
