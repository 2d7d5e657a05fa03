import type {ApplyFunctions, ApplyResult} from '@/packages/common/contract/applies';
import {MAX_LENGTHS} from '@/packages/common/contract/limits';
import {trimString} from '@/packages/common/trimString';
import type {Context} from '../context';
import type {Row} from '../database';
import {fail} from '../errors';
import {type GroupRequest, joinRequestOf, requestsTo, UNDECIDED_FIELDS} from '../groups/applications';
import {addMembers, isManager, membership, requireGroup, requireManager} from '../groups/members';
import {isRecommended} from '../groups/placements';
import {rawGroup} from '../groups/responses';
import {entryLink, feedLink, groupLink, userLink} from '../links';
import {applyToContribute, applyToJoin} from '../notices/applications';
import {placeAndNotify} from '../notices/contributions';
import {notify, notifyOfGroupEvent} from '../notices/notices';
import {distinct, isoOf, pageWithMinSize} from '../paging';
import {isAllowed, requirePermission} from '../people/roles';
import {canSee, isAuthor, requireFeed} from '../writing/access';
import {ownerOfVisibleParent} from '../writing/comments';
import {scoreOf} from '../writing/counts';
import {rawFeed, rawMetadata, rawStatus, rawUsers} from '../writing/responses';
import {
  addTarget,
  contributionRefusal,
  contributionRefusalForCaller,
  dropTarget,
  isClosedColumn,
  mayPlace,
} from '../writing/targets';
import {userWithDetail} from '../writing/userDetails';
import type {Handlers} from './handlers';

type Group = Row<'Group'>;
type Filter = ApplyFunctions['wexaFetchContributeApplies']['params']['filterBy'];

const accepted = (msg: string): ApplyResult => ({code: 0, msg});
const refused = (msg: string): ApplyResult => ({code: 1, msg});

function joinRequest(context: Context, group: Group): ApplyResult {
  const me = context.requireMe();
  if (membership(context.db, me, group.objectId)) return refused('你已经是成员了');
  applyToJoin(context.db, group, me);
  return accepted('申请已提交');
}

function contributionRequest(context: Context, group: Group, feedId: string): ApplyResult {
  const {db} = context;
  const me = context.requireMe();
  const feed = requireFeed(context, feedId);
  if (!isAuthor(context, feed)) requirePermission(context, 'POST_ARTICLE_INTO_GROUP');
  const refusal = contributionRefusalForCaller(context, feed, group);
  if (refusal) return refused(refusal);
  if (mayPlace(db, me, group, feed)) {
    placeAndNotify(db, feed, group, me.objectId);
    addTarget(context, feed, group);
    return accepted('投稿成功');
  }
  if (isClosedColumn(group)) return refused('该专栏暂不接受投稿');
  applyToContribute(db, feed, group, me.objectId);
  return accepted('投稿申请已提交');
}

function requireRequest({db}: Context, statusId: string): GroupRequest & {groupId: string} {
  const status = db.getOrThrow('Status', statusId);
  const metadata = db.get('StatusMetadata', status.metadata);
  if (status.inboxType !== 'apply' || !status.group || !metadata) fail(101);
  return {status, metadata, groupId: status.group};
}

/** Accepts or refuses a new member or an article, and notifies the applicant. */
function decide(
  context: Context,
  {status, groupId}: GroupRequest & {groupId: string},
  isApproved: boolean,
  content = '',
) {
  const {db} = context;
  const group = requireGroup(db, groupId);
  const reason = content ? {content} : {};
  if (status.type === 'applyJoinGroup') {
    if (isApproved) addMembers(db, group, [status.source]);
    const words = isApproved ? '通过了你的加入申请' : '没有通过你的加入申请';
    notifyOfGroupEvent(
      context,
      group,
      isApproved ? 'MEMBER_APPLICATION_APPROVED' : 'MEMBER_APPLICATION_REJECTED',
      [groupLink(group), words],
      {to: [status.source], ...reason},
    );
    return;
  }
  const feed = db.getOrThrow('Feed', status.content);
  if (isApproved) {
    placeAndNotify(db, feed, group, status.source, {by: context.me, ...reason});
    addTarget(context, feed, group);
    return;
  }
  dropTarget(context, feed, groupId);
  // the applicant can be an editor who isn't the author: notify both
  const to = distinct([status.source, feed.creator]);
  const refused = [groupLink(group), '没有收录你的文章', feedLink(feed)];
  notifyOfGroupEvent(context, group, 'CONTRIBUTION_APPLICATION_REJECTED', refused, {to, ...reason});
}

