import {FIXED_TAGS} from '@/packages/common/contract/feeds';
import type {Permission} from '@/packages/common/contract/shapes';
import type {Context} from '../context';
import type {Database, Row} from '../database';
import {fail} from '../errors';
import {isInside, isManager} from '../groups/members';
import {contributionsOfFeed, withdraw} from '../groups/placements';
import {requireContestsRunning, requireHomeworkAllowed, updatePlacements} from '../notices/contributions';
import {announceGlobalNotice} from '../notices/notices';
import {sortNewestFirst} from '../paging';
import {rawUser} from '../people/responses';
import {isAllowed, requirePermission} from '../people/roles';
import {isAuthor, requireFeed, requireNotRemovedByOthers, resolveIsGlobal, shownAuthor} from '../writing/access';
import {endActivity, resumeActivity} from '../writing/activities';
import {forwardEntriesOf, reviewsOf} from '../writing/counts';
import {destroyFeed} from '../writing/removal';
import {rawArticle, rawFeed, rawFeedLight} from '../writing/responses';
import {contributionRefusalForCaller, hasTarget, homeworkOwners, parseTarget} from '../writing/targets';
import {createText} from '../writing/texts';
import {announcePublication} from '../writing/timeline';
import type {Handlers} from './handlers';

type Feed = Row<'Feed'>;

const LOCK_DURATION = 2 * 3600000;

/** Returns the article if the caller is its author or has this permission; refuses otherwise. */
function requireOwnFeed(context: Context, feedId: string, permission: Permission): Feed {
  context.requireMe();
  const feed = requireFeed(context, feedId);
  if (!isAuthor(context, feed)) requirePermission(context, permission);
  return feed;
}

const mayReadVersions = (context: Context, feed: Feed) =>
  isAuthor(context, feed) || isAllowed(context.db, context.me, 'VIEW_ARTICLE_VERSION');

/**
 * Whether others need the article: they commented on it, reviewed or forwarded it, or a group has it. An article whose
 * text was deleted also counts, because its last version records who deleted the text.
 */
const isUsed = ({db}: Context, {objectId, homeworkOwners, active}: Feed) =>
  active === 2 ||
  db.count('Comment', {rootId: objectId}) > 0 ||
  [reviewsOf(db, objectId), forwardEntriesOf(db, objectId), contributionsOfFeed(db, objectId), homeworkOwners].some(
    ({length}) => length > 0,
  );

/** Whether the user manages a group to which the article was ever offered, and so may add it to other groups. */
const isOfferedTo = (db: Database, user: Row<'_User'>, content: string) =>
  db.find('Status', {content, type: 'applyContribute'}).some(({group}) => group && isManager(db, user, group));

/**
 * Whether the caller may add this target to the `ctrbTags` of another author's article. Only users inside a class may
 * add it: if an outsider did, the author's next change could place the article there.
 */
function mayAdd(context: Context, feed: Feed, tag: string): boolean {
  const {groupId, isHomework} = parseTarget(tag);
  const group = context.db.get('Group', groupId);
  if (!group || isHomework || hasTarget(feed.ctrbTags, groupId) || contributionRefusalForCaller(context, feed, group))
    return false;
  return group.subType !== 'classSite' || isInside(context, groupId);
}

/** Deletes the text of an article. An empty version records when, and by whom. */
function emptyFeed(context: Context, feed: Feed, creator: string): Feed {
  const {db} = context;
  const {objectId, title, articles} = feed;
  // the text is deleted already: an empty version by the author would hide that somebody else deleted it
  if (feed.active === 2 && isAuthor(context, feed)) return feed;
  const mark = createText(db, {title, abstract: '', content: '', creator, active: 0});
  return db.update('Feed', objectId, {active: 2, articles: [...articles, mark.objectId]});
}

