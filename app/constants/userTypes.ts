import * as ImageAssets from '@/app/img';
import type {Identity} from './identities';
import {Colors} from './Theme';

export {ANONYMOUS_NICK_NAME} from '@/packages/common/contract/shapes';

/** The user type of students. */
export const NORMAL = 'normal';
export const STUDENT = 'student';
export const TEACHER = 'teacher';
export const OTHER = 'other';
export const PARENT = 'parent';
// Roles in a group; `ONESELF` marks the signed-in user.
export const MANAGER = 'manager';
export const CREATOR = 'creator';
export const OWNER = 'owner';
export const ONESELF = 'oneself';

type Part = typeof STUDENT | typeof MANAGER | typeof CREATOR | typeof OWNER | typeof ONESELF;

export const UserTypes: Record<Identity | Part, {bgColor: string; typeName: string}> = {
  [NORMAL]: {bgColor: Colors.userTypeBgNormal, typeName: '学生'},
  [STUDENT]: {bgColor: Colors.userTypeBgStudent, typeName: '学生'},
  [TEACHER]: {bgColor: Colors.userTypeBgTeacher, typeName: '老师'},
  [OTHER]: {bgColor: Colors.userTypeBgOther, typeName: '嘉宾'},
  [PARENT]: {bgColor: Colors.userTypeBgParent, typeName: '嘉宾'},
  [MANAGER]: {bgColor: Colors.userTypeBgManager, typeName: '管理员'},
  [CREATOR]: {bgColor: Colors.userTypeBgCreator, typeName: '创建者'},
  [OWNER]: {bgColor: Colors.userTypeBgOwner, typeName: '创建者'},
  [ONESELF]: {bgColor: Colors.userTypeBgOneself, typeName: '自己'},
};

export const DEFAULT_NICK_NAME = '不写名字你要上天吗';

export interface UserSchool {
  school?: string;
  grade?: string;
  classNo?: string;
}

type Detail = UserSchool | null;

export const getSchool = (detail?: Detail) => detail?.school || '';
export const getGrade = (detail?: Detail) => detail?.grade || '';
export const getClassNo = (detail?: Detail) => detail?.classNo?.trim() || '';
export const getGradeAndClassNo = (detail?: Detail) => getGrade(detail) + getClassNo(detail);

/** A teacher's school; for all other users, school, grade and class without spaces between them. */
export const getAllInfo = (detail?: Detail, type?: string) =>
  type === TEACHER ? getSchool(detail) : getSchool(detail) + getGradeAndClassNo(detail);

/**
 * Returns the line below a user's name: a teacher's school; school, grade and class of a `NORMAL` user; otherwise an
 * empty text.
 */
export function getTypeOrAllInfo(detail?: Detail, type?: string) {
  const school = getSchool(detail);
  if (type === TEACHER) return school;
  if (type && type !== NORMAL) return '';
  const classNo = getClassNo(detail);
  return (school && `${school} `) + getGrade(detail) + (classNo && ` ${classNo}`);
}

/** Returns the one default picture for a gender: 0 is female, 1 male. Undefined if the gender isn't known. */
export function getRandomDefaultAvatar(gender?: number) {
  if (gender === 0) return ImageAssets.DefaultAvatarFemale1;
  return gender === 1 ? ImageAssets.DefaultAvatarMale1 : undefined;
}
