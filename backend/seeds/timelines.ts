import type {Database} from '../database';
import {placementsInGroup, recommend} from '../groups/placements';
import {idFromName} from '../ids';
import {notifyEverybody} from '../notices/notices';
import {daysAgo, hoursLater, momentsSince, sometimeSince} from '../times';
import {isPublicOriginal} from '../writing/access';
import {postTimelineEntry} from '../writing/timeline';
import {feedId} from './articles';
import {groupId} from './groups';
import {
  BROADCASTS,
  FORWARDS,
  MOST_FORWARDED,
  OTHER_FORWARDS,
  PINNED_ARTICLES,
  RECOMMENDATION_REASONS,
  WORD_CHAIN,
} from './timelineData';

/** Every fourth comment also appears in the timelines of its author's followers. */
const COMMENTS_PER_ENTRY = 4;

/** Adds all reviews and some comments to the timelines of their authors' followers. */
function answers(db: Database) {
  for (const {parent, creator, article, createdAt} of db.find('Review')) {
    const {abstract: message} = db.getOrThrow('Article', article);
    if (message) postTimelineEntry(db, 'reviewAndRepostFeed', parent, creator, {message, createdAt});
  }
  db.find('Comment', {parentType: 'feed'}).forEach(({parentId, creator, text: message, createdAt}, index) => {
    if (index % COMMENTS_PER_ENTRY === 0)
      postTimelineEntry(db, 'commentAndRepostFeed', parentId, creator, {message, createdAt});
  });
}

/** Adds the articles that a column has accepted to the timelines of its followers. */
function columns(db: Database) {
  for (const column of db.find('Group', {subType: 'interest'})) {
    for (const {content, createdAt} of placementsInGroup(db, column)) {
      postTimelineEntry(db, 'contributeAndRepostFeed', content, column.abstUser, {group: column.objectId, createdAt});
    }
  }
}

function forwards(db: Database) {
  for (const [title, from, message] of OTHER_FORWARDS) {
    const {objectId, pubTime} = db.getOrThrow('Feed', feedId(title));
    postTimelineEntry(db, 'repostFeed', objectId, idFromName(from), {
      message,
      createdAt: sometimeSince(pubTime, message),
    });
  }
  const {objectId: feed, pubTime} = db.getOrThrow('Feed', feedId(MOST_FORWARDED));
  const moments = momentsSince(pubTime, FORWARDS.length).reverse();
  const entries = FORWARDS.map(([from, message], index) =>
    postTimelineEntry(db, 'repostFeed', feed, idFromName(from), {message, createdAt: moments[index]}),
  );
  for (const {objectId: parent, createdAt} of entries) {
    FORWARDS.slice(0, 4).forEach(([user], index) => {
      db.create('Like', {parent, user: idFromName(user), createdAt: hoursLater(createdAt, 1 + index * 2)});
    });
  }
  const {objectId: parentId, createdAt: begun} = entries[1];
  const turns = momentsSince(begun, WORD_CHAIN.length).reverse();
  WORD_CHAIN.forEach((text, index) => {
    const under = {parentId, parentType: 'status', rootId: parentId, rootType: 'status'} as const;
    const creator = idFromName(FORWARDS[index % FORWARDS.length][0]);
    db.create('Comment', {...under, creator, text, abstract: text, atUsers: [], createdAt: turns[index]});
  });
}

/** Plates and columns recommend a few of their articles, schools many. */
function recommendations(db: Database) {
  const most = {plate: 5, interest: 2, campus: 24} as const;
  for (const [subType, count] of Object.entries(most)) {
    for (const group of db.find('Group', {subType: subType as keyof typeof most})) {
      const placed = placementsInGroup(db, group).filter(({content}) =>
        isPublicOriginal(db.getOrThrow('Feed', content)),
      );
      for (const {content, createdAt: taken} of placed.slice(0, count)) {
        const feed = db.getOrThrow('Feed', content);
        const createdAt = hoursLater(taken, 3);
        const message = RECOMMENDATION_REASONS[feed.title];
        recommend(db, feed, group, group.creator, message, {createdAt});
        if (subType !== 'plate') continue;
        const told = {message, group: group.objectId, createdAt};
        postTimelineEntry(db, 'recommendAndRepostFeed', feed.objectId, group.creator, told);
      }
    }
  }
}

/** Renumbers the timeline entries after number `before` in the order of their times. */
export function renumberEntries(db: Database, before = 0) {
  const entries = db.find('Status', ({inboxType, messageId = 0}) => inboxType === 'timeline' && messageId > before);
  entries.sort((one, other) => one.createdAt.localeCompare(other.createdAt));
  entries.forEach(({objectId}, index) => void db.update('Status', objectId, {messageId: before + index + 1}));
}

/** Creates forwards, recommendations, pinned articles and broadcasts. */
export function seedTimelines(db: Database) {
  answers(db);
  columns(db);
  forwards(db);
  recommendations(db);
  for (const [name, titles] of PINNED_ARTICLES) {
    const group = db.getOrThrow('Group', groupId(name));
    titles.forEach((title, index) => {
      db.create('StickFeed', {
        group: group.objectId,
        feed: feedId(title),
        stickUser: group.creator,
        createdAt: daysAgo(0.1 + index),
      });
    });
  }
  BROADCASTS.forEach((text, index) => {
    notifyEverybody(db, idFromName('站长老周'), text, daysAgo((BROADCASTS.length - index) * 6));
  });
}
