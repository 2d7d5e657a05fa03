import type {TimelineFilter} from '@/packages/common/contract/timelines';
import type {Reader} from '../context';
import type {Database, Row} from '../database';
import {isTelling, placementIn} from '../groups/placing';
import {isPublic} from './access';
import {isForClasses} from './activities';

type Entry = Row<'Status'>;

const ON_TIMELINE = {inboxType: 'timeline'};

/** Who forwards it all the same means everybody. */
const tellsClasses = (db: Database, feed: Row<'Feed'>) => isTelling(feed) && isForClasses(db, feed);

/** Those whose article everybody may read, newest first. */
export function shownEntries(db: Database, entries: Entry[]): Entry[] {
  const shown = entries.filter(({content, type, group}) => {
    const feed = db.get('Feed', content);
    if (!feed || !isPublic(feed)) return false;
    // a column may have given it back
    if (type === 'contributeAndRepostFeed') return placementIn(db, content, group) !== undefined;
    return type !== 'postFeed' || !tellsClasses(db, feed);
  });
  return shown.sort((one, other) => (other.messageId ?? 0) - (one.messageId ?? 0));
}

/** What reaches somebody through the groups that he follows. */
const ofGroups = (db: Database, user: string) =>
  db.find('GroupFollow', {user}).flatMap(({group}) => db.find('Status', {group, ...ON_TIMELINE}));

/** What reaches somebody through the people whom he follows. */
const ofPeople = (db: Database, user: string) =>
  db.find('Follow', {follower: user}).flatMap(({followee}) => db.find('Status', {owner: followee, ...ON_TIMELINE}));

export const entriesBy = (db: Database, user: string): Entry[] => db.find('Status', {owner: user, ...ON_TIMELINE});

/** The follow timeline, with his own entries unless only a part is asked for. */
export function followTimeline({db}: Reader, user: string, filter: TimelineFilter = 'all'): Entry[] {
  const entries = [
    ...(filter === 'user' ? [] : ofGroups(db, user)),
    ...(filter === 'column' ? [] : ofPeople(db, user)),
    ...(filter === 'all' ? entriesBy(db, user) : []),
  ];
  return shownEntries(db, [...new Set(entries)]);
}

/** What came into his follow timeline from others since he last looked. */
export function unreadEntries(reader: Reader, {objectId, detail}: Row<'_User'>): number {
  const {lastReadTime = ''} = reader.db.need('UserDetail', detail);
  return followTimeline(reader, objectId).filter(
    ({createdAt, source}) => createdAt > lastReadTime && source !== objectId,
  ).length;
}
