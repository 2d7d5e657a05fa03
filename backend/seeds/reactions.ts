import {GIFTS as PRICES} from '@/packages/common/contract/feeds';
import type {Database} from '../database';
import {groupsManagedBy} from '../groups/members';
import {idFromName} from '../ids';
import {hoursLater, replyTimes, sometimeSince} from '../times';
import {feedId} from './articles';
import {COMMENTS, FAVOURITES, GIFTS, REVIEWS} from './reactionData';

interface Review {
  /** The title of the reviewed article. */
  title: string;
  from: string;
  /** In stars, from 1 to 5. */
  score: number;
  text: string;
}

export function createReview(db: Database, {title, from, score, text}: Review, createdAt: string) {
  const creator = idFromName(from);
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
  const objectId = idFromName(`review:${from}:${title}`);
  return db.create('Review', {
    objectId,
    parent: feedId(title),
    creator,
    article,
    score,
    runs: groupsManagedBy(db, creator),
    atUsers: [],
    pubTime: createdAt,
    createdAt,
  });
}

/** Creates what readers left under the articles: favourites, likes, gifts, reviews and comments. */
export function seedReactions(db: Database) {
  for (const [title, readers] of Object.entries(FAVOURITES)) {
    const {objectId: feed, pubTime} = db.getOrThrow('Feed', feedId(title));
    for (const reader of readers) {
      const user = idFromName(reader);
      const createdAt = sometimeSince(pubTime, reader);
      db.create('FeedFav', {feed, user, createdAt});
      db.create('Like', {parent: feed, user, createdAt});
    }
  }
  for (const [title, from, gift] of GIFTS) {
    const feed = db.getOrThrow('Feed', feedId(title));
    const given = {gift, likeDegree: PRICES[gift].point, sender: idFromName(from), receiver: feed.creator};
    db.create('LikeDetail', {...given, feed: feed.objectId, createdAt: sometimeSince(feed.pubTime, gift + from)});
  }
  for (const [title, from, score, text] of REVIEWS) {
    const {creator: user, pubTime} = db.getOrThrow('Feed', feedId(title));
    const {objectId: parent, createdAt} = createReview(
      db,
      {title, from, score, text},
      sometimeSince(pubTime, title + from),
    );
    db.create('Like', {parent, user, createdAt: hoursLater(createdAt, 2)});
  }
  for (const [title, from, text, replies = []] of COMMENTS) {
    const {objectId: rootId, pubTime} = db.getOrThrow('Feed', feedId(title));
    const objectId = idFromName(`comment:${text}`);
    const shared = {rootId, rootType: 'feed' as const, atUsers: []};
    const comment = {...shared, objectId, parentId: rootId, parentType: 'feed' as const, creator: idFromName(from)};
    const said = db.create('Comment', {...comment, text, abstract: text, createdAt: sometimeSince(pubTime, text)});
    const turns = replyTimes(said.createdAt, replies.length, 1.3);
    replies.forEach(([writer, reply], index) => {
      const createdAt = turns[index];
      const below = {...shared, parentId: objectId, parentType: 'comment' as const, creator: idFromName(writer)};
      db.create('Comment', {...below, text: reply, abstract: reply, replyTo: idFromName(from), createdAt});
      db.create('Like', {parent: objectId, user: idFromName(writer), createdAt});
    });
  }
}