const FILTERS: Record<NonNullable<Filter>, (stars: number) => boolean> = {
  all: () => true,
  none: stars => stars === 0,
  score3: stars => stars > 0 && stars <= 3,
  score4: stars => stars > 3 && stars <= 4,
  score5: stars => stars > 4,
};

/**
 * A reported timeline entry, as text with links. Includes author and message, because the author could delete the entry
 * before anybody reads the report.
 */
const describeEntry = ({db}: Context, {objectId, source, message}: Row<'Status'>, feed: Row<'Feed'>) => [
  userLink(db.getOrThrow('_User', source)),
  '的',
  entryLink(objectId),
  message ? `：${message}` : feedLink(feed),
];

export const applyFunctions = {
  wexaSubmitApply({applyType, groupId, feedId = ''}, context) {
    context.requireMe();
    const group = requireGroup(context.db, groupId);
    return applyType === 'joinGroup' ? joinRequest(context, group) : contributionRequest(context, group, feedId);
  },

  wexaFetchApplyStatus({groupId}, {db, me}) {
    const request = me && joinRequestOf(db, groupId, me.objectId);
    return db.get('StatusMetadata', request?.metadata)?.applyStatus ?? '';
  },

  wexaApproveApply({statusId, operType, remark = ''}, context) {
    const request = requireRequest(context, statusId);
    const group = requireManager(context, request.groupId);
    if (remark.length > MAX_LENGTHS.rejection) fail(403, `理由不能超过${MAX_LENGTHS.rejection}字`);
    const isApproved = operType === 'APPROVE';
    const {metadata} = request;
    const decision = {
      applyStatus: isApproved ? 'approved' : 'rejected',
      applyRemark: remark,
      approver: context.requireMe().objectId,
    } as const;
    const done = accepted(isApproved ? '已通过' : '已拒绝');
    if (metadata.applyStatus !== 'approving') {
      // the manager decides again if the first response was lost
      const isRepeated = Object.entries(decision).every(([field, value]) => metadata[field as 'approver'] === value);
      return isRepeated ? done : refused('该申请已经处理过了');
    }
    const feed = context.db.get('Feed', request.status.content);
    const refusal = isApproved && feed && contributionRefusal(feed, group);
    if (refusal) return refused(refusal);
    decide(context, request, isApproved, remark);
    context.db.update('StatusMetadata', metadata.objectId, {...decision, approveTime: new Date().toISOString()});
    return done;
  },

  wexaRevokeReject({statusId}, context) {
    const {metadata, groupId} = requireRequest(context, statusId);
    requireManager(context, groupId);
    if (metadata.applyStatus !== 'rejected') fail(403, '该申请没有被拒绝');
    context.db.update('StatusMetadata', metadata.objectId, UNDECIDED_FIELDS);
    return {};
  },

  wexaFetchUserProcessList({groupId, processType: type, applyStatus, category, minTime, ...paging}, context) {
    const group = requireManager(context, groupId);
    const requests = requestsTo(context.db, group, {type, applyStatus: applyStatus ?? category});
    const before = minTime ? isoOf(minTime) : undefined;
    const rows = before
      ? pageWithMinSize(
          requests.filter(({status}) => status.createdAt < before),
          {...paging, page: 0},
        )
      : pageWithMinSize(requests, paging);
    return {
      statuses: rows.map(({status, metadata}) => ({
        status: rawStatus(context, status),
        metadata: rawMetadata(context, metadata),
      })),
      userList: rawUsers(
        context,
        rows.map(({status}) => status.source),
      ),
      totalCnt: requests.length,
    };
  },

  wexaFetchContributeApplies({groupId, applyStatus, filterBy = 'all', ...paging}, context) {
    const {db} = context;
    const group = requireManager(context, groupId);
    const rows = requestsTo(db, group, {type: 'applyContribute', applyStatus}).flatMap(({status, metadata}) => {
      const feed = db.get('Feed', status.content);
      if (!feed || !canSee(context, feed)) return [];
      return FILTERS[filterBy](scoreOf(db, feed.objectId).score) ? [{status, metadata, feed}] : [];
    });
    const statuses = pageWithMinSize(rows, paging).map(({status, metadata, feed}) => ({
      status: rawStatus(context, status),
      metadata: rawMetadata(context, metadata),
      feed: rawFeed(context, feed),
      isRecommended: isRecommended(db, feed.objectId, groupId),
    }));
    const people = statuses.flatMap(({status, metadata, feed}) => [feed.creator, status.source, metadata.approver]);
    const sources = statuses.map(({metadata}) => metadata.sourceGroup?.objectId);
    return {
      statuses,
      userList: [...new Set(people.flatMap(one => one?.objectId ?? []))].map(id => userWithDetail(context, id)),
      sourceGroupList: db.getAll('Group', [...new Set(sources)]).map(source => rawGroup(context, source)),
      totalCnt: rows.length,
    };
  },

  wexaGetGroupProcessCounts({groupId}, {db, me}) {
    const group = requireGroup(db, groupId);
    const open = isManager(db, me, groupId) ? requestsTo(db, group, {applyStatus: 'approving'}) : [];
    const joinGroupCount = open.filter(({status}) => status.type === 'applyJoinGroup').length;
    return {joinGroupCount, contributeCount: open.length - joinGroupCount};
  },

  wexaFetchGroupFeedApprovingCount: ({groupId}, {db}) => ({
    count: requestsTo(db, requireGroup(db, groupId), {applyStatus: 'approving'}).length,
  }),

  wexaSubmitRatoutApply({feedId, statusId, type, reason, ...params}, context) {
    const {db} = context;
    const typeLabel = trimString(params.typeLabel, MAX_LENGTHS.abstract);
    const creator = context.requireMe().objectId;
    if (statusId) ownerOfVisibleParent(context, {id: statusId, type: 'status'});
    const entry = db.get('Status', statusId);
    const feed = requireFeed(context, entry?.content ?? feedId);
    const open = {feed: feed.objectId, type, creator, applyStatus: 'approving'} as const;
    if (db.find('Ratout', open).some(({status}) => status === entry?.objectId)) return {};
    const {objectId: reportId} = db.create('Ratout', {...open, status: entry?.objectId, typeLabel, reason});
    const attributes = {reportId, feedId: feed.objectId, title: feed.title, typeLabel, reason};
    const reported = entry ? describeEntry(context, entry, feed) : [feedLink(feed)];
    for (const editor of db.find('_User', user => isAllowed(db, user, 'HANDLE_USER_REPORT'))) {
      notify(context, editor.objectId, 'RATOUT', ['有人举报了', ...reported], attributes);
    }
    return {};
  },

  wexaFetchRatoutDetail({reportId}, context) {
    requirePermission(context, 'HANDLE_USER_REPORT');
    return {applyStatus: context.db.getOrThrow('Ratout', reportId).applyStatus};
  },

  wexaApproveRatoutApply({statusId, status = 'approved'}, context) {
    const {objectId: approver, nickname} = requirePermission(context, 'HANDLE_USER_REPORT');
    context.db.getOrThrow('Ratout', statusId);
    context.db.update('Ratout', statusId, {approver, applyStatus: status});
    return {approverName: nickname};
  },
} satisfies Handlers;
