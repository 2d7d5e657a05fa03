import type {ReadContext} from '../context';
import type {Database, Row} from '../database';
import {isGroupEditor, isManager, membership} from '../groups/members';
import {distinct} from '../paging';
import {isAllowed} from '../people/roles';
import {isAuthor, isPublic} from './access';
import {isForShortComments, isMeantFor, isRunning} from './activities';

export interface Target {
  kind: string;
  groupId: string;
  corpusId?: string;
  isOpen: boolean;
  isHomework: boolean;
}

/** Parses an entry of `ctrbTags`: `kind_id_flag_name`. For a set of homework the id is `corpus:group`. */
export function parseTarget(ctrbTag: string): Target {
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

/** Whether one of these `ctrbTags` places the article in the group or, with `asHomework`, hands it in there. */
export const hasTarget = (ctrbTags: string[], group: string, asHomework = false) =>
  ctrbTags.map(parseTarget).some(({groupId, isHomework}) => groupId === group && isHomework === asHomework);

/** The ids of the classes to which an article with these `ctrbTags` is handed in. */
export const homeworkOwners = (ctrbTags: string[]) => [
  ...new Set(
    ctrbTags
      .map(parseTarget)
      .filter(({isHomework}) => isHomework)
      .map(({groupId}) => groupId),
  ),
];

const mayNotify = (db: Database, user: Row<'_User'>, group: string) =>
  isManager(db, user, group) || isAllowed(db, user, 'POST_SITE_NOTIFY_ARTICLE');

/** Whether the user may place the article in the group without approval. */
export function mayPlace(
  db: Database,
  user: Row<'_User'>,
  group: Row<'Group'>,
  {category}: Pick<Row<'Feed'>, 'category'>,
): boolean {
  const {objectId, subType, takesUnreviewed} = group;
  // notices need no permission in activities, which have no list of notices and nobody who decides about requests
  if (category === 'noticeFeed' && subType !== 'activity' && !mayNotify(db, user, objectId)) return false;
  if (isGroupEditor(db, user, objectId)) return true;
  if (subType === 'classSite') return Boolean(membership(db, user, objectId));
  if (subType === 'activity') return isRunning(group) && isMeantFor({db, me: user}, group);
  return subType === 'plate' && Boolean(takesUnreviewed);
}

/** Whether the group is a column that accepts articles from its editors only. */
export const isClosedColumn = ({subType, status}: Row<'Group'>) => subType === 'interest' && status !== 'recognized';

/** Whether the article can be contributed to more groups. A notice is only for those that its author has selected. */
export const canBeContributed = (feed: Row<'Feed'>) => isPublic(feed) && feed.category !== 'noticeFeed';

const UNFIT = '这篇文章不能投稿到这里';

/** The reason why the group can't accept this article, whoever contributes it; a text for the user. */
export function contributionRefusal(feed: Row<'Feed'>, group: Row<'Group'>): string | undefined {
  if (!isPublic(feed)) return '只能投稿已公开的文章';
  const isActivity = group.subType === 'activity';
  const isUnfit =
    isForShortComments(group) ||
    (isActivity && feed.category === 'activityFeed') ||
    ((isActivity || group.subType === 'interest') && feed.active === 2);
  return isUnfit ? UNFIT : undefined;
}

/**
 * Like `contributionRefusal`, but also refuses the announcement of an activity for certain classes, unless the caller is its
 * author: placed in another group, it would open the activity to everybody.
 */
export function contributionRefusalForCaller(
  reader: ReadContext,
  feed: Row<'Feed'>,
  group: Row<'Group'>,
): string | undefined {
  const {db} = reader;
  const activity = isAuthor(reader, feed) ? undefined : db.get('Group', feed.relatedActivity);
  return contributionRefusal(feed, group) ?? (activity && !isMeantFor({db}, activity) ? UNFIT : undefined);
}

/**
 * Adds the group to the article's `ctrbTags`. The author's client sends them back with the next change, and the article
 * is removed from groups that are missing there.
 */
export function addTarget({db}: ReadContext, feed: Row<'Feed'>, {objectId, subType, name}: Row<'Group'>) {
  const others = feed.ctrbTags.filter(tag => !hasTarget([tag], objectId));
  db.update('Feed', feed.objectId, {
    ctrbTags: [...others, `${subType}_${objectId}_1_${name}`],
    leftGroups: feed.leftGroups?.filter(group => group !== objectId),
  });
}

/** Records that the article was removed from the group, so that it doesn't return there automatically. */
export function rememberRemoval(db: Database, feedId: string, groupId: string) {
  const {leftGroups = []} = db.getOrThrow('Feed', feedId);
  db.update('Feed', feedId, {leftGroups: distinct([...leftGroups, groupId])});
}

/** Removes the group from `ctrbTags`, because it has refused or removed the article. Homework tags stay. */
export const dropTarget = ({db}: ReadContext, {objectId, ctrbTags}: Row<'Feed'>, groupId: string) =>
  db.update('Feed', objectId, {ctrbTags: ctrbTags.filter(tag => !hasTarget([tag], groupId))});
