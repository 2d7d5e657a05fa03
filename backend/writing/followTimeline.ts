import type {TimelineFilter} from '@/packages/common/contract/timelines';
import type {ReadContext} from '../context';
import type {Database, Row} from '../database';
import {isNoticeOrActivity, placementIn} from '../groups/placements';
import {isPublic} from './access';
import {isOnlyForClasses} from './activities';

type Entry = Row<'Status'>;

const ON_TIMELINE = {inboxType: 'timeline'};

/** Whether this is a notice or an activity for certain classes only. Timelines don't show its publication. */
const isLimitedToClasses = (db: Database, feed: Row<'Feed'>) => isNoticeOrActivity(feed) && isOnlyForClasses(db, feed);

/** The entries whose article everybody may read, newest first. */
export function shownEntries(db: Database, entries: Entry[]): Entry[] {
  const shown = entries.filter(({content, type, group}) => {
    const feed = db.get('Feed', content);
    if (!feed || !isPublic(feed)) return false;
    // the column may have removed the article after this entry was created
    if (type === 'contributeAndRepostFeed') return placementIn(db, content, group) !== undefined;
    return type !== 'postFeed' || !isLimitedToClasses(db, feed);
  });
  return shown.sort((one, other) => (other.messageId ?? 0) - (one.messageId ?? 0));
}

const ofGroups = (db: Database, user: string) =>
  db.find('GroupFollow', {user}).flatMap(({group}) => db.find('Status', {group, ...ON_TIMELINE}));

const ofPeople = (db: Database, user: string) =>
  db.find('Follow', {follower: user}).flatMap(({followee}) => db.find('Status', {owner: followee, ...ON_TIMELINE}));

export const entriesBy = (db: Database, user: string): Entry[] => db.find('Status', {owner: user, ...ON_TIMELINE});

/**
 * The entries of the people and groups that a user follows. The filter "user" leaves out the groups, "column" the
 * people; "all" adds the user's own entries.
 */
export function followTimeline({db}: ReadContext, user: string, filter: TimelineFilter = 'all'): Entry[] {
  const entries = [
    ...(filter === 'user' ? [] : ofGroups(db, user)),
    ...(filter === 'column' ? [] : ofPeople(db, user)),
    ...(filter === 'all' ? entriesBy(db, user) : []),
  ];
  return shownEntries(db, [...new Set(entries)]);
}

/** The number of entries by others since the user last opened the follow timeline. */
export function unreadEntryCount(reader: ReadContext, {objectId, detail}: Row<'_User'>): number {
  const {lastReadTime = ''} = reader.db.getOrThrow('UserDetail', detail);
  return followTimeline(reader, objectId).filter(
    ({createdAt, source}) => createdAt > lastReadTime && source !== objectId,
  ).length;
}
