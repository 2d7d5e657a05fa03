import type {FeedCounts, GiftCounts} from '@/packages/common/contract/feedShapes';
import type {Database, Row} from '../database';
import {groupsManagedBy} from '../groups/members';
import {sortHighestFirst, sum} from '../paging';
import './rows';

/** Published reviews only. */
export const reviewsOf = (db: Database, parent: string) => db.find('Review', {parent}).filter(({article}) => article);

export function scoreOf(db: Database, feedId: string): {score: number; totalScore: number} {
  const scores = reviewsOf(db, feedId).map(({score}) => score);
  const totalScore = sum(scores);
  return {totalScore, score: scores.length ? Math.round((totalScore / scores.length) * 10) / 10 : 0};
}

export const likeDegreeOf = (db: Database, feed: string) =>
  sum(db.find('LikeDetail', {feed}).map(({likeDegree}) => likeDegree));

export const rewardAmountOf = (db: Database, feed: string) => sum(db.find('Reward', {feed}).map(({amount}) => amount));

/** The forwards of an article: its timeline entries, except for its publication and its acceptance by columns. */
export const forwardEntriesOf = (db: Database, feedId: string) =>
  db
    .find('Status', {content: feedId, inboxType: 'timeline'})
    .filter(({type}) => type !== 'postFeed' && type !== 'contributeAndRepostFeed');

export function feedCounts(db: Database, {objectId, article, active, readCount}: Row<'Feed'>): FeedCounts {
  const reviews = reviewsOf(db, objectId);
  const commentCount = db.count('Comment', {rootId: objectId});
  const onReviews = sum(reviews.map(review => db.count('Comment', {rootId: review.objectId})));
  const {score, totalScore} = scoreOf(db, objectId);
  const likeDegree = likeDegreeOf(db, objectId);
  const counts = {
    likeCount: db.count('Like', {parent: objectId}),
    favCount: db.count('FeedFav', {feed: objectId}),
    repostCount: forwardEntriesOf(db, objectId).length,
    reviewCount: reviews.length,
    totalCommentCount: commentCount + onReviews,
  };
  return {
    ...counts,
    wordCount: active === 1 ? (db.get('Article', article)?.wordCount ?? 0) : 0,
    readCount,
    likeDegree,
    score,
    totalScore,
    commentCount,
    directCommentCount: db.count('Comment', {parentId: objectId}),
    totalSocialCount: counts.reviewCount + counts.totalCommentCount,
    rewardCount: db.count('Reward', {feed: objectId}),
    rewardAmount: rewardAmountOf(db, objectId),
    comprehensiveScore: totalScore * 10 + likeDegree + sum(Object.values(counts)),
  };
}

export function giftCounts(db: Database, feed: string): GiftCounts {
  const gifts = db.find('LikeDetail', {feed});
  const countOf = (wanted: string) => gifts.filter(({gift}) => gift === wanted).length;
  return {
    heart: countOf('heart'),
    flower: countOf('flower'),
    dog: countOf('dog'),
    reward: db.count('Reward', {feed}),
  };
}

const POINTS_PER_STAR = 20;

/**
 * The article's score in a group. In a class, the stars of a review replace an older score, if the reviewer managed the
 * class at the time of the review.
 */
export function scoreInGroup(db: Database, metadata: Row<'StatusMetadata'>): number {
  const {score, scoreTime = '', contentId, groupId} = metadata;
  if (db.get('Group', groupId)?.subType !== 'classSite') return score;
  const byManagers = reviewsOf(db, contentId).filter(
    ({creator, pubTime, runs = groupsManagedBy(db, creator)}) => pubTime > scoreTime && runs.includes(groupId),
  );
  const [last] = sortHighestFirst(byManagers, ({pubTime}) => pubTime);
  return last ? last.score * POINTS_PER_STAR : score;
}
