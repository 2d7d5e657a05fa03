import {GIFTS} from '@/packages/common/contract/feeds';
import type {Database, Row} from '../database';
import {motifOf} from '../drawings/motifs';
import {idFromName} from '../ids';
import {placeAndNotify} from '../notices/contributions';
import {notifyOfFav, notifyOfGift, notifyOfLike, notifyOfReview} from '../notices/reactions';
import {daysAgo, hoursLater, latest, momentsSince} from '../times';
import {isPublicOriginal} from '../writing/access';
import {isRunning} from '../writing/activities';
import {addTarget} from '../writing/targets';
import {postTimelineEntry} from '../writing/timeline';
import {isEditorsContest, startNextContest} from './activities';
import {approveApplications} from './approvals';
import {dayInWords, pickLines, topLevelParent, wasNeverPublished, writeArticle, writeComment} from './arrivals';
import {ARTICLES_BY_PLATE, feedId, nameOf} from './articles';
import {createMissingIssues, INITIAL_ISSUE_COUNT} from './dailies';
import {giveHeart} from './gifts';
import {decideAsStaff} from './grants';
import {addStarsOfNewTerms} from './honours';
import {addLessonDay} from './laterLessons';
import {grantMonthlyMiles} from './money';
import {MORNING_COLUMN} from './mornings';
import {createReview} from './reactions';
import {publishResults} from './results';
import {
  COMMENTS_ON_OLDER,
  LATER_ARTICLES,
  type LaterArticle,
  MORNING_COMMENTS,
  MORNING_LINES,
  MORNING_WRITERS,
  REVIEWS_OF_OLDER,
} from './texts/later';
import type {Writing} from './texts/writing';
import {renumberEntries} from './timelines';
import {fillWeeklyColumn} from './weekly';

/** After a longer break, a start adds articles and comments for only this many days. */
const MOST_DAYS = 10;

type Reaction = Pick<LaterArticle, 'title' | 'said' | 'reviewed'>;

const READERS = [...new Set(LATER_ARTICLES.map(({by}) => by))];
/** Users whom the student follows. They write most reviews, so that her timeline has something new. */
const FRIENDS = ['许多多', '唐果', '陆听潮', '苏木槿'];
/** Articles of the sample data by `READERS`. Articles that users have written themselves aren't included. */
const OLDER = [...Object.values(ARTICLES_BY_PLATE).flat(), ...LATER_ARTICLES].filter(
  ({title, by}) => title && READERS.includes(by),
);

/**
 * Adds comments, a review, likes and a gift to an article. The review and the first comment also show in the timelines
 * of their authors' followers.
 */
function addReaction(
  db: Database,
  feed: Row<'Feed'>,
  {title, said, reviewed: [from, score, text]}: Reaction,
  since: string,
) {
  const {objectId: rootId, creator: author} = feed;
  said.forEach(([reader, words], index) => {
    const creator = idFromName(reader);
    const createdAt = hoursLater(since, 1 + index * 3);
    const comment = writeComment(db, topLevelParent(rootId, 'feed'), reader, words, createdAt);
    if (index === 0) postTimelineEntry(db, 'commentAndRepostFeed', rootId, creator, {message: words, createdAt});
    notifyOfLike(db, db.create('Like', {parent: rootId, user: creator, createdAt}), 'feed', author);
    db.create('Like', {parent: comment.objectId, user: author, createdAt: hoursLater(createdAt, 0.5)});
  });
  const marked = createReview(db, {title, from, score, text}, hoursLater(since, 5));
  notifyOfReview(db, marked);
  db.create('Like', {parent: marked.objectId, user: author, createdAt: hoursLater(marked.createdAt, 1)});
  const message = {message: text, createdAt: marked.createdAt};
  postTimelineEntry(db, 'reviewAndRepostFeed', rootId, marked.creator, message);
  const gift = {gift: 'flower', likeDegree: GIFTS.flower.point, sender: marked.creator, receiver: author} as const;
  notifyOfGift(db, db.create('LikeDetail', {...gift, feed: rootId, createdAt: marked.createdAt}));
  notifyOfFav(db, db.create('FeedFav', {feed: rootId, user: marked.creator, createdAt: marked.createdAt}));
}

