import type {ApplyStatus} from '@/packages/common/contract/feedShapes';
import type {Database, Row} from '../database';
import {newestFirst} from '../paging';
import {feedLink, groupLink, notifyOfGroup, userLink} from '../people/notices';
import {createEntry, placementsOf} from './placing';

type Status = Row<'Status'>;
type Group = Row<'Group'>;
type Kind = 'applyJoinGroup' | 'applyContribute';

export interface Application {
  status: Status;
  metadata: Row<'StatusMetadata'>;
}

/** What was asked of a group, newest first. */
export const requestsTo = (
  db: Database,
  {abstUser}: Group,
  asked: {type?: Kind; applyStatus?: ApplyStatus} = {},
): Application[] =>
  newestFirst(db.find('Status', {owner: abstUser, inboxType: 'apply'})).flatMap(status => {
    const metadata = db.get('StatusMetadata', status.metadata);
    const isAsked =
      (!asked.type || status.type === asked.type) &&
      (!asked.applyStatus || metadata?.applyStatus === asked.applyStatus);
    return metadata && isAsked ? [{status, metadata}] : [];
  });

export const isOpen = (db: Database, held: Status | undefined) =>
  db.get('StatusMetadata', held?.metadata)?.applyStatus === 'approving';

/** A request that nobody decided yet. */
export const OPEN = {
  applyStatus: 'approving',
  applyRemark: undefined,
  approver: undefined,
  approveTime: undefined,
} as const;

/** Asks those who run the group to take the feed. One request at a time; one that was refused gives way to the next. */
export function apply(db: Database, feed: Row<'Feed'>, group: Group, applicant: string, createdAt?: string): void {
  const entry = {type: 'applyContribute', inboxType: 'apply'};
  const held = db.first('Status', {...entry, content: feed.objectId, group: group.objectId});
  if (isOpen(db, held) || placementsOf(db, feed.objectId).some(placed => placed.group === group.objectId)) return;
  if (held) db.remove('Status', held.objectId);
  const asked = {...entry, source: applicant, contributor: applicant, ...(createdAt && {createdAt})};
  const status = createEntry(db, feed, group, asked);
  db.update('StatusMetadata', status.metadata!, OPEN);
  const me = db.need('_User', applicant);
  const author = feed.anonymousFlag ? '匿名用户' : userLink(me);
  notifyOfGroup({db, me}, group, 'contributionApplication', [author, '投稿了', feedLink(feed)], {createdAt});
}

export const joinRequestOf = (db: Database, group: string, source: string) =>
  db.first('Status', {type: 'applyJoinGroup', group, source});

/** Asks those who run the group to let somebody in. */
export function applyToJoin(db: Database, group: Group, me: Row<'_User'>, createdAt?: string) {
  const {objectId: groupId, abstUser} = group;
  const {objectId: source} = me;
  const held = joinRequestOf(db, groupId, source);
  if (isOpen(db, held)) return;
  if (held) {
    db.remove('Status', held.objectId);
    db.remove('StatusMetadata', held.metadata!);
  }
  const entry = {type: 'applyJoinGroup', inboxType: 'apply', ...(createdAt && {createdAt})};
  const metadata = db.create('StatusMetadata', {
    contentId: groupId,
    groupId,
    contentType: 'group',
    statusType: entry.type,
    userIds: [source],
    inboxTypes: [entry.inboxType],
    score: 0,
    applyStatus: 'approving',
    ...(createdAt && {createdAt}),
  });
  db.create('Status', {
    ...entry,
    owner: abstUser,
    source,
    contributor: source,
    group: groupId,
    content: '',
    metadata: metadata.objectId,
  });
  notifyOfGroup({db, me}, group, 'joinApplication', [userLink(me), '申请加入', groupLink(group)], {createdAt});
}
