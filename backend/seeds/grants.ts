import type {Database, Row} from '../database';
import {listedPlacements} from '../groups/placements';
import {groupLink} from '../links';
import {notify} from '../notices/notices';
import {conversationsOf, messagesIn} from '../realtime/conversations';
import {daysAgo, latest} from '../times';

const UNCERTIFIED = {subType: 'classSite', status: 'unrecognized'} as const;

/**
 * Whether the founder of a class has asked the service desk to certify it. If he has several uncertified classes, his
 * message must contain the name of this one.
 */
function isAskedFor(db: Database, {creator, name, createdAt: begun}: Row<'Group'>): boolean {
  const desk = db.first('ServiceDesk', {type: 'classSite'})?.user ?? '';
  const names = db.count('Group', {creator, ...UNCERTIFIED}) > 1 ? [name] : [name, '班级'];
  return conversationsOf(db, creator)
    .filter(({unique, m}) => unique && m.includes(desk))
    .flatMap(({objectId}) => messagesIn(db, objectId))
    .filter(({from, createdAt}) => from === creator && createdAt > begun)
    .some(({data}) => data.includes('认证') && names.some(one => data.includes(one)));
}

/**
 * Decides what the platform's staff would decide: certifies classes and teachers that have applied, and allows the
 * managers of a column with at least one article to accept articles by others.
 */
export function decideAsStaff(db: Database, since: string) {
  const now = latest([daysAgo(0), since]);
  for (const column of db.find('Group', {subType: 'interest', status: 'unallow'})) {
    if (!listedPlacements(db, column).length) continue;
    db.update('Group', column.objectId, {status: 'unrecognized'});
    const sentence = ['你的专栏', groupLink(column), '已开通公开投稿权限，可以在专栏管理里开启投稿'];
    notify({db}, column.creator, 'SYSTEM', sentence, {}, now);
  }
  const asked = db.find('Group', UNCERTIFIED).filter(held => isAskedFor(db, held));
  for (const held of asked) {
    db.update('Group', held.objectId, {status: 'recognized'});
    notify({db}, held.creator, 'SYSTEM', ['你的班级', groupLink(held), '已通过认证'], {}, now);
  }
  for (const {objectId, userId = ''} of db.find('UserDetail', {teacherIdentifiedStatus: 'in_review'})) {
    if (db.get('_User', userId)?.type !== 'teacher') continue;
    db.update('UserDetail', objectId, {teacherIdentifiedStatus: 'review_passed'});
    notify({db}, userId, 'SYSTEM', ['恭喜您成为平台官方认证教师'], {}, now);
  }
}
