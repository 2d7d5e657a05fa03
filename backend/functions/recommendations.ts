import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import type {Context} from '../context';
import type {Row} from '../database';
import {fail} from '../errors';
import {isGroupEditor, requireEditor, requireGroup, requireManager} from '../groups/members';
import {isRecommended, metadataOf, placementIn, recommend, recommendationOf} from '../groups/placements';
import {rawGroup} from '../groups/responses';
import {feedLink, groupLink} from '../links';
import {notifyOfGroupEvent} from '../notices/notices';
import {isoOf, pageOf, sortNewestFirst} from '../paging';
import {rawUser} from '../people/responses';
import {isPublic, requireFeed} from '../writing/access';
import {rawStatus} from '../writing/responses';
import {postTimelineEntry} from '../writing/timeline';
import type {Handlers} from './handlers';

const SHOWN = 30;
const IN_PLATE = 'recommendGroups';

/** Returns the sentence that tells the user why the group can't recommend the article; undefined if it can. */
function reasonAgainst({db}: Context, feed: Row<'Feed'>, groupId: string): string | undefined {
  if (!isPublic(feed) || !placementIn(db, feed.objectId, groupId)) return '文章还没有收录到这里';
  return isRecommended(db, feed.objectId, groupId) ? '这篇文章已经推荐过了' : undefined;
}

const refuseLong = (message: string) =>
  message.length > MAX_LENGTHS.recommendation && fail(403, `推荐语不能超过${MAX_LENGTHS.recommendation}字`);

/** Posts the recommendation to the timelines of those who follow the group or the caller. */
function postToFollowers({db, requireMe}: Context, feedId: string, {objectId: group}: Row<'Group'>, message: string) {
  postTimelineEntry(db, 'recommendAndRepostFeed', feedId, requireMe().objectId, {group, message});
}

const recommendedGroups = ({db}: Context, {abstUser}: Row<'Group'>) =>
  sortNewestFirst(db.find('Status', {owner: abstUser, inboxType: IN_PLATE}));

export const recommendationFunctions = {
  wexaFetchContributeRecordStatus({feedId, groupId}, context) {
    const {db, me} = context;
    requireGroup(db, groupId);
    requireFeed(context, feedId);
    const {objectId, recommendMsg} = metadataOf(db, feedId, groupId) ?? {};
    const status = recommendationOf(db, feedId, groupId);
    return {
      hasPermission: isGroupEditor(db, me, groupId),
      isRecommended: Boolean(status),
      ...(objectId && {metadata: {objectId, recommendMsg}}),
      ...(status && {status: {objectId: status.objectId}}),
    };
  },

  wexaCheckFeedIsRecommendedIntoGroup({feedId, groupId}, context) {
    requireGroup(context.db, groupId);
    const msg = reasonAgainst(context, requireFeed(context, feedId), groupId);
    return msg ? {code: 1, msg} : {code: 0};
  },

  wexaContributeIntoRecommendation({feedId, groupId, recommendMsg = '', repostFlag}, context) {
    const group = requireEditor(context, groupId);
    const feed = requireFeed(context, feedId);
    refuseLong(recommendMsg);
    if (isRecommended(context.db, feedId, groupId)) return {code: 1};
    const msg = reasonAgainst(context, feed, groupId);
    if (msg) fail(403, msg);
    const status = recommend(context.db, feed, group, context.requireMe().objectId, recommendMsg);
    const options = {to: [feed.creator], content: recommendMsg};
    notifyOfGroupEvent(
      context,
      group,
      'CONTRIBUTION_FEED_MARKED',
      [groupLink(group), '推荐了你的文章', feedLink(feed)],
      options,
    );
    if (repostFlag) postToFollowers(context, feedId, group, recommendMsg);
    return {code: 0, statusId: status?.objectId, metadataId: status?.metadata};
  },

  wexaUpdateOrDeleteRecommendMsg({feedId, groupId, recommendMsg, repostFlag}, context) {
    const {db} = context;
    const group = requireEditor(context, groupId);
    requireFeed(context, feedId);
    refuseLong(recommendMsg);
    if (!isRecommended(db, feedId, groupId)) fail(101);
    db.update('StatusMetadata', metadataOf(db, feedId, groupId)!.objectId, {recommendMsg});
    if (repostFlag) postToFollowers(context, feedId, group, recommendMsg);
    return {code: 0};
  },

  wexaRecommendGroupIntoThisGroup({groupId, recGroupInfo}, context) {
    const {db} = context;
    const plate = requireManager(context, groupId);
    const {objectId: content, subType} = requireGroup(db, recGroupInfo.groupId);
    const entry = {owner: plate.abstUser, inboxType: IN_PLATE, content};
    const existing = db.first('Status', entry);
    const status =
      existing ??
      db.create('Status', {
        ...entry,
        type: `${IN_PLATE}_${subType}`,
        source: plate.abstUser,
        contributor: context.requireMe().objectId,
        group: groupId,
      });
    return {statusId: status.objectId};
  },

  wexaUnrecGroupByGroupId({recGroupId, groupId}, context) {
    const plate = requireManager(context, groupId);
    const ending = recommendedGroups(context, plate).filter(({content}) => content === recGroupId);
    for (const {objectId} of ending) context.db.remove('Status', objectId);
    return {statusIds: ending.map(({objectId}) => objectId)};
  },

  wexaGetRecGroupStatus({userId, groupType, statusType, ignoreStatusType, count = SHOWN, minTime}, context) {
    const {db} = context;
    const plate = db.first('Group', {abstUser: userId});
    if (!plate) return {results: [], totalCnt: 0};
    const wanted = statusType ?? (groupType && !ignoreStatusType ? `${IN_PLATE}_${groupType}` : undefined);
    const rows = recommendedGroups(context, plate).flatMap(status => {
      const recGroup = db.get('Group', status.content);
      const isWanted = (!wanted || status.type === wanted) && status.type !== ignoreStatusType;
      return recGroup && isWanted ? [{status, recGroup}] : [];
    });
    const before = minTime ? isoOf(minTime) : undefined;
    const older = before ? rows.filter(({status}) => status.createdAt < before) : rows;
    const group = rawGroup(context, plate);
    return {
      results: pageOf(older, {count}).map(({status, recGroup}) => ({
        status: rawStatus(context, status),
        recGroup: rawGroup(context, recGroup),
        creator: rawUser(context, recGroup.creator),
        contributor: rawUser(context, status.contributor!),
        group,
      })),
      totalCnt: rows.length,
    };
  },
} satisfies Handlers;
