import type {RawStatus, TimelineEntryType} from '@/packages/common/contract/feedShapes';
import type {Context} from '../context';
import type {Database, Row, Tables} from '../database';
import {earn} from '../people/points';
import {isPublic} from './access';
import {rawStatus} from './responses';

type Entry = Pick<Tables['Status'], 'message' | 'atUsers' | 'group'> & {createdAt?: string};

/** Creates a timeline entry, which the followers of `source` see. */
export function postTimelineEntry(
  db: Database,
  type: TimelineEntryType,
  content: string,
  source: string,
  entry: Entry = {},
): Row<'Status'> {
  const messageId = Math.max(0, ...db.find('Status', {inboxType: 'timeline'}).map(row => row.messageId ?? 0)) + 1;
  return db.create('Status', {...entry, type, content, source, owner: source, inboxType: 'timeline', messageId});
}

/** Posts a newly published article to its author's followers, unless it is anonymous, and gives the author points. */
export function announcePublication(context: Context, feed: Row<'Feed'>): {status?: RawStatus; point?: number} {
  if (!isPublic(feed) || feed.creator !== context.me?.objectId) return {};
  const status = feed.anonymousFlag
    ? undefined
    : postTimelineEntry(context.db, 'postFeed', feed.objectId, feed.creator);
  return {status: status && rawStatus(context, status), point: earn(context, 'postFeed', feed.objectId)};
}
