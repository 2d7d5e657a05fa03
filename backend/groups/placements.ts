import {RECOMMENDED_STATUS_TYPE} from '@/packages/common/contract/contributions';
import type {Database, Row, Stored, Tables} from '../database';
import {distinct} from '../paging';
import './rows';

type Placement = Row<'Status'>;
const CONTRIBUTION = {type: 'postGroupFeed', inboxType: 'default'};
const RECOMMENDATION = {type: RECOMMENDED_STATUS_TYPE, inboxType: 'groupRecommendation'};
const CONTRIBUTION_REQUEST = 'applyContribute';
const CORPUS_ENTRY = 'postCorpusFeed';

/** Whether the article is a notice or the announcement of an activity. */
export const isNoticeOrActivity = ({category}: Row<'Feed'>) => category === 'noticeFeed' || category === 'activityFeed';

/** The article's entries in groups, newest first. */
export const placementsOf = (db: Database, feedId: string): Placement[] =>
  db.find('Status', {content: feedId, ...CONTRIBUTION}).sort(byNewest);

export const placementIn = (db: Database, feedId: string, group: string | undefined): Placement | undefined =>
  db.first('Status', {content: feedId, group, ...CONTRIBUTION});

/** Like `placementsOf`, without schools: public articles are placed in their author's school automatically. */
export const contributionsOfFeed = (db: Database, feedId: string): Placement[] =>
  placementsOf(db, feedId).filter(({group}) => db.get('Group', group)?.subType !== 'campus');

/** The entries of a group, newest first, without deleted and private articles. */
export const placementsInGroup = (db: Database, {abstUser}: Pick<Row<'Group'>, 'abstUser'>): Placement[] =>
  db
    .find('Status', {owner: abstUser, ...CONTRIBUTION})
    .filter(({content}) => {
      const feed = db.get('Feed', content);
      return feed && isShown(feed);
    })
    .sort(byNewest);

const isShown = ({active, privacy}: Row<'Feed'>) => active !== 0 && !privacy;

type GroupInfo = Pick<Row<'Group'>, 'abstUser' | 'subType'>;

/** Only activities list articles whose text was deleted. */
const isListed = ({subType}: GroupInfo, {active}: Row<'Feed'>) => subType === 'activity' || active === 1;

/** The user's articles that the group's lists show. Searches by user, because a group can have many more articles. */
export const listedFeedsBy = (db: Database, creator: string, group: GroupInfo) =>
  db
    .find('Feed', {creator})
    .filter(feed => isShown(feed) && isListed(group, feed))
    .filter(feed => db.first('Status', {content: feed.objectId, owner: group.abstUser, ...CONTRIBUTION}) !== undefined);

/** The entries that the lists of a group show. */
export const listedPlacements = (db: Database, group: GroupInfo, placed = placementsInGroup(db, group)): Placement[] =>
  placed.filter(({content}) => isListed(group, db.getOrThrow('Feed', content)));

export const listedFeeds = (db: Database, group: GroupInfo): Row<'Feed'>[] =>
  db.getAll(
    'Feed',
    listedPlacements(db, group).map(({content}) => content),
  );

/** The articles in a group, latest placed first. */
export const feedsIn = (db: Database, group: Pick<Row<'Group'>, 'abstUser'>): Row<'Feed'>[] =>
  db.getAll(
    'Feed',
    placementsInGroup(db, group).map(({content}) => content),
  );

export const groupsOfFeed = (db: Database, feedId: string): Row<'Group'>[] =>
  db.getAll(
    'Group',
    placementsOf(db, feedId).map(({group}) => group),
  );

const byNewest = (a: Placement, b: Placement) => b.createdAt.localeCompare(a.createdAt);

/** Places an article in a group without notifying anybody. Repeating it changes nothing. */
export function place(
  db: Database,
  feed: Row<'Feed'>,
  group: Row<'Group'>,
  contributor: string,
  stored: Partial<Stored> = {},
): Placement {
  const existing = placementIn(db, feed.objectId, group.objectId);
  if (existing) return existing;
  const isFromInside = db.count('GroupMember', {user: feed.creator, group: group.objectId}) > 0;
  const entry = {...CONTRIBUTION, source: group.abstUser, contributor, ...(isFromInside && {isFromInside}), ...stored};
  return createEntry(db, feed, group, entry);
}

