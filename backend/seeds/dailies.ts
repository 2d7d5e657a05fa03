import type {Database, Row} from '../database';
import {idFromName} from '../ids';
import {dayOf, exactlyDaysAgo, hoursLater, latest} from '../times';
import {isPublicOriginal, isPublicWithText} from '../writing/access';
import {isMeantFor} from '../writing/activities';
import '../writing/dailies';
import {groupsOfFeed, placementsInGroup} from '../groups/placements';
import {AUTHORS, COMMENTS, ISSUES, NOTES, SAYINGS, SECTIONS} from './dailyData';

/** The number of issues at the backend's first start, one for each day: enough to fill the last two calendar months. */
export const INITIAL_ISSUE_COUNT = 100;
const LIKERS = ['许多多', '唐果', '沈砚秋', '陆听潮', '苏木槿', '江一苇', '顾北辰'];

const MINUTE = 60000;

/** The oldest issues choose from at least this many articles, even if some of these were published later. */
const FEWEST = 12;

/** Adds likes and comments to an issue, unless it was created just now. */
function readBy(db: Database, {objectId, createdAt}: Row<'DailyReport'>, index: number) {
  if (Date.now() - Date.parse(createdAt) < MINUTE) return;
  const reader = (place: number) => idFromName(LIKERS[(index + place) % LIKERS.length]);
  for (let place = 0; place < 2 + (index % 5); place += 1) {
    db.create('Like', {parent: objectId, user: reader(place), createdAt: hoursLater(createdAt, 0.3 + place)});
  }
  const under = {parentId: objectId, parentType: 'dailyReport', rootId: objectId, rootType: 'dailyReport'} as const;
  for (let place = 0; place < index % 4; place += 1) {
    const text = COMMENTS[(index * 3 + place) % COMMENTS.length];
    const written = {...under, creator: reader(place), text, abstract: text, atUsers: []};
    db.create('Comment', {...written, createdAt: hoursLater(createdAt, 1 + place * 3)});
  }
}

const DAY_BEGINS = '06:30:00+08:00';

/** The days after the latest issue, the oldest first, but at most the last `INITIAL_ISSUE_COUNT` days. */
function missingDays(db: Database): string[] {
  const last = latest(db.find('DailyReport').map(({day}) => day));
  const days = Array.from({length: INITIAL_ISSUE_COUNT}, (_, index) =>
    dayOf(exactlyDaysAgo(INITIAL_ISSUE_COUNT - 1 - index)),
  );
  return days.filter(day => day > last);
}

const activityCards = ({group, feed}: {group: Row<'Group'>; feed: Row<'Feed'>}) =>
  [
    {type: 6, title: SECTIONS[3]},
    {type: 5, group: group.objectId, feed: feed.objectId, saying: feed.abstract},
  ] as const;

/** Creates an issue for each day that has none yet, with cards of every kind. Returns the number of new issues. */
export function createMissingIssues(db: Database): number {
  const days = missingDays(db);
  if (!days.length) return 0;
  const feeds = db
    .find('Feed')
    .filter(feed => isPublicOriginal(feed) && feed.title && feed.cover && !feed.anonymousFlag)
    .sort((one, other) => one.pubTime.localeCompare(other.pubTime));
  const columns = db.find('Group', {subType: 'interest'}).flatMap(column => {
    const [placed] = db
      .getAll(
        'Feed',
        placementsInGroup(db, column).map(({content}) => content),
      )
      .filter(isPublicOriginal);
    return placed ? [{group: column.objectId, feed: placed.objectId}] : [];
  });
  const reviews = db
    .find('Review')
    .filter(({article, parent}) => article && feeds.some(feed => feed.objectId === parent));
  const activities = db.find('Feed', {category: 'activityFeed'}).flatMap(feed => {
    const group = db.get('Group', feed.relatedActivity);
    return group && isPublicWithText(feed) && isMeantFor({db}, group) ? [{feed, group}] : [];
  });

  const before = db.count('DailyReport');
  days.forEach((day, place) => {
    const index = before + place;
    const turn = <T>(values: readonly T[], step = 0): T => values[(index + step) % values.length];
    // an issue that is created before half past six in the morning gets the present time
    const createdAt = new Date(Math.min(Date.parse(`${day}T${DAY_BEGINS}`), Date.now())).toISOString();
    const written = feeds.filter(({pubTime}) => pubTime < createdAt).length;
    const articleCard = (step: number) => {
      const {objectId: feed} = turn(feeds.slice(0, Math.max(written, FEWEST)), step * 5);
      const group = groupsOfFeed(db, feed).find(({subType}) => subType === 'plate' || subType === 'interest')?.objectId;
      return {type: 1, feed, group, saying: turn(SAYINGS, step)} as const;
    };
    const [title, description] = turn(ISSUES);
    const [author, saying] = turn(AUTHORS);
    const dayEnds = new Date(`${day}T24:00:00+08:00`).toISOString();
    const running = activities.filter(
      ({group: {startTime, endTime, createdAt: made}}) =>
        (startTime ?? made) <= createdAt && (!endTime || endTime >= dayEnds),
    );
    const issue = db.create('DailyReport', {
      objectId: idFromName(`daily:${day}`),
      day,
      creator: idFromName('叶知微'),
      title,
      description,
      choices: [
        {type: 6, title: SECTIONS[0]},
        articleCard(0),
        articleCard(1),
        {type: 2, ...turn(columns), saying: turn(SAYINGS, 2)},
        {type: 7, info: turn(NOTES)},
        {type: 6, title: SECTIONS[1]},
        {type: 3, review: turn(reviews).objectId},
        {type: 6, title: SECTIONS[2]},
        {type: 4, user: idFromName(author), saying},
        ...(running.length ? activityCards(turn(running)) : []),
      ],
      createdAt,
    });
    readBy(db, issue, index);
  });
  return days.length;
}
