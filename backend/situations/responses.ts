import {GIFTS as PRICES} from '@/packages/common/contract/feeds';
import type {Database} from '../database';
import {idOf} from '../ids';
import {daysAgo} from '../times';
import {feedId} from './articles';
import {COMMENTS, FAVOURITES, GIFTS, REVIEWS} from './responseData';

interface Review {
  /** Of the article. */
  title: string;
  from: string;
  /** Stars. */
  score: number;
  text: string;
}

export function review(db: Database, {title, from, score, text}: Review, createdAt: string) {
  const creator = idOf(from);
  const {objectId: article} = db.create('Article', {
    title: '',
    abstract: text,
    content: text,
    cover: '',
    wordCount: text.length,
    tags: [],
    atUsers: [],
    active: 1,
    creator,
    createdAt,
  });
  const objectId = idOf(`review:${from}:${title}`);
  return db.create('Review', {
    objectId,
    parent: feedId(title),
    creator,
    article,
    score,
    atUsers: [],
    pubTime: createdAt,
    createdAt,
  });
}

/** What readers left under the articles. */
export function responses(db: Database) {
  for (const [title, readers] of Object.entries(FAVOURITES)) {
    readers.forEach((reader, index) => {
      const user = idOf(reader);
      db.create('FeedFav', {feed: feedId(title), user, createdAt: daysAgo(1 + index)});
      db.create('Like', {parent: feedId(title), user, createdAt: daysAgo(1 + index)});
    });
  }
  GIFTS.forEach(([title, from, gift], index) => {
    const feed = db.need('Feed', feedId(title));
    const given = {gift, likeDegree: PRICES[gift].point, sender: idOf(from), receiver: feed.creator};
    db.create('LikeDetail', {...given, feed: feed.objectId, createdAt: daysAgo(0.5 + index * 0.4)});
  });
  REVIEWS.forEach(([title, from, score, text], index) => {
    const {objectId: parent} = review(db, {title, from, score, text}, daysAgo(0.4 + index * 0.5));
    db.create('Like', {parent, user: db.need('Feed', feedId(title)).creator, createdAt: daysAgo(0.4 + index * 0.5)});
  });
  COMMENTS.forEach(([title, from, text, replies = []], index) => {
    const rootId = feedId(title);
    const objectId = idOf(`comment:${text}`);
    const shared = {rootId, rootType: 'feed' as const, atUsers: []};
    const days = 0.3 + index * 0.35;
    const comment = {...shared, objectId, parentId: rootId, parentType: 'feed' as const, creator: idOf(from)};
    db.create('Comment', {...comment, text, abstract: text, createdAt: daysAgo(days)});
    replies.forEach(([writer, reply], position) => {
      const below = {...shared, parentId: objectId, parentType: 'comment' as const, creator: idOf(writer)};
      const createdAt = daysAgo(days - (position + 1) * 0.05);
      db.create('Comment', {...below, text: reply, abstract: reply, replyTo: idOf(from), createdAt});
      db.create('Like', {parent: objectId, user: idOf(writer), createdAt});
    });
  });
}