const PAGE = '早晨三行';

function morning(turn: number, begin: string): Writing {
  const text = pickLines(MORNING_LINES, 2 * turn + 1).join('\n');
  const by = MORNING_WRITERS[turn % MORNING_WRITERS.length];
  return {
    title: `${dayInWords(begin)}，${PAGE}`,
    by,
    text,
    tags: ['随笔'],
    motif: motifOf(text) ?? 'gate',
  };
}

/** A time shortly after 7:00 on the day of `begin`, or `begin` itself if that is before `since` or in the future. */
function beforeSchool(turn: number, begin: string, since: string): string {
  const time = new Date(begin);
  time.setHours(7, (turn * 7) % 30, 0, 0);
  const early = time.toISOString();
  return early > since && early < new Date().toISOString() ? early : begin;
}

/**
 * Adds a favourite and a forward of an older article. Leaves out the short texts of each day: they would soon be the
 * majority.
 */
function readAgain(db: Database, turn: number, createdAt: string) {
  const isFound = ({title}: Row<'Feed'>) => title !== '' && !title.endsWith(PAGE);
  const feeds = db.find('Feed', feed => isPublicOriginal(feed) && isFound(feed) && !feed.anonymousFlag);
  const feed = feeds[(turn * 7) % feeds.length];
  const readers = LATER_ARTICLES.map(({by}) => idFromName(by)).filter(reader => reader !== feed?.creator);
  const user = readers[turn % readers.length];
  if (!feed || db.first('FeedFav', {feed: feed.objectId, user})) return;
  notifyOfFav(db, db.create('FeedFav', {feed: feed.objectId, user, createdAt}));
  postTimelineEntry(db, 'repostFeed', feed.objectId, user, {
    message: COMMENTS_ON_OLDER[turn % COMMENTS_ON_OLDER.length],
    createdAt,
  });
}

/** A comment and a review by two readers who haven't reacted to the article yet; undefined if fewer are left. */
function newReaction(
  db: Database,
  turn: number,
  writing: Writing,
  words: string[],
  praise: string[],
): Reaction | undefined {
  const name = nameOf(writing);
  const parent = feedId(name);
  const known = [
    idFromName(writing.by),
    ...db.find('Review', {parent}).map(({creator}) => creator),
    ...db.find('Like', {parent}).map(({user}) => user),
    ...db.find('FeedFav', {feed: parent}).map(({user}) => user),
  ];
  const readers = READERS.filter(reader => !known.includes(idFromName(reader)));
  if (readers.length < 2) return undefined;
  const one = <T>(all: T[], step: number) => all[(turn + step) % all.length];
  const strangers = readers.filter(reader => !FRIENDS.includes(reader));
  const reader = one(strangers.length ? strangers : readers, 0);
  const others = readers.filter(other => other !== reader);
  const friends = others.filter(other => FRIENDS.includes(other));
  const reviewer = one(friends.length ? friends : others, 0);
  return {title: name, said: [[reader, one(words, 5)]], reviewed: [reviewer, 3 + (turn % 3), one(praise, 3)]};
}

/** Adds a comment and a review to an older article of the sample data. */
function answerOlder(db: Database, turn: number, begin: string) {
  for (let step = 0; step < OLDER.length; step += 1) {
    const writing = OLDER[(turn * 7 + step) % OLDER.length];
    const feed = db.get('Feed', feedId(nameOf(writing)));
    if (!feed || !isPublicOriginal(feed) || feed.anonymousFlag || feed.pubTime > begin) continue;
    const words = newReaction(db, turn, writing, COMMENTS_ON_OLDER, REVIEWS_OF_OLDER);
    if (words) return addReaction(db, feed, words, begin);
  }
}

