import type {Database, Row, Stored} from '../database';
import {newestFirst} from '../paging';
import {membership} from './members';
import {isTelling, metadataOf, shownIn} from './placing';

declare module '../database' {
  interface Tables {
    /** A set of homework inside a class, or a collection inside a column; `inbox` is where its articles lie. */
    Corpus: {group: string; name: string; desc: string; coverImage?: string; inbox: string; active: number};
  }
}

/** Where the homework of a class lies that is in no corpus. */
const CLASS_INBOX = 'homework';

const typeOf = (inboxType: string) => (inboxType === CLASS_INBOX ? 'postHomework' : 'postCorpusFeed');

/** What was handed in to a class, or filed in a corpus, newest first. */
export const handedIn = (db: Database, group: string, inboxType = CLASS_INBOX): Row<'Status'>[] =>
  newestFirst(db.find('Status', {group, inboxType, type: typeOf(inboxType)}));

/**
 * What its people published in a class or handed in there, newest first: each text once, as of the day when it was handed
 * in, if it was. Notices and calls are none.
 */
export function publishedIn(db: Database, group: Row<'Group'>): Row<'Status'>[] {
  const filed = db.find('Status', {group: group.objectId}).filter(({type, inboxType}) => type === typeOf(inboxType));
  const articles = shownIn(db, group).filter(({content, contributor, isFromInside}) => {
    const feed = db.need('Feed', content);
    const isOfClass =
      isFromInside || contributor === feed.creator || membership(db, db.get('_User', feed.creator), group.objectId);
    return isOfClass && !isTelling(feed);
  });
  const firstLast = [...articles, ...newestFirst(filed)];
  return newestFirst([...new Map(firstLast.map(status => [status.content, status])).values()]);
}

/** Homework comes from the members of a class; that somebody may do everything there is not enough. */
export const mayHandIn = (db: Database, user: Row<'_User'>, {objectId, subType}: Row<'Group'>): boolean =>
  subType === 'classSite' && membership(db, user, objectId) !== undefined;

/** Files an article in an inbox of the group; twice changes nothing. */
export function handIn(
  db: Database,
  {objectId: content, creator}: Row<'Feed'>,
  {objectId: group, abstUser}: Row<'Group'>,
  inboxType = CLASS_INBOX,
  stored: Partial<Stored> = {},
): Row<'Status'> {
  const type = typeOf(inboxType);
  const held = db.first('Status', {group, inboxType, type, content});
  if (held) return held;
  const known = metadataOf(db, content, group);
  const metadata = known
    ? db.update('StatusMetadata', known.objectId, {
        statusType: [...new Set([...known.statusType.split(',').filter(Boolean), type])].join(','),
        inboxTypes: [...new Set([...known.inboxTypes, inboxType])],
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
