import type {Education} from '@/packages/common/contract/education';
import type {Database, Row} from '../database';
import {changeDetail} from '../people/details';
import {campusOf} from './schools';

type Fields = Pick<Row<'Education'>, 'schoolName' | 'schoolCode' | 'period' | 'classNo' | 'grade'>;

/** The fields of `UserDetail` that describe the default school. */
export const schoolFields = (db: Database, {schoolName, schoolCode, period, grade = period, classNo}: Fields) => ({
  school: schoolName,
  schoolCode,
  campus: campusOf(db, schoolCode)?.objectId,
  grade,
  classNo,
});

/** Makes a school the user's default, and copies its fields to `UserDetail`. */
export function setDefaultSchool(db: Database, {detail, objectId}: Row<'_User'>, chosen: Row<'Education'>) {
  for (const {objectId: other} of db.find('Education', {user: objectId, isDefault: true})) {
    if (other !== chosen.objectId) db.update('Education', other, {isDefault: false});
  }
  db.update('Education', chosen.objectId, {isDefault: true});
  return changeDetail(db, detail, schoolFields(db, chosen));
}

export const rawEducation = ({
  user: _user,
  updatedAt: _updatedAt,
  grade: _grade,
  ...record
}: Row<'Education'>): Education => record;