export const feedManagementFunctions = {
  wexaUpdateFeed({feedId, tags, ctrbTags}, context) {
    const feed = requireFeed(context, feedId);
    requireNotRemovedByOthers(context, feed);
    if (!isAuthor(context, feed) || !feed.article) fail(403);
    requireHomeworkAllowed(context.db, context.requireMe(), ctrbTags, feed);
    requireContestsRunning(context.db, context.requireMe(), ctrbTags, feed);
    const {privacy: wasPrivate, ctrbTags: before, homeworkOwners: owners} = feed;
    const changed = context.db.update('Feed', feedId, {
      privacy: false,
      tags,
      ctrbTags,
      homeworkOwners: [...new Set([...owners, ...homeworkOwners(ctrbTags)])],
      ...(wasPrivate && {pubTime: new Date().toISOString()}),
    });
    updatePlacements(context.db, changed, before);
    announceGlobalNotice(context.db, changed, feed);
    return wasPrivate ? {point: announcePublication(context, changed).point} : {};
  },

  wexaUpdateFeedTags({feedId, tags, ctrbTags, isGlobal}, context) {
    const {db} = context;
    const me = context.requireMe();
    const feed = requireFeed(context, feedId);
    const {ctrbTags: before, homeworkOwners: owners} = feed;
    const mayEdit = isAuthor(context, feed) || isAllowed(db, me, 'EDIT_ARTICLE');
    if (!mayEdit && !isOfferedTo(db, me, feedId)) fail(403);
    // only callers who may edit the article can add homework targets, see `mayAdd`
    if (mayEdit) requireHomeworkAllowed(db, db.getOrThrow('_User', feed.creator), ctrbTags, feed);
    const added = ctrbTags.filter(tag => mayAdd(context, feed, tag));
    const changes = {
      ctrbTags,
      homeworkOwners: [...new Set([...owners, ...homeworkOwners(ctrbTags)])],
      ...(tags && {tags}),
      isGlobal: resolveIsGlobal(context, isGlobal, feed),
    };
    const changed = db.update('Feed', feedId, mayEdit ? changes : {ctrbTags: [...before, ...added]});
    updatePlacements(db, changed, before, me);
    announceGlobalNotice(db, changed, feed);
    return {};
  },

  wexaChangeFeedCategory({feedId, category}, context) {
    requirePermission(context, 'CHANGE_ARTICLE_TYPE');
    const {tags} = requireFeed(context, feedId);
    context.db.update('Feed', feedId, {category, tags: FIXED_TAGS[category] ?? tags});
    return {code: 0};
  },

  wexaDeleteFeed({feedId, active = 0, deleteTimelineFlag}, context) {
    const {db} = context;
    const feed = requireOwnFeed(context, feedId, 'DELETE_ARTICLE');
    const isOnlyEmptied = active === 2 && (!isAuthor(context, feed) || isUsed(context, feed));
    // the announcement of an activity only loses its text: the activity's page still needs the article
    const isDestroy = !feed.relatedActivity && !isOnlyEmptied;
    const entry = db.first('Status', {content: feedId, type: 'postFeed', source: feed.creator});
    endActivity(db, feed.relatedActivity);
    const isEntryDeleted = Boolean(entry && (deleteTimelineFlag || isDestroy));
    if (entry && isEntryDeleted) db.remove('Status', entry.objectId);
    if (isDestroy) withdraw(db, feedId);
    const remaining = isDestroy
      ? db.update('Feed', feedId, {active: 0})
      : emptyFeed(context, feed, context.requireMe().objectId);
    return {statusId: isEntryDeleted ? entry?.objectId : undefined, isDestroy, feed: rawFeedLight(context, remaining)};
  },

  /** Deletes the article for good. Its author may do so only while nobody else needs it. */
  wexaDestroyFeed({feedId}, context) {
    const {db} = context;
    const feed = db.getOrThrow('Feed', feedId);
    if (isUsed(context, feed) || !isAuthor(context, feed)) requirePermission(context, 'DESTROY_ARTICLE');
    endActivity(db, feed.relatedActivity);
    destroyFeed(db, feedId);
    return {};
  },

  wexaFetchFeedHisArticles({feedId}, context) {
    const feed = requireFeed(context, feedId);
    const withContent = mayReadVersions(context, feed);
    const versions = sortNewestFirst(context.db.getAll('Article', feed.articles));
    return versions.map(({objectId, creator}) => ({
      article: rawArticle(context, objectId, feed, withContent),
      creator: rawUser(context, creator === feed.creator ? shownAuthor(context, feed) : creator),
    }));
  },

  wexaFetchFeedArticleById({feedId, articleId}, context) {
    const feed = requireFeed(context, feedId);
    if (!feed.articles.includes(articleId)) fail(101);
    return rawArticle(context, articleId, feed, mayReadVersions(context, feed));
  },

  wexaRecoverFeedVersion({feedId, articleId}, context) {
    const {db} = context;
    requirePermission(context, 'RECOVER_ARTICLE_VERSION');
    const feed = requireFeed(context, feedId);
    const version = db.getOrThrow('Article', articleId);
    if (!feed.articles.includes(articleId) || !version.active) fail(101);
    const {title, abstract, cover} = version;
    const recovered = db.update('Feed', feedId, {article: articleId, active: 1, title, abstract, cover});
    resumeActivity(db, feed.relatedActivity);
    return {feed: rawFeed(context, recovered)};
  },

  /** A lock only warns other editors; it blocks nobody. */
  wexaHandleFeedLock({feedId, lockType}, context) {
    const {db} = context;
    const lock = {feed: requireFeed(context, feedId).objectId, user: context.requireMe().objectId};
    db.removeAll('FeedLock', lock);
    if (lockType === 'lock') db.create('FeedLock', lock);
    return {};
  },

  wexaGetFeedLock({feedId}, context) {
    const feed = requireFeed(context, feedId);
    const since = new Date(Date.now() - LOCK_DURATION).toISOString();
    const locks = context.db.find('FeedLock', {feed: feedId}).filter(({createdAt}) => createdAt > since);
    const shown = (user: string) => (user === feed.creator ? shownAuthor(context, feed) : user);
    return Object.fromEntries(locks.map(({user}) => [shown(user), true as const]));
  },
} satisfies Handlers;
