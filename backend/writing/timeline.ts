import type {RawStatus, TimelineType} from '@/packages/common/contract/feedShapes';
import type {Context} from '../context';
import type {Database, Row, Tables} from '../database';
import {earn} from '../people/points';
import {isPublic} from './access';
import {rawStatus} from './answers';

type Entry = Pick<Tables['Status'], 'message' | 'atUsers' | 'group'> & {createdAt?: string};

/** Writes an entry that the followers of its source see. */
export function post(
  db: Database,
  type: TimelineType,
  content: string,
  source: string,
  entry: Entry = {},
): Row<'Status'> {
  const messageId = Math.max(0, ...db.find('Status', {inboxType: 'timeline'}).map(row => row.messageId ?? 0)) + 1;
  return db.create('Status', {...entry, type, content, source, owner: source, inboxType: 'timeline', messageId});
}

/** Tells the followers of a feed that has just become public, and credits its author. */
export function announce(context: Context, feed: Row<'Feed'>): {status?: RawStatus; point?: number} {
  if (!isPublic(feed) || feed.creator !== context.me?.objectId) return {};
  const status = feed.anonymousFlag ? undefined : post(context.db, 'postFeed', feed.objectId, feed.creator);
  return {status: status && rawStatus(context, status), point: earn(context, 'postFeed', feed.objectId)};
}
