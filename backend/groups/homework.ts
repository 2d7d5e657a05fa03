import type {Database, Row, Stored} from '../database';
import {sortNewestFirst} from '../paging';
import {membership} from './members';
import {isNoticeOrActivity, listedPlacements, metadataOf} from './placements';

declare module '../database' {
  interface Tables {
    /** A set of homework in a class, or a collection in a column. Its entries have `inbox` as their `inboxType`. */
    Corpus: {group: string; name: string; desc: string; coverImage?: string; inbox: string; active: number};
  }
}

/** The `inboxType` of homework that was handed in to the class itself, not to a set. */
const CLASS_INBOX = 'homework';

const statusTypeOf = (inboxType: string) => (inboxType === CLASS_INBOX ? 'postHomework' : 'postCorpusFeed');

/** The entries handed in to a class or to one of its sets, newest first. */
export const homeworkEntries = (db: Database, group: string, inboxType = CLASS_INBOX): Row<'Status'>[] =>
  sortNewestFirst(db.find('Status', {group, inboxType, type: statusTypeOf(inboxType)}));

/**
 * What members published in a class or handed in there, newest first, without notices and activities. Each article is
 * included once; if it was handed in, with its oldest homework entry.
 */
export function entriesByMembers(db: Database, group: Row<'Group'>): Row<'Status'>[] {
  const filed = db
    .find('Status', {group: group.objectId})
    .filter(({type, inboxType}) => type === statusTypeOf(inboxType));
  const articles = listedPlacements(db, group).filter(({content, contributor, isFromInside}) => {
    const feed = db.getOrThrow('Feed', content);
    const isOfClass =
      isFromInside || contributor === feed.creator || membership(db, db.get('_User', feed.creator), group.objectId);
    return isOfClass && !isNoticeOrActivity(feed);
  });
  const entries = [...articles, ...sortNewestFirst(filed)];
  return sortNewestFirst([...new Map(entries.map(status => [status.content, status])).values()]);
}

/** Only members can hand in homework, not a SuperAdmin from outside. */
export const mayHandIn = (db: Database, user: Row<'_User'>, {objectId, subType}: Row<'Group'>): boolean =>
  subType === 'classSite' && membership(db, user, objectId) !== undefined;

/** Hands in an article to a class or one of its sets. Repeating it changes nothing. */
export function handIn(
  db: Database,
  {objectId: content, creator}: Row<'Feed'>,
  {objectId: group, abstUser}: Row<'Group'>,
  inboxType = CLASS_INBOX,
  stored: Partial<Stored> = {},
): Row<'Status'> {
  const type = statusTypeOf(inboxType);
  const existing = db.first('Status', {group, inboxType, type, content});
  if (existing) return existing;
  const oldMetadata = metadataOf(db, content, group);
  const metadata = oldMetadata
    ? db.update('StatusMetadata', oldMetadata.objectId, {
        statusType: [...new Set([...oldMetadata.statusType.split(',').filter(Boolean), type])].join(','),
        inboxTypes: [...new Set([...oldMetadata.inboxTypes, inboxType])],
      })
    : db.create('StatusMetadata', {
        ...stored,
        contentId: content,
        contentType: 'feed',
        groupId: group,
        statusType: type,
        userIds: [creator],
        inboxTypes: [inboxType],
        score: 0,
      });
  return db.create('Status', {
    ...stored,
    type,
    inboxType,
    owner: abstUser,
    source: creator,
    contributor: creator,
    group,
    content,
    metadata: metadata.objectId,
  });
}
