import {ANONYMOUS_NICK_NAME} from '@/packages/common/contract/shapes';
import type {Database, Row} from '../database';
import {isUndecided, joinRequestOf, UNDECIDED_FIELDS} from '../groups/applications';
import {createEntry, placementIn} from '../groups/placements';
import {feedLink, groupLink, userLink} from '../links';
import {notifyOfGroupEvent} from './notices';

type Group = Row<'Group'>;

/** Asks the managers of a group to accept an article. Keeps an undecided request, and replaces a refused one. */
export function applyToContribute(
  db: Database,
  feed: Row<'Feed'>,
  group: Group,
  applicant: string,
  createdAt?: string,
): void {
  const entry = {type: 'applyContribute', inboxType: 'apply'};
  const held = db.first('Status', {...entry, content: feed.objectId, group: group.objectId});
  if (isUndecided(db, held) || placementIn(db, feed.objectId, group.objectId)) return;
  if (held) db.remove('Status', held.objectId);
  const asked = {...entry, source: applicant, contributor: applicant, ...(createdAt && {createdAt})};
  const status = createEntry(db, feed, group, asked);
  db.update('StatusMetadata', status.metadata!, UNDECIDED_FIELDS);
  const me = db.getOrThrow('_User', applicant);
  const author = feed.anonymousFlag ? ANONYMOUS_NICK_NAME : userLink(me);
  notifyOfGroupEvent({db, me}, group, 'CONTRIBUTION_APPLICATION', [author, '投稿了', feedLink(feed)], {createdAt});
}

/** Asks the managers of a group to accept a new member. */
export function applyToJoin(db: Database, group: Group, me: Row<'_User'>, createdAt?: string) {
  const {objectId: groupId, abstUser} = group;
  const {objectId: source} = me;
  const held = joinRequestOf(db, groupId, source);
  if (isUndecided(db, held)) return;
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
  notifyOfGroupEvent({db, me}, group, 'MEMBER_APPLICATION', [userLink(me), '申请加入', groupLink(group)], {createdAt});
}
