import {ERROR_CODES} from '@/packages/common/contract/refusals';
import type {Context} from '../context';
import type {Row} from '../database';
import {fail} from '../errors';
import {isGroupEditor, isManager, requireEditor, requireGroup, requireManager} from '../groups/members';
import {feedsIn, place, placementIn, removeFromInbox, withdraw} from '../groups/placements';
import {placeAndNotify} from '../notices/contributions';
import {pageWithMinSize, sortNewestFirst} from '../paging';
import {requirePermission} from '../people/roles';
import {isAuthor, requireFeed, visibleFeedsOf} from '../writing/access';
import {feedRecordData} from '../writing/responses';
import {
  addTarget,
  canBeContributed,
  contributionRefusal,
  contributionRefusalForCaller,
  dropTarget,
  mayPlace,
  rememberRemoval,
} from '../writing/targets';
import type {Handlers} from './handlers';

type Feed = Row<'Feed'>;
type Group = Row<'Group'>;

/** Returns the group if the caller may place the article there without approval; refuses otherwise. */
function requireOpenGroup(context: Context, feed: Feed, groupId: string): Group {
  const {db} = context;
  const me = context.requireMe();
  const group = requireGroup(db, groupId);
  const closed = group.subType === 'activity' ? '活动已结束' : '请先提交投稿申请';
  const refusal =
    contributionRefusalForCaller(context, feed, group) ?? (mayPlace(db, me, group, feed) ? undefined : closed);
  if (refusal) fail(ERROR_CODES.contribution, refusal);
  if (!isAuthor(context, feed) && !isGroupEditor(db, me, groupId)) {
    requirePermission(context, 'POST_ARTICLE_INTO_GROUP');
  }
  return group;
}

function placeInGroup(context: Context, feedId: string, group: Group): string {
  const {db} = context;
  const feed = db.getOrThrow('Feed', feedId);
  const {objectId} = placeAndNotify(db, feed, group, context.requireMe().objectId);
  addTarget(context, feed, group);
  return objectId;
}

/** Removes an article from a group, together with its recommendation and request. Homework stays in its class. */
function removeFromGroup(context: Context, feedId: string, groupId: string): string[] {
  const feed = context.db.get('Feed', feedId);
  const isClass = context.db.get('Group', groupId)?.subType === 'classSite';
  if (feed) {
    dropTarget(context, feed, groupId);
    // the author of an activity restricts it to its classes like this; a recorded column would keep it open to everybody
    const isRestricted = feed.category === 'activityFeed' && !isClass && isAuthor(context, feed);
    if (!isRestricted) rememberRemoval(context.db, feedId, groupId);
  }
  return withdraw(context.db, feedId, groupId, {withCorpora: !isClass});
}

/** Refuses callers who are neither managers of the group nor the author of all these articles. */
function requireMayRemove(context: Context, groupId: string, feedIds: string[]) {
  const {db} = context;
  const isOwn = db.getAll('Feed', feedIds).every(feed => isAuthor(context, feed));
  if (!feedIds.length || !isOwn) requireManager(context, groupId);
  else context.requireMe();
}

export const contributionFunctions = {
  wexaWrapContributeIntoGroups({feedId, groups}, context) {
    const feed = requireFeed(context, feedId);
    const targets = groups.map(({groupId}) => requireOpenGroup(context, feed, groupId));
    const statusId = targets.map(group => placeInGroup(context, feedId, group)).at(-1);
    return {statusId: statusId ?? fail(101)};
  },

  wexaContriUserArticlesIntoGroup({groupId, userId}, context) {
    const {db, requireMe} = context;
    const me = requireMe();
    const group = requireGroup(db, groupId);
    const isOwn = me.objectId === userId;
    if (!(isOwn ? mayPlace(db, me, group, {category: 'originalFeed'}) : isManager(db, me, groupId))) fail(403);
    for (const feed of visibleFeedsOf(context, userId)) {
      // leave out announcements: added to a column, they would open an activity for certain classes to everybody
      const isMeant = canBeContributed(feed) && feed.feedType === 'article' && feed.category !== 'activityFeed';
      if (!isMeant || contributionRefusal(feed, group)) continue;
      // `place` notifies nobody: users would get a notice for each article. With the current time as `createdAt`, old
      // articles would count as this week's.
      place(db, feed, group, me.objectId, {createdAt: feed.pubTime});
      addTarget(context, feed, group);
    }
    return {};
  },

  wexaFetchGroupContributeFeeds({groupId, ...paging}, context) {
    const {db} = context;
    const feeds = feedsIn(db, requireGroup(db, groupId));
    return pageWithMinSize(feeds, paging).map(feed => ({
      ...feedRecordData(context, feed),
      contributeTime: placementIn(db, feed.objectId, groupId)!.createdAt,
    }));
  },

  wexaMoveFeedIntoOtherGroup({feedId, groupId, targetGroupId}, context) {
    const {db} = context;
    requireEditor(context, groupId);
    requireEditor(context, targetGroupId);
    const target = requireOpenGroup(context, requireFeed(context, feedId), targetGroupId);
    if (!placementIn(db, feedId, groupId)) fail(101);
    removeFromGroup(context, feedId, groupId);
    placeInGroup(context, feedId, target);
    return {};
  },

  /** Anonymous articles stay: removing them would reveal their author. */
  wexaClearUserGroupArticle({groupId, userId}, context) {
    const own = feedsIn(context.db, requireManager(context, groupId)).filter(({creator}) => creator === userId);
    for (const {objectId, anonymousFlag} of own) if (!anonymousFlag) removeFromGroup(context, objectId, groupId);
    return {};
  },

  /** Returns nothing for the type "out" (former members), because they aren't stored. */
  wexaGetUserGroupRelationRecord({type, groupId}, {db}) {
    const members = type === 'in' ? sortNewestFirst(db.find('GroupMember', {group: groupId})) : [];
    return members.map(({user, createdAt}) => ({userId: user, createdAt}));
  },

  wexaDeleteContributionByFeedId({feedId, groupId, inboxType}, context) {
    if (inboxType === 'groupRecommendation') {
      requireEditor(context, groupId);
      return {statusIds: removeFromInbox(context.db, feedId, groupId, inboxType)};
    }
    requireGroup(context.db, groupId);
    requireMayRemove(context, groupId, [feedId]);
    return {statusIds: removeFromGroup(context, feedId, groupId)};
  },

  wexaDeleteContributions({statusIds, groupId, feedIds, inboxType}, context) {
    const {db} = context;
    requireGroup(db, groupId);
    const named = db.getAll('Status', statusIds).filter(({group}) => group === groupId);
    if (inboxType === 'recommendGroups') {
      requireManager(context, groupId);
      for (const status of named) if (status.inboxType === inboxType) db.remove('Status', status.objectId);
      return {};
    }
    const ending = [...new Set([...feedIds, ...named.map(({content}) => content)])].filter(id => db.get('Feed', id));
    if (inboxType === 'groupRecommendation') requireEditor(context, groupId);
    else requireMayRemove(context, groupId, ending);
    for (const feedId of ending) {
      if (inboxType === 'groupRecommendation') removeFromInbox(db, feedId, groupId, inboxType);
      else removeFromGroup(context, feedId, groupId);
    }
    return {};
  },
} satisfies Handlers;
