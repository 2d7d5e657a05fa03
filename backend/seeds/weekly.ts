import type {Database, Row} from '../database';
import {feedsIn, place, placementsInGroup} from '../groups/placements';
import {latest} from '../times';
import {isPublicWithText} from '../writing/access';
import {addTarget} from '../writing/targets';
import {groupId} from './groups';

const STORIES = 3;

/** The last two Sundays at nine in the morning. */
const sundays = () =>
  [7, 0].map(before => {
    const sunday = new Date();
    sunday.setDate(sunday.getDate() - sunday.getDay() - before);
    sunday.setHours(9, 0, 0, 0);
    return sunday.toISOString();
  });

/** Adds the newest stories of a plate to the weekly column, three for each Sunday, and none twice. */
export function fillWeeklyColumn(db: Database, take: typeof place = place, since = '') {
  const column = db.get('Group', groupId('故事工坊周刊'));
  const plate = db.get('Group', groupId('故事工坊'));
  if (!column || !plate) return;
  const mayTake = (feed: Row<'Feed'>) => isPublicWithText(feed) && !feed.leftGroups?.includes(column.objectId);
  const printed = placementsInGroup(db, column)[0]?.createdAt ?? '';
  for (const sunday of sundays().filter(day => day > printed && day < new Date().toISOString())) {
    const known = new Set(feedsIn(db, column));
    const waiting = feedsIn(db, plate).filter(feed => feed.pubTime < sunday && !known.has(feed) && mayTake(feed));
    for (const feed of waiting.slice(0, STORIES)) {
      take(db, feed, column, column.creator, {createdAt: latest([sunday, since])});
      addTarget({db}, feed, column);
    }
  }
}
