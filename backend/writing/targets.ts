import type {Reader} from '../context';
import type {Database, Row} from '../database';
import {isGroupEditor, isManager, membership} from '../groups/members';
import {distinct} from '../paging';
import {isAllowed} from '../people/roles';
import {isAuthor, isPublic} from './access';
import {isForMessages, isMeantFor, isRunning} from './activities';

export interface Target {
  kind: string;
  groupId: string;
  corpusId?: string;
  isOpen: boolean;
  isHomework: boolean;
}

/** Reads `kind_id_flag_name`; a corpus is named with its group as `corpus:group`. */
export function targetOf(ctrbTag: string): Target {
  const [kind, id = '', flag] = ctrbTag.split('_');
  const [groupId = '', corpusId] = id.split(':').reverse();
  return {
    kind: kind.replace(':homework', ''),
    groupId,
    corpusId,
    isOpen: flag === '1',
    isHomework: kind.endsWith(':homework'),
  };
}

/** Whether one of the tags brings a feed into the group; its homework is a matter of its own. */
export const leadTo = (ctrbTags: string[], group: string, asHomework = false) =>
  ctrbTags.map(targetOf).some(({groupId, isHomework}) => groupId === group && isHomework === asHomework);

/** Classes whose homework it is. */
export const homeworkOwners = (ctrbTags: string[]) => [
  ...new Set(
    ctrbTags
      .map(targetOf)
      .filter(({isHomework}) => isHomework)
      .map(({groupId}) => groupId),
  ),
];

const mayNotify = (db: Database, user: Row<'_User'>, group: string) =>
  isManager(db, user, group) || isAllowed(db, user, 'POST_SITE_NOTIFY_ARTICLE');

/** Whether this person may put the feed into the group without anybody's consent. */
export function mayPlace(
  db: Database,
  user: Row<'_User'>,
  group: Row<'Group'>,
  {category}: Pick<Row<'Feed'>, 'category'>,
): boolean {
  const {objectId, subType, takesUnreviewed} = group;
  // Activities have no board, and nobody who decides.
  if (category === 'noticeFeed' && subType !== 'activity' && !mayNotify(db, user, objectId)) return false;
  if (isGroupEditor(db, user, objectId)) return true;
  if (subType === 'classSite') return Boolean(membership(db, user, objectId));
  if (subType === 'activity') return isRunning(group) && isMeantFor({db, me: user}, group);
  return subType === 'plate' && Boolean(takesUnreviewed);
}

/** A column that takes texts from its editors alone. */
export const isClosed = ({subType, status}: Row<'Group'>) => subType === 'interest' && status !== 'recognized';

/** What its author may bring elsewhere: a notice was meant for those whom it named. */
export const isForOthers = (feed: Row<'Feed'>) => isPublic(feed) && feed.category !== 'noticeFeed';

const UNFIT = '这篇文章不能投稿到这里';

/** Why a group never takes this feed, in a sentence for people. */
export function refusalOf(feed: Row<'Feed'>, group: Row<'Group'>): string | undefined {
  if (!isPublic(feed)) return '只能投稿已公开的文章';
  const isActivity = group.subType === 'activity';
  const isUnfit =
    isForMessages(group) ||
    (isActivity && feed.category === 'activityFeed') ||
    ((isActivity || group.subType === 'interest') && feed.active === 2);
  return isUnfit ? UNFIT : undefined;
}

/** Why the caller can't bring this feed there. Only its author opens an activity of single classes to others. */
export function refusalFor(reader: Reader, feed: Row<'Feed'>, group: Row<'Group'>): string | undefined {
  const {db} = reader;
  const activity = isAuthor(reader, feed) ? undefined : db.get('Group', feed.relatedActivity);
  return refusalOf(feed, group) ?? (activity && !isMeantFor({db}, activity) ? UNFIT : undefined);
}

/** Notes where a feed was contributed, as its next change has to name it. */
export function addTarget({db}: Reader, feed: Row<'Feed'>, {objectId, subType, name}: Row<'Group'>) {
  const others = feed.ctrbTags.filter(tag => !leadTo([tag], objectId));
  db.update('Feed', feed.objectId, {
    ctrbTags: [...others, `${subType}_${objectId}_1_${name}`],
    leftGroups: feed.leftGroups?.filter(group => group !== objectId),
  });
}

/** It isn't taken there again until somebody puts it there. */
export function noteLeft(db: Database, feedId: string, groupId: string) {
  const {leftGroups = []} = db.need('Feed', feedId);
  db.update('Feed', feedId, {leftGroups: distinct([...leftGroups, groupId])});
}

/** A group that refused it or gave it back is none of its places, until somebody chooses it anew. What was handed in stays. */
export const dropTarget = ({db}: Reader, {objectId, ctrbTags}: Row<'Feed'>, groupId: string) =>
  db.update('Feed', objectId, {ctrbTags: ctrbTags.filter(tag => !leadTo([tag], groupId))});
