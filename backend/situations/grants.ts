import type {Database} from '../database';
import {shownIn} from '../groups/placing';
import {groupLink} from '../links';
import {notify} from '../notices/notices';
import {daysAgo} from '../times';

/** The platform lets columns that have a text open themselves to others, and certifies teachers who asked for it. */
export function grant(db: Database) {
  const now = daysAgo(0);
  for (const column of db.find('Group', {subType: 'interest', status: 'unallow'})) {
    if (!shownIn(db, column).length) continue;
    db.update('Group', column.objectId, {status: 'unrecognized'});
    const sentence = ['你的专栏', groupLink(column), '已开通公开投稿权限，可以在专栏管理里开启投稿'];
    notify({db}, column.creator, 'SYSTEM', sentence, {}, now);
  }
  for (const {objectId, userId = ''} of db.find('UserDetail', {teacherIdentifiedStatus: 'in_review'})) {
    if (db.get('_User', userId)?.type !== 'teacher') continue;
    db.update('UserDetail', objectId, {teacherIdentifiedStatus: 'review_passed'});
    notify({db}, userId, 'SYSTEM', ['恭喜您成为平台官方认证教师'], {}, now);
  }
}
