import type {Database} from '../database';
import {removeComment} from './comments';

const removeAll = <C extends 'Like' | 'LikeDetail' | 'Reward' | 'FeedFav' | 'FeedLock' | 'Status' | 'StatusMetadata'>(
  db: Database,
  className: C,
  match: Parameters<typeof db.find<C>>[1],
) => {
  for (const {objectId} of db.find(className, match)) db.remove(className, objectId);
};

/** With its text, draft, comments and likes. */
export function removeReview(db: Database, reviewId: string) {
  const {article, draft} = db.need('Review', reviewId);
  for (const text of [article, draft]) if (text) db.remove('Article', text);
  for (const {objectId} of db.find('Comment', {parentId: reviewId})) removeComment(db, objectId);
  removeAll(db, 'Like', {parent: reviewId});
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
  removeAll(db, 'Like', {parent: feedId});
  removeAll(db, 'LikeDetail', {feed: feedId});
  removeAll(db, 'Reward', {feed: feedId});
  removeAll(db, 'FeedFav', {feed: feedId});
  removeAll(db, 'FeedLock', {feed: feedId});
  removeAll(db, 'StatusMetadata', {contentId: feedId});
  removeAll(db, 'Status', {content: feedId});
  db.remove('Feed', feedId);
}
