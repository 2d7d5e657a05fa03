import type {ParamsOf} from '@/packages/common/contract';
import type {Database, Row, Tables} from '../database';
import {settleInvite} from './invites';

type OwnField = Exclude<keyof ParamsOf<'wexaUpdateUserDetailInfo'>, 'id' | 'userId'>;

/** What somebody may say about himself, all of it; counts, points and the review of teachers aren't among it. */
const OWN: Record<OwnField, true> = {
  school: true,
  schoolCode: true,
  campus: true,
  grade: true,
  classNo: true,
  personalSign: true,
  backgroundImg: true,
  teacherInfoFilled: true,
  lastReadTime: true,
};
export const OWN_DETAIL_FIELDS = Object.keys(OWN) as OwnField[];

export function changeDetail(db: Database, id: string, fields: Partial<Tables['UserDetail']>): Row<'UserDetail'> {
  const detail = db.update('UserDetail', id, fields);
  if (detail.userId) settleInvite(db, detail.userId);
  return detail;
}
