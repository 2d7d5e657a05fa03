import type {Database, Row, Stored, Tables} from '../database';
import {feedLink, notifyOfGroup, userLink} from '../people/notices';
import '../writing/rows';
import './rows';

type Placement = Row<'Status'>;
const PLACED = {type: 'postGroupFeed', inboxType: 'default'};

/** Where a feed stands, newest first. */
export const placementsOf = (db: Database, feedId: string): Placement[] =>
  db.find('Status', {content: feedId, ...PLACED}).sort(latest);

/** What stands in a group, newest first; removed and private feeds are left out. */
export const placedIn = (db: Database, {abstUser}: Pick<Row<'Group'>, 'abstUser'>): Placement[] =>
  db
    .find('Status', {owner: abstUser, ...PLACED})
    .filter(({content}) => {
      const feed = db.get('Feed', content);
      return feed && feed.active !== 0 && !feed.privacy;
    })
    .sort(latest);

/** The feeds that stand in a group, the latest placed first. */
export const feedsIn = (db: Database, group: Pick<Row<'Group'>, 'abstUser'>): Row<'Feed'>[] =>
  db.getAll(
    'Feed',
    placedIn(db, group).map(({content}) => content),
  );

/** The groups that a feed stands in. */
export const groupsOf = (db: Database, feedId: string): Row<'Group'>[] =>
  db.getAll(
    'Group',
    placementsOf(db, feedId).map(({group}) => group),
  );

const latest = (a: Placement, b: Placement) => b.createdAt.localeCompare(a.createdAt);

/** Puts a feed into a group; twice changes nothing. */
export function place(
  db: Database,
  {objectId: feedId, creator}: Row<'Feed'>,
  {objectId: group, abstUser}: Row<'Group'>,
  contributor: string,
  stored: Partial<Stored> = {},
): Placement {
  const held = placementsOf(db, feedId).find(status => status.group === group);
  if (held) return held;
  const asked = metadataOf(db, feedId, group);
  const metadata = asked
    ? db.update('StatusMetadata', asked.objectId, {statusType: PLACED.type, applyStatus: 'approved'})
    : createMetadata(db, feedId, group, creator, stored);
  return db.create('Status', {
    ...PLACED,
    ...stored,
    owner: abstUser,
    source: abstUser,
    contributor,
    group,
    content: feedId,
    metadata: metadata.objectId,
  });
}

export const metadataOf = (db: Database, contentId: string, groupId: string) =>
  db.first('StatusMetadata', {contentId, groupId});

const createMetadata = (
  db: Database,
  contentId: string,
  groupId: string,
  author: string,
  fields: Partial<Stored & Tables['StatusMetadata']>,
) =>
  db.create('StatusMetadata', {
    contentId,
    groupId,
    contentType: 'feed',
    statusType: PLACED.type,
    userIds: [author],
    inboxTypes: [PLACED.inboxType],
    score: 0,
    ...fields,
  });

/** Asks those who run the group to take the feed; one open request at a time. */
export function apply(db: Database, feed: Row<'Feed'>, group: Row<'Group'>, applicant: string) {
  const {objectId: feedId, creator} = feed;
  const {objectId: groupId, abstUser} = group;
  if (metadataOf(db, feedId, groupId)) return;
  const type = 'applyContribute';
  const metadata = createMetadata(db, feedId, groupId, creator, {statusType: type, applyStatus: 'approving'});
  db.create('Status', {
    type,
    inboxType: 'apply',
    owner: abstUser,
    source: applicant,
    contributor: applicant,
    group: groupId,
    content: feedId,
    metadata: metadata.objectId,
  });
  const me = db.need('_User', applicant);
  const author = feed.anonymousFlag ? '匿名用户' : userLink(me);
  notifyOfGroup({db, me}, group, 'contributionApplication', [author, '投稿了', feedLink(feed)]);
}

/** Takes a feed out of a group, or out of all; answers the entries that are gone. */
export function withdraw(db: Database, feedId: string, group?: string): string[] {
  const matches = db
    .find('Status', {content: feedId})
    .filter(status => status.group && status.inboxType !== 'timeline' && (!group || status.group === group));
  for (const {objectId, metadata} of matches) {
    db.remove('Status', objectId);
    if (metadata) db.remove('StatusMetadata', metadata);
  }
  return matches.map(({objectId}) => objectId);
}
