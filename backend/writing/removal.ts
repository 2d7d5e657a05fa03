import type {Database} from '../database';
import {removeComment} from './comments';

/** With its text, draft, comments and likes. */
export function removeReview(db: Database, reviewId: string) {
  const {article, draft} = db.need('Review', reviewId);
  for (const text of [article, draft]) if (text) db.remove('Article', text);
  for (const {objectId} of db.find('Comment', {parentId: reviewId})) removeComment(db, objectId);
  db.removeAll('Like', {parent: reviewId});
  db.remove('Review', reviewId);
}

/** The feed and everything that hangs on it. */
export function destroyFeed(db: Database, feedId: string) {
  const drafts = db.find('Status', {content: feedId}).flatMap(({draft}) => draft ?? []);
  for (const text of [...db.need('Feed', feedId).articles, ...drafts]) db.remove('Article', text);
  for (const {objectId} of db.find('Review', {parent: feedId})) {
    removeReview(db, objectId);
  }
  for (const {objectId} of db.find('Comment', {parentId: feedId})) removeComment(db, objectId);
  db.removeAll('Like', {parent: feedId});
  db.removeAll('LikeDetail', {feed: feedId});
  db.removeAll('Reward', {feed: feedId});
  db.removeAll('FeedFav', {feed: feedId});
  db.removeAll('FeedLock', {feed: feedId});
  db.removeAll('StatusMetadata', {contentId: feedId});
  db.removeAll('Status', {content: feedId});
  db.remove('Feed', feedId);
}
