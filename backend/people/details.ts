import type {Database, Row, Tables} from '../database';
import {settleInvite} from './invites';

/** What somebody may say about himself; counts, points and the review of teachers aren't among it. */
export const OWN_DETAIL_FIELDS = [
  'school',
  'schoolCode',
  'campus',
  'grade',
  'classNo',
  'personalSign',
  'backgroundImg',
  'teacherInfoFilled',
  'lastReadTime',
] as const;

export function changeDetail(db: Database, id: string, fields: Partial<Tables['UserDetail']>): Row<'UserDetail'> {
  const detail = db.update('UserDetail', id, fields);
  if (detail.userId) settleInvite(db, detail.userId);
  return detail;
}
