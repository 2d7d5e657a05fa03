import type {Database, Row} from '../database';
import {joinRequestOf} from '../groups/applications';
import {membership} from '../groups/members';
import {metadataOf, place, placementIn, recommend} from '../groups/placements';
import {idFromName} from '../ids';
import {applyToContribute, applyToJoin} from '../notices/applications';
import {sortNewestFirst} from '../paging';
import {isPerson} from '../people/accounts';
import {daysAgo, hoursLater} from '../times';
import {isPublicOriginal} from '../writing/access';
import {addTarget} from '../writing/targets';
import {feedId} from './articles';
import {placeArticles} from './classes';
import {COLUMNS, REFUSAL_REMARKS, REVIEWS_OF_UNDECIDED} from './contributionData';
import {CLASSES} from './groupData';
import {createSampleGroup, groupId} from './groups';
import {createReview} from './reactions';

type Feed = Row<'Feed'>;
type Group = Row<'Group'>;

const PLATE = '成长习作';
const TEACHER = '沈砚秋';

/** How many articles a group has in each state. */
interface Stock {
  placed?: number;
  stuck?: number;
  recommended: number;
  waiting?: number;
  rejected?: number;
}

const isIn = (db: Database, feed: Feed, {objectId}: Group) => placementIn(db, feed.objectId, objectId) !== undefined;

export function recordDecision(
  db: Database,
  feed: Feed,
  held: Group,
  applyStatus: 'approved' | 'rejected',
  applyRemark = '',
) {
  const {objectId} = metadataOf(db, feed.objectId, held.objectId)!;
  const approveTime = hoursLater(feed.pubTime, 8);
  db.update('StatusMetadata', objectId, {applyStatus, applyRemark, approver: held.creator, approveTime});
}

/** Approves the request to place an article in a group, and places it there. */
export function approveAndPlace(db: Database, feed: Feed, held: Group) {
  recordDecision(db, feed, held, 'approved');
  place(db, feed, held, feed.creator, {createdAt: hoursLater(feed.pubTime, 9)});
  addTarget({db}, feed, held);
}

/** Requests that a group accepts articles by others, decides on some requests, and recommends or pins articles. */
function fill(db: Database, held: Group, articles: Feed[], stock: Stock) {
  const offered = articles.filter(feed => feed.creator !== held.creator && !isIn(db, feed, held));
  const {placed = 0, stuck = 0, waiting = 0, rejected = 0} = stock;
  offered.slice(0, placed + waiting + rejected).forEach((feed, index) => {
    applyToContribute(db, feed, held, feed.creator, hoursLater(feed.pubTime, 4));
    if (index < placed) approveAndPlace(db, feed, held);
    else if (index < placed + rejected)
      recordDecision(db, feed, held, 'rejected', REFUSAL_REMARKS[index % REFUSAL_REMARKS.length]);
  });
  const own = articles.filter(feed => isIn(db, feed, held));
  own.slice(0, stock.recommended).forEach((feed, index) => {
    recommend(db, feed, held, held.creator, index % 2 ? '' : '值得慢慢读。', {
      createdAt: hoursLater(feed.pubTime, 12),
    });
  });
  for (const {objectId: feed} of own.slice(own.length - stuck)) {
    db.create('StickFeed', {feed, group: held.objectId, stickUser: held.creator, createdAt: daysAgo(3)});
  }
}

/** Lets all users outside of the teacher's class apply to join it, and refuses some of them. */
function joinRequests(db: Database, held: Group) {
  const strangers = db.find('_User', user => isPerson(user) && !membership(db, user, held.objectId));
  strangers.forEach((user, index) => {
    const asked = daysAgo(1 + index / 5);
    applyToJoin(db, held, user, asked);
    if (index % 7 !== 3) return;
    const {metadata} = joinRequestOf(db, held.objectId, user.objectId)!;
    const approveTime = hoursLater(asked, 6);
    db.update('StatusMetadata', metadata!, {applyStatus: 'rejected', approver: held.creator, approveTime});
  });
}

/** Creates columns, and requests that they, a plate and a class accept articles. Some requests stay undecided. */
export function seedContributions(db: Database) {
  COLUMNS.forEach(([name, owner, followers, desc], index) => {
    const column = {subType: 'interest', status: 'recognized', relativePlate: PLATE} as const;
    createSampleGroup(db, {...column, tags: [PLATE], name, owner, followers, desc}, daysAgo(100 + index));
  });
  const articles = sortNewestFirst(db.find('Feed', feed => isPublicOriginal(feed) && feed.feedType === 'article'));
  // only older articles: the teacher has already read the notices about requests for them
  const known = articles.filter(({pubTime}) => pubTime < daysAgo(2));
  const held = (name: string, campus?: string) => db.getOrThrow('Group', groupId(name, campus));
  const ownClass = held('初中2班', '纸鹤中学');
  for (const {name, campus} of CLASSES) placeArticles(db, held(name, campus));
  fill(db, held('抽屉里的小诗'), known, {placed: 5, stuck: 1, recommended: 2, waiting: 4, rejected: 1});
  fill(db, held('批改本的边角'), known, {placed: 8, stuck: 2, recommended: 3, waiting: 23, rejected: 3});
  fill(db, ownClass, known, {stuck: 1, recommended: 3, waiting: 3});
  fill(db, held(PLATE), articles, {recommended: 5, waiting: 3});
  for (const [title, from, score, text] of REVIEWS_OF_UNDECIDED) {
    createReview(db, {title, from, score, text}, hoursLater(db.getOrThrow('Feed', feedId(title)).pubTime, 40));
  }
  joinRequests(db, ownClass);
  const {objectId: plate, abstUser} = held(PLATE);
  COLUMNS.forEach(([name], index) => {
    db.create('Status', {
      owner: abstUser,
      source: abstUser,
      contributor: idFromName(TEACHER),
      group: plate,
      type: 'recommendGroups_interest',
      inboxType: 'recommendGroups',
      content: groupId(name),
      createdAt: daysAgo(1 + index),
    });
  });
}