/** Adds a comment and a gift to the short text of the day. */
function greet(db: Database, turn: number, {objectId, creator, pubTime}: Row<'Feed'>) {
  const readers = READERS.filter(reader => idFromName(reader) !== creator);
  const reader = readers[turn % readers.length];
  const createdAt = hoursLater(pubTime, 1);
  writeComment(
    db,
    topLevelParent(objectId, 'feed'),
    reader,
    MORNING_COMMENTS[turn % MORNING_COMMENTS.length],
    createdAt,
  );
  notifyOfGift(db, giveHeart(db, {objectId, creator}, idFromName(reader), createdAt));
}

/** On every third day, enters the article in the running contest. */
function enterContest(db: Database, turn: number, feed: Row<'Feed'>) {
  const contest = db
    .find('Group', {subType: 'activity'})
    .find(one => isRunning(one) && one.endTime && isEditorsContest(one));
  if (turn % 3 || !contest) return;
  placeAndNotify(db, feed, contest, feed.creator, {createdAt: latest([feed.pubTime, contest.createdAt])});
  addTarget({db}, feed, contest);
}

/**
 * Adds the sample data of one day. When all prepared articles are published, readers review an older article instead
 * or, on every third day, the short text of the day.
 */
function addDay(db: Database, turn: number, begin: string, since: string) {
  const short = morning(turn, begin);
  const page =
    wasNeverPublished(db, short.title) && writeArticle(db, short, MORNING_COLUMN, beforeSchool(turn, begin, since));
  const next = LATER_ARTICLES.find(({title}) => wasNeverPublished(db, title));
  const feed = next ? writeArticle(db, next, next.plate, hoursLater(begin, 1)) : page;
  if (feed) enterContest(db, turn, feed);
  const words = next ?? (turn % 3 ? undefined : newReaction(db, turn, short, MORNING_COMMENTS, MORNING_COMMENTS));
  if (feed && words) addReaction(db, feed, words, feed.pubTime);
  else answerOlder(db, turn, begin);
  if (page && !words) greet(db, turn, page);
  readAgain(db, turn, hoursLater(begin, 4));
  addLessonDay(db, turn, begin);
}

/** Closes activities that have ended, and publishes their results. */
function endActivities(db: Database, since: string) {
  const now = new Date().toISOString();
  for (const {objectId, endTime} of db.find('Group', {subType: 'activity', status: 'activated'})) {
    if (endTime && endTime < now) publishResults(db, db.update('Group', objectId, {status: 'expired'}), since);
  }
}

/** Returns a time after all timeline entries and read marks. New entries with an earlier time would count as read. */
function afterLast(db: Database): string {
  const entries = db.find('Status', {inboxType: 'timeline'}).map(({createdAt}) => createdAt);
  const last = latest([...entries, ...db.find('ReadMark').map(({until}) => until)]);
  return new Date(Date.parse(last) + 1).toISOString();
}

/** Adds sample data for each day since it was last added. Texts by users stay unchanged. */
export function addMissingDays(db: Database) {
  if (!db.count('DailyReport')) return;
  const before = afterLast(db);
  endActivities(db, before);
  if (!db.find('Group', {subType: 'activity'}).some(group => isRunning(group) && group.endTime)) startNextContest(db);
  const days = Math.min(createMissingIssues(db), MOST_DAYS);
  if (!days) return;
  const since = latest([daysAgo(days), before]);
  const last = Math.max(0, ...db.find('Status', {inboxType: 'timeline'}).map(({messageId = 0}) => messageId));
  // the number of days since the backend's first start, counted by the daily issues: `addDay` chooses its texts by it
  const turn = Math.max(days, db.count('DailyReport') - INITIAL_ISSUE_COUNT);
  const begins = momentsSince(since, days).reverse();
  begins.forEach((begin, index) => void addDay(db, turn - days + index, begin, since));
  fillWeeklyColumn(db, placeAndNotify, since);
  addStarsOfNewTerms(db);
  decideAsStaff(db, since);
  approveApplications(db);
  grantMonthlyMiles(db);
  renumberEntries(db, last);
}
