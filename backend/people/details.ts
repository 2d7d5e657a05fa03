import type {ParamsOf} from '@/packages/common/contract';
import type {Database, Row, Tables} from '../database';
import {rewardInvite} from './invites';

type EditableField = Exclude<keyof ParamsOf<'wexaUpdateUserDetailInfo'>, 'id' | 'userId'>;

/** All fields that users may edit themselves; not counts, points and the state of a certification. */
const EDITABLE: Record<EditableField, true> = {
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
export const EDITABLE_DETAIL_FIELDS = Object.keys(EDITABLE) as EditableField[];

export function changeDetail(db: Database, id: string, fields: Partial<Tables['UserDetail']>): Row<'UserDetail'> {
  const detail = db.update('UserDetail', id, fields);
  if (detail.userId) rewardInvite(db, detail.userId);
  return detail;
}
