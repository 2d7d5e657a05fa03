import type {Database, Row} from '../database';
import {feedsIn, placedIn, recommend} from '../groups/placing';
import {idOf} from '../ids';
import {notifyEverybody} from '../notices/notices';
import {daysAgo} from '../times';
import {isPublicOriginal} from '../writing/access';
import {post} from '../writing/timeline';
import {feedId} from './articles';
import {groupId} from './groups';
import {BROADCASTS, FORWARDED, FORWARDS, PRAISE, STUCK, WORD_CHAIN} from './timelineData';

/** Nobody forwards an article before it is there. */
const since = ({pubTime}: Row<'Feed'>, time: string) => (time > pubTime ? time : pubTime);

/** Reviews and comments went to the followers of those who wrote them, with the article. */
function answers(db: Database) {
  for (const {parent, creator, article, createdAt} of db.find('Review')) {
    const {abstract: message} = db.need('Article', article);
    const time = since(db.need('Feed', parent), createdAt);
    if (message) post(db, 'reviewAndRepostFeed', parent, creator, {message, createdAt: time});
  }
  for (const {parentId, creator, text: message, createdAt} of db.find('Comment', {parentType: 'feed'})) {
    const time = since(db.need('Feed', parentId), createdAt);
    post(db, 'commentAndRepostFeed', parentId, creator, {message, createdAt: time});
  }
}

/** The followers of a column hear of what it takes. */
function columns(db: Database) {
  for (const column of db.find('Group', {subType: 'interest'})) {
    for (const {content, createdAt} of placedIn(db, column)) {
      post(db, 'contributeAndRepostFeed', content, column.abstUser, {group: column.objectId, createdAt});
    }
  }
}

function forwards(db: Database) {
  const feed = feedId(FORWARDED);
  const entries = FORWARDS.map(([from, message], index) =>
    post(db, 'repostFeed', feed, idOf(from), {message, createdAt: daysAgo(0.19 - index * 0.005)}),
  );
  for (const {objectId: parent} of entries) {
    for (const [user] of FORWARDS.slice(0, 4)) db.create('Like', {parent, user: idOf(user)});
  }
  const parentId = entries[1].objectId;
  WORD_CHAIN.forEach((text, index) => {
    const under = {parentId, parentType: 'status', rootId: parentId, rootType: 'status'} as const;
    const creator = idOf(FORWARDS[index % FORWARDS.length][0]);
    const createdAt = daysAgo(0.06 - index * 0.002);
    db.create('Comment', {...under, creator, text, abstract: text, atUsers: [], createdAt});
  });
}

const HOUR = 3600000;

/** Plates and columns recommend a few of their articles, the first school most of them. */
function recommendations(db: Database) {
  const most = {plate: 5, interest: 2, campus: 24} as const;
  for (const [subType, count] of Object.entries(most)) {
    for (const group of db.find('Group', {subType: subType as keyof typeof most})) {
      for (const feed of feedsIn(db, group).filter(isPublicOriginal).slice(0, count)) {
        const createdAt = new Date(Math.min(Date.parse(feed.pubTime) + 3 * HOUR, Date.now())).toISOString();
        const message = PRAISE[feed.title];
        recommend(db, feed, group, group.creator, message, {createdAt});
        if (subType !== 'plate') continue;
        const told = {message, group: group.objectId, createdAt};
        post(db, 'recommendAndRepostFeed', feed.objectId, group.creator, told);
      }
    }
  }
}

/** Entries are numbered as they came. */
function number(db: Database) {
  const entries = db.find('Status', {inboxType: 'timeline'});
  entries.sort((one, other) => one.createdAt.localeCompare(other.createdAt));
  entries.forEach(({objectId}, index) => void db.update('Status', objectId, {messageId: index + 1}));
}

/** What people forwarded and recommended, what stands on top, and what the platform told everybody. */
export function timelines(db: Database) {
  answers(db);
  columns(db);
  forwards(db);
  recommendations(db);
  number(db);
  for (const [name, titles] of STUCK) {
    const group = db.need('Group', groupId(name));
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
    notifyEverybody(db, idOf('站长老周'), text, daysAgo((BROADCASTS.length - index) * 6));
  });
}