/** The metadata that all entries of an article in a group share. */
export const metadataOf = (db: Database, contentId: string, groupId: string) =>
  db.first('StatusMetadata', {contentId, groupId});

type Entry = Pick<Tables['Status'], 'type' | 'inboxType' | 'source' | 'contributor' | 'isFromInside'> & Partial<Stored>;

/** Creates an entry of an article in a group, and updates the shared metadata. */
export function createEntry(
  db: Database,
  {objectId: content, creator}: Row<'Feed'>,
  {objectId: group, abstUser}: Row<'Group'>,
  entry: Entry,
): Placement {
  const {type, inboxType, createdAt} = entry;
  const existing = metadataOf(db, content, group);
  const metadata = existing
    ? db.update('StatusMetadata', existing.objectId, {
        statusType: distinct([...existing.statusType.split(','), type]).join(','),
        inboxTypes: distinct([...existing.inboxTypes, inboxType]),
        ...(existing.applyStatus && type === CONTRIBUTION.type && {applyStatus: 'approved'}),
      })
    : db.create('StatusMetadata', {
        contentId: content,
        groupId: group,
        contentType: 'feed',
        statusType: type,
        userIds: [creator],
        inboxTypes: [inboxType],
        score: 0,
        ...(createdAt && {createdAt}),
      });
  return db.create('Status', {...entry, owner: abstUser, group, content, metadata: metadata.objectId});
}

export const recommendationOf = (db: Database, content: string, group: string) =>
  db.first('Status', {content, group, ...RECOMMENDATION});

export const isRecommended = (db: Database, content: string, group: string) =>
  Boolean(recommendationOf(db, content, group));

/** Adds an article of the group to its recommendations; returns undefined if it was there already. */
export function recommend(
  db: Database,
  feed: Row<'Feed'>,
  group: Row<'Group'>,
  contributor: string,
  recommendMsg = '',
  stored: Partial<Stored> = {},
): Placement | undefined {
  if (isRecommended(db, feed.objectId, group.objectId)) return undefined;
  const status = createEntry(db, feed, group, {...RECOMMENDATION, source: group.abstUser, contributor, ...stored});
  db.update('StatusMetadata', status.metadata!, {recommendMsg});
  return status;
}

/** Deletes these entries and returns their ids. The shared metadata is deleted with the last entry. */
function removeEntries(db: Database, entries: Placement[]): string[] {
  for (const {objectId, metadata} of entries) {
    db.remove('Status', objectId);
    if (!metadata) continue;
    const remaining = db.find('Status', {metadata});
    const types = distinct(remaining.map(({type}) => type));
    if (!remaining.length) db.remove('StatusMetadata', metadata);
    else {
      db.update('StatusMetadata', metadata, {
        statusType: types.join(','),
        inboxTypes: distinct(remaining.map(({inboxType}) => inboxType)),
        ...(!types.includes(RECOMMENDED_STATUS_TYPE) && {recommendMsg: undefined}),
        ...(!types.includes(CONTRIBUTION.type) && !types.includes(CONTRIBUTION_REQUEST) && {applyStatus: undefined}),
      });
    }
  }
  return entries.map(({objectId}) => objectId);
}

/** Removes an article from one inbox of a group, such as its recommendations; its other entries there stay. */
export const removeFromInbox = (db: Database, content: string, group: string, inboxType: string): string[] =>
  removeEntries(db, db.find('Status', {content, group, inboxType}));

/**
 * Removes an article from a group, with its recommendation, request and pin. Homework stays; `withCorpora` also removes
 * the article from each `Corpus`. Without `group`, removes it from all groups, homework included. Returns the ids of
 * the deleted entries.
 */
export function withdraw(db: Database, feedId: string, group?: string, {withCorpora = false} = {}): string[] {
  const ending = [
    CONTRIBUTION.type,
    RECOMMENDED_STATUS_TYPE,
    CONTRIBUTION_REQUEST,
    ...(withCorpora ? [CORPUS_ENTRY] : []),
  ];
  const entries = db
    .find('Status', {content: feedId})
    .filter(({group: place, inboxType}) => place && inboxType !== 'timeline')
    .filter(status => !group || (status.group === group && ending.includes(status.type)));
  db.removeAll('StickFeed', group ? {feed: feedId, group} : {feed: feedId});
  return removeEntries(db, entries);
}
