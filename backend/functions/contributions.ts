import {REFUSALS} from '@/packages/common/contract/refusals';
import type {Context} from '../context';
import type {Row} from '../database';
import {fail} from '../errors';
import {isGroupEditor, isManager, needGroup, requireEditor, requireManager} from '../groups/members';
import {endIn, feedsIn, place, placementIn, withdraw} from '../groups/placing';
import {takeIn} from '../notices/contributions';
import {newestFirst, pageOfGroups} from '../paging';
import {requirePermission} from '../people/roles';
import {feedsOf, isAuthor, needFeed} from '../writing/access';
import {feedRecord} from '../writing/answers';
import {addTarget, dropTarget, isForOthers, mayPlace, noteLeft, refusalFor, refusalOf} from '../writing/targets';
import type {Handlers} from './handlers';

type Feed = Row<'Feed'>;
type Group = Row<'Group'>;

/** The group, when the caller may put this feed there without asking. */
function openGroup(context: Context, feed: Feed, groupId: string): Group {
  const {db} = context;
  const me = context.requireMe();
  const group = needGroup(db, groupId);
  const closed = group.subType === 'activity' ? '活动已结束' : '请先提交投稿申请';
  const refusal = refusalFor(context, feed, group) ?? (mayPlace(db, me, group, feed) ? undefined : closed);
  if (refusal) fail(REFUSALS.contribution, refusal);
  if (!isAuthor(context, feed) && !isGroupEditor(db, me, groupId)) {
    requirePermission(context, 'POST_ARTICLE_INTO_GROUP');
  }
  return group;
}

/** Puts a feed into a group and notes it there. */
function contribute(context: Context, feedId: string, group: Group): string {
  const {db} = context;
  const feed = db.need('Feed', feedId);
  const {objectId} = takeIn(db, feed, group, context.requireMe().objectId);
  addTarget(context, feed, group);
  return objectId;
}

/** Ends a contribution with all that hangs on it. What was handed in to a class stays handed in, also in its sets. */
function end(context: Context, feedId: string, groupId: string): string[] {
  const feed = context.db.get('Feed', feedId);
  if (feed) {
    dropTarget(context, feed, groupId);
    noteLeft(context.db, feedId, groupId);
  }
  const isClass = context.db.get('Group', groupId)?.subType === 'classSite';
  return withdraw(context.db, feedId, groupId, {withFiled: !isClass});
}

/** Who runs the group, and the author of each of these feeds. */
function requireEnding(context: Context, groupId: string, feedIds: string[]) {
  const {db} = context;
  const isOwn = db.getAll('Feed', feedIds).every(feed => isAuthor(context, feed));
  if (!feedIds.length || !isOwn) requireManager(context, groupId);
  else context.requireMe();
}

export const contributionFunctions = {
  wexaWrapContributeIntoGroups({feedId, groups}, context) {
    const feed = needFeed(context, feedId);
    const targets = groups.map(({groupId}) => openGroup(context, feed, groupId));
    const statusId = targets.map(group => contribute(context, feedId, group)).at(-1);
    return {statusId: statusId ?? fail(101)};
  },

  wexaContriUserArticlesIntoGroup({groupId, userId}, context) {
    const {db, requireMe} = context;
    const me = requireMe();
    const group = needGroup(db, groupId);
    const isOwn = me.objectId === userId;
    if (!(isOwn ? mayPlace(db, me, group, {category: 'originalFeed'}) : isManager(db, me, groupId))) fail(403);
    for (const feed of feedsOf(context, userId)) {
      // the call of an activity for a single class would open that to all
      const isMeant = isForOthers(feed) && feed.feedType === 'article' && feed.category !== 'activityFeed';
      if (!isMeant || refusalOf(feed, group)) continue;
      // all at once: nobody hears of each, and they are no news of this week
      place(db, feed, group, me.objectId, {createdAt: feed.pubTime});
      addTarget(context, feed, group);
    }
    return {};
  },

  wexaFetchGroupContributeFeeds({groupId, ...paging}, context) {
    const {db} = context;
    const feeds = feedsIn(db, needGroup(db, groupId));
    return pageOfGroups(feeds, paging).map(feed => ({
      ...feedRecord(context, feed),
      contributeTime: placementIn(db, feed.objectId, groupId)!.createdAt,
    }));
  },

  wexaMoveFeedIntoOtherGroup({feedId, groupId, targetGroupId}, context) {
    const {db} = context;
    requireEditor(context, groupId);
    requireEditor(context, targetGroupId);
    const target = openGroup(context, needFeed(context, feedId), targetGroupId);
    if (!placementIn(db, feedId, groupId)) fail(101);
    end(context, feedId, groupId);
    contribute(context, feedId, target);
    return {};
  },

  /** An anonymous article stays: it would tell whose it is. */
  wexaClearUserGroupArticle({groupId, userId}, context) {
    const own = feedsIn(context.db, requireManager(context, groupId)).filter(({creator}) => creator === userId);
    for (const {objectId, anonymousFlag} of own) if (!anonymousFlag) end(context, objectId, groupId);
    return {};
  },

  /** Who left isn't kept. */
  wexaGetUserGroupRelationRecord({type, groupId}, {db}) {
    const members = type === 'in' ? newestFirst(db.find('GroupMember', {group: groupId})) : [];
    return members.map(({user, createdAt}) => ({userId: user, createdAt}));
  },

  wexaDeleteContributionByFeedId({feedId, groupId, inboxType}, context) {
    if (inboxType === 'groupRecommendation') {
      requireEditor(context, groupId);
      return {statusIds: endIn(context.db, feedId, groupId, inboxType)};
    }
    needGroup(context.db, groupId);
    requireEnding(context, groupId, [feedId]);
    return {statusIds: end(context, feedId, groupId)};
  },

  wexaDeleteContributions({statusIds, groupId, feedIds, inboxType}, context) {
    const {db} = context;
    needGroup(db, groupId);
    const named = db.getAll('Status', statusIds).filter(({group}) => group === groupId);
    if (inboxType === 'recommendGroups') {
      requireManager(context, groupId);
      for (const status of named) if (status.inboxType === inboxType) db.remove('Status', status.objectId);
      return {};
    }
    const ending = [...new Set([...feedIds, ...named.map(({content}) => content)])].filter(id => db.get('Feed', id));
    if (inboxType === 'groupRecommendation') requireEditor(context, groupId);
    else requireEnding(context, groupId, ending);
    for (const feedId of ending) {
      if (inboxType === 'groupRecommendation') endIn(db, feedId, groupId, inboxType);
      else end(context, feedId, groupId);
    }
    return {};
  },
} satisfies Handlers;
