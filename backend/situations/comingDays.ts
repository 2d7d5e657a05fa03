import {GIFTS} from '@/packages/common/contract/feeds';
import type {Database, Row} from '../database';
import {idOf} from '../ids';
import {takeIn} from '../notices/contributions';
import {notifyOfFav, notifyOfGift, notifyOfLike, notifyOfReview} from '../notices/reactions';
import {daysAgo, later, latest, momentsSince} from '../times';
import {isPublicOriginal} from '../writing/access';
import {isRunning} from '../writing/activities';
import {addTarget} from '../writing/targets';
import {post} from '../writing/timeline';
import {isOfEditors, nextContest} from './activities';
import {isNew, say, under, write} from './arrivals';
import {goOn} from './comingLessons';
import {DAYS, dailies} from './dailies';
import {grant} from './grants';
import {settleMiles} from './money';
import {COLUMN as MORNING_COLUMN} from './mornings';
import {reply} from './replies';
import {review} from './responses';
import {publishResults} from './results';
import {AGAIN, COMING, type Coming, FRESH, MORNING, MORNING_WRITERS} from './texts/coming';
import type {Writing} from './texts/writing';
import {numberEntries} from './timelines';
import {weekly} from './weekly';

/** Who was away for longer finds what these last days brought. */
const MOST_DAYS = 10;

type Heard = Pick<Coming, 'title' | 'said' | 'reviewed'>;

/** The first comment goes on to the followers of its writer, as the review does. */
function answer(db: Database, feed: Row<'Feed'>, {title, said, reviewed: [from, score, text]}: Heard) {
  const {objectId: rootId, creator: author, pubTime} = feed;
  said.forEach(([reader, words], index) => {
    const creator = idOf(reader);
    const createdAt = later(pubTime, 1 + index * 3);
    const comment = say(db, under(rootId, 'feed'), reader, words, createdAt);
    if (index === 0) post(db, 'commentAndRepostFeed', rootId, creator, {message: words, createdAt});
    notifyOfLike(db, db.create('Like', {parent: rootId, user: creator, createdAt}), 'feed', author);
    db.create('Like', {parent: comment.objectId, user: author, createdAt: later(createdAt, 0.5)});
  });
  const marked = review(db, {title, from, score, text}, later(pubTime, 5));
  notifyOfReview(db, marked);
  db.create('Like', {parent: marked.objectId, user: author, createdAt: later(marked.createdAt, 1)});
  const message = {message: text, createdAt: marked.createdAt};
  post(db, 'reviewAndRepostFeed', rootId, marked.creator, message);
  const gift = {gift: 'flower', likeDegree: GIFTS.flower.point, sender: marked.creator, receiver: author} as const;
  notifyOfGift(db, db.create('LikeDetail', {...gift, feed: rootId, createdAt: marked.createdAt}));
  notifyOfFav(db, db.create('FeedFav', {feed: rootId, user: marked.creator, createdAt: marked.createdAt}));
}

function morning(turn: number, begin: string): Writing {
  const day = new Date(begin);
  const text = MORNING.map(lines => lines[turn % lines.length]).join('\n');
  const by = MORNING_WRITERS[turn % MORNING_WRITERS.length];
  return {title: `${day.getMonth() + 1}月${day.getDate()}日，早晨三行`, by, text, tags: ['随笔'], cover: false};
}

/** Somebody finds an older article. */
function readAgain(db: Database, turn: number, createdAt: string) {
  const feeds = db.find('Feed', feed => isPublicOriginal(feed) && Boolean(feed.title) && !feed.anonymousFlag);
  const feed = feeds[(turn * 7) % feeds.length];
  const readers = COMING.map(({by}) => idOf(by)).filter(reader => reader !== feed?.creator);
  const user = readers[turn % readers.length];
  if (!feed || db.first('FeedFav', {feed: feed.objectId, user})) return;
  notifyOfFav(db, db.create('FeedFav', {feed: feed.objectId, user, createdAt}));
  post(db, 'repostFeed', feed.objectId, user, {message: AGAIN[turn % AGAIN.length], createdAt});
}

/** When all these were published, the day's page is read instead. */
function heard(turn: number, {title, creator}: Row<'Feed'>): Heard {
  const readers = COMING.map(({by}) => by).filter(by => idOf(by) !== creator);
  const reader = readers[turn % readers.length];
  const other = readers.find(one => one !== reader)!;
  const words = (step: number) => FRESH[(turn + step) % FRESH.length];
  return {title, said: [[reader, words(0)]], reviewed: [other, 3 + (turn % 3), words(3)]};
}

/** Every third text is for the contest, too. */
function enter(db: Database, turn: number, feed: Row<'Feed'>) {
  const contest = db
    .find('Group', {subType: 'activity'})
    .find(one => isRunning(one) && one.endTime && isOfEditors(one));
  if (turn % 3 || !contest) return;
  takeIn(db, feed, contest, feed.creator, {createdAt: latest([feed.pubTime, contest.createdAt])});
  addTarget({db}, feed, contest);
}

/** What one day brings. */
function live(db: Database, turn: number, begin: string) {
  const short = morning(turn, begin);
  const page = isNew(db, short.title) && write(db, short, MORNING_COLUMN, begin);
  const next = COMING.find(coming => isNew(db, coming.title));
  const feed = next ? write(db, next, next.plate, later(begin, 1)) : page;
  if (feed) enter(db, turn, feed);
  if (feed) answer(db, feed, next ?? heard(turn, feed));
  readAgain(db, turn, later(begin, 4));
  goOn(db, turn, begin);
}

/** Those that are over take no more articles. */
function endActivities(db: Database, since: string) {
  const now = new Date().toISOString();
  for (const {objectId, endTime} of db.find('Group', {subType: 'activity', status: 'activated'})) {
    if (endTime && endTime < now) publishResults(db, db.update('Group', objectId, {status: 'expired'}), since);
  }
}

/** Right after the last that people did or read: what stood before would count as read. */
function afterLast(db: Database): string {
  const entries = db.find('Status', {inboxType: 'timeline'}).map(({createdAt}) => createdAt);
  const last = latest([...entries, ...db.find('ReadMark').map(({until}) => until)]);
  return new Date(Date.parse(last) + 1).toISOString();
}

/** Brings a school that was begun on another day up to today; what people did there stays as it is. */
export function catchUp(db: Database) {
  if (!db.count('DailyReport')) return;
  const before = afterLast(db);
  endActivities(db, before);
  if (!db.find('Group', {subType: 'activity'}).some(group => isRunning(group) && group.endTime)) nextContest(db);
  const days = Math.min(dailies(db), MOST_DAYS);
  if (!days) return;
  const since = latest([daysAgo(days), before]);
  const last = Math.max(0, ...db.find('Status', {inboxType: 'timeline'}).map(({messageId = 0}) => messageId));
  // the first day after the school was begun is turn 0
  const turn = Math.max(days, db.count('DailyReport') - DAYS);
  const begins = momentsSince(since, days).reverse();
  begins.forEach((begin, index) => void live(db, turn - days + index, begin));
  weekly(db, takeIn, since);
  grant(db, since);
  reply(db);
  settleMiles(db, before);
  numberEntries(db, last);
}
